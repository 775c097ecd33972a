namespace Eightfold;

/// <summary>A step of an event as its player sees it.</summary>
/// <param name="Claim">By which it can be had now; null for none.</param>
/// <param name="Wait">Seconds until it is there by itself; null where that takes deeds.</param>
/// <param name="Done">How much of what it takes has been done.</param>
public readonly record struct EventGift(IEventStep Step, StepState State, EventClaim? Claim, long? Wait, long Done, long Required)
{
    public long Missing => Math.Max(0, Required - Done);

    /// <summary>All that the first claims of an event give; today's and the missed ones can be had on different roads.</summary>
    public static List<EventGift> Of(LiveEvent live, object standing, EventMoment now)
    {
        var gifts = new List<EventGift>();
        foreach (var step in live.Claims[0].Steps(now))
        {
            var claim = Array.Find(live.Claims, claim => claim.StateOf(standing, step, now) == StepState.Ready);
            var (done, required) = step is EventQuestData quest
                ? (((IEventQuests)standing).QuestProgress.Progress(quest.Id).Progress, quest.Required)
                : standing is IEventReach reach && step is RewardStep track ? (reach.Reached(now), track.Required) : default;
            gifts.Add(new EventGift(step, live.Claims[0].StateOf(standing, step, now), claim,
                standing is IEventClock clock ? clock.SecondsTo((RewardStep)step, now) : null, done, required));
        }
        return gifts;
    }

    /// <summary>How many of these are reached in turn, and how much of the next one. Days count once their gift is claimed.</summary>
    public static float Reach(IReadOnlyList<EventGift> gifts)
    {
        var (reached, before) = (0, 0L);
        foreach (var gift in gifts)
        {
            var share = gift.Step is EventQuestData ? gift.State == StepState.Later ? 0 : 1
                : gift.Required == 0 ? gift.State == StepState.Claimed ? 1 : 0
                : Math.Clamp((float)(gift.Done - before) / Math.Max(1, gift.Required - before), 0, 1);
            if (share < 1) return reached + share;
            (reached, before) = (reached + 1, gift.Required);
        }
        return reached;
    }
}

/// <summary>A record whose steps are reached by waiting.</summary>
public interface IEventClock
{
    /// <summary>Null for what doesn't come, or is there.</summary>
    long? SecondsTo(RewardStep step, EventMoment now);

    static long ToMidnight(EventMoment now) => TimeHelper.SecondsInDay - now.Now % TimeHelper.SecondsInDay;

    /// <summary>Null on an event's last day: nothing comes after it.</summary>
    static long? ToNextDay(EventMoment now) => ToMidnight(now) is var wait && now.Now + wait < now.Run.EndTime ? wait : null;
}
