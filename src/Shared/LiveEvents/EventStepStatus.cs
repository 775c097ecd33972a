namespace Eightfold;

/// <summary>Step of an event with the player's current progress, for display.</summary>
/// <param name="Claim">Claim that is possible for the step now; null for none.</param>
/// <param name="SecondsLeft">Seconds until the step is reached by waiting; null if it isn't reached that way.</param>
/// <param name="Progress">Progress towards the step, in the unit of <paramref name="Required"/>.</param>
public readonly record struct EventStepStatus(IEventStep Step, StepState State, EventClaim? Claim, long? SecondsLeft, long Progress, long Required)
{
    public long Remaining => Math.Max(0, Required - Progress);

    /// <summary>
    /// Returns the status of all steps of the event's first claim. Missed steps can be claimed by another of the
    /// event's claims, which has a price.
    /// </summary>
    public static List<EventStepStatus> GetAll(LiveEvent liveEvent, object progress, EventContext context)
    {
        var statuses = new List<EventStepStatus>();
        foreach (var step in liveEvent.Claims[0].Steps(context))
        {
            var claim = Array.Find(liveEvent.Claims, claim => claim.StateOf(progress, step, context) == StepState.Ready);
            var (current, required) = step is EventQuestData quest
                ? (((IEventQuestProgress)progress).QuestProgress.GetProgress(quest.Id).Progress, quest.RequiredProgress)
                : progress is IEventProgress record && step is RewardStep track ? (record.GetProgress(context), track.RequiredAmount) : default;
            statuses.Add(new EventStepStatus(step, liveEvent.Claims[0].StateOf(progress, step, context), claim,
                progress is IEventCountdown clock ? clock.SecondsTo((RewardStep)step, context) : null, current, required));
        }
        return statuses;
    }

    /// <summary>
    /// Returns the number of consecutive steps reached, plus the fraction of the next one. Login days count once their
    /// reward is claimed.
    /// </summary>
    public static float GetStepProgress(IReadOnlyList<EventStepStatus> statuses)
    {
        var (reached, previousRequired) = (0, 0L);
        foreach (var status in statuses)
        {
            var fraction = status.Step is EventQuestData ? status.State == StepState.NotReached ? 0 : 1
                : status.Required == 0 ? status.State == StepState.Claimed ? 1 : 0
                : Math.Clamp((float)(status.Progress - previousRequired) / Math.Max(1, status.Required - previousRequired), 0, 1);
            if (fraction < 1) return reached + fraction;
            (reached, previousRequired) = (reached + 1, status.Required);
        }
        return reached;
    }
}

/// <summary>Event record with steps that become available at a certain time.</summary>
public interface IEventCountdown
{
    /// <summary>Returns the seconds until a step becomes available; null if it already is, or never will be.</summary>
    long? SecondsTo(RewardStep step, EventContext context);

    static long SecondsToMidnight(EventContext context) => TimeHelper.SecondsInDay - context.Now % TimeHelper.SecondsInDay;

    /// <summary>Returns the seconds until midnight; null on the event's last day.</summary>
    static long? SecondsToNextDay(EventContext context) => SecondsToMidnight(context) is var wait && context.Now + wait < context.Run.EndTime ? wait : null;
}
