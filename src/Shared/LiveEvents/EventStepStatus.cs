namespace Eightfold;

/// <summary>Step of an event, as shown to the player.</summary>
/// <param name="Claim">Claim that can take the step now; null for none.</param>
/// <param name="SecondsLeft">Seconds until the step is reached by waiting; null if waiting doesn't help.</param>
/// <param name="Done">Progress towards the step.</param>
public readonly record struct EventStepStatus(IEventStep Step, StepState State, EventClaim? Claim, long? SecondsLeft, long Done, long Required)
{
    public long Missing => Math.Max(0, Required - Done);

    /// <summary>
    /// Lists the steps of the event's first claim, each with the claim that can take it now. Missed ones may have another price
    /// than today's.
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

    /// <summary>Number of consecutive steps reached, plus the fraction of the next one. Days count once their reward is claimed.</summary>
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

/// <summary>Event record whose steps are reached by waiting.</summary>
public interface IEventClock
{
    /// <summary>Null if the step is reached already, or can't be reached any more.</summary>
    long? SecondsTo(RewardStep step, EventContext context);

    static long ToMidnight(EventContext context) => TimeHelper.SecondsInDay - context.Now % TimeHelper.SecondsInDay;

    /// <summary>Null on the event's last day: nothing comes after it.</summary>
    static long? ToNextDay(EventContext context) => ToMidnight(context) is var wait && context.Now + wait < context.Run.EndTime ? wait : null;
}
