namespace Eightfold;

/// <summary>Step of an event, as shown to the player.</summary>
/// <param name="Claim">Claim that is possible for the step now; null for none.</param>
/// <param name="SecondsLeft">Seconds until the step is reached by waiting; null if it isn't reached that way.</param>
/// <param name="Done">Progress towards the step.</param>
public readonly record struct EventStepStatus(IEventStep Step, StepState State, EventClaim? Claim, long? SecondsLeft, long Done, long Required)
{
    public long Missing => Math.Max(0, Required - Done);

    /// <summary>
    /// Returns the steps of the event's first claim. For missed steps, the possible claim may be another one, with a
    /// different price.
    /// </summary>
    public static List<EventStepStatus> Of(LiveEvent live, object progress, EventContext context)
    {
        var gifts = new List<EventStepStatus>();
        foreach (var step in live.Claims[0].Steps(context))
        {
            var claim = Array.Find(live.Claims, claim => claim.StateOf(progress, step, context) == StepState.Ready);
            var (done, required) = step is EventQuestData quest
                ? (((IEventQuests)progress).QuestProgress.Progress(quest.Id).Progress, quest.Required)
                : progress is IEventProgress record && step is RewardStep track ? (record.Reached(context), track.Required) : default;
            gifts.Add(new EventStepStatus(step, live.Claims[0].StateOf(progress, step, context), claim,
                progress is IEventClock clock ? clock.SecondsTo((RewardStep)step, context) : null, done, required));
        }
        return gifts;
    }

    /// <summary>
    /// Returns the number of consecutive steps reached, plus the fraction of the next one. Login days count once their
    /// reward is claimed.
    /// </summary>
    public static float CountReached(IReadOnlyList<EventStepStatus> gifts)
    {
        var (reached, before) = (0, 0L);
        foreach (var gift in gifts)
        {
            var fraction = gift.Step is EventQuestData ? gift.State == StepState.NotReached ? 0 : 1
                : gift.Required == 0 ? gift.State == StepState.Claimed ? 1 : 0
                : Math.Clamp((float)(gift.Done - before) / Math.Max(1, gift.Required - before), 0, 1);
            if (fraction < 1) return reached + fraction;
            (reached, before) = (reached + 1, gift.Required);
        }
        return reached;
    }
}

/// <summary>Event record with steps that become available at a certain time.</summary>
public interface IEventClock
{
    /// <summary>Returns the seconds until a step becomes available; null if it already is, or never will be.</summary>
    long? SecondsTo(RewardStep step, EventContext context);

    static long ToMidnight(EventContext context) => TimeHelper.SecondsInDay - context.Now % TimeHelper.SecondsInDay;

    /// <summary>Returns null on the event's last day.</summary>
    static long? ToNextDay(EventContext context) => ToMidnight(context) is var wait && context.Now + wait < context.Run.EndTime ? wait : null;
}
