/*
 * Rewards players for days and hours at which they are present. BeginDay records the day for the
 * weekly challenge and the lucky days, and the claims registered through OnClaim are checked
 * against those records. Golden time has no daily mark, its claims go by the current time. The
 * records come from StandingOf, which begins a new one at the first call in a new run and returns
 * null while the event is closed.
 */
namespace Eightfold.Server;

/// <summary>The events that reward players for being there.</summary>
public sealed class PresenceFeature : Feature
{
    public PresenceFeature()
    {
        Sends<PlayerEventWeeklyChallenge>(GameEventType.EVENT_WEEKLY_CHALLENGE);
        Sends<PlayerEventGoldenTime>(GameEventType.EVENT_GOLDEN_TIME);
        Sends<PlayerEventLuckyDay>(GameEventType.EVENT_LUCKY_DAY);
        OnClaim<PlayerEventWeeklyChallenge>(OpCode.EVENT_WEEKLY_CHALLENGE_CLAIM, GameEventType.EVENT_WEEKLY_CHALLENGE, Loaders.EventWeeklyChallenge,
            (challenge, step) => challenge.CanClaim(step.Id), (challenge, id) => challenge.Claim(id));
        // A golden time step can be claimed only on its own day of the run and within its hours.
        // DayOf needs an existing run, which OnClaim has checked before it calls this.
        OnClaim<PlayerEventGoldenTime>(OpCode.EVENT_GOLDEN_TIME_CLAIM, GameEventType.EVENT_GOLDEN_TIME, Loaders.EventGoldenTime,
            (times, step) => !times.IsClaimed(step.Id) && step.Day == Server.Events.DayOf(GameEventType.EVENT_GOLDEN_TIME) && step.IsInTime(Server.Now),
            (times, id) => times.Claim(id));
        OnClaim<PlayerEventLuckyDay>(OpCode.EVENT_LUCKY_DAY_CLAIM, GameEventType.EVENT_LUCKY_DAY, Loaders.EventLuckyDayData,
            (days, step) => days.CanClaim(step.Id), (days, id) => days.Claim(id));
    }

    protected internal override void BeginDay(Account account)
    {
        if (Server.Events.StandingOf<PlayerEventWeeklyChallenge>(account, GameEventType.EVENT_WEEKLY_CHALLENGE) is { } challenge)
        {
            var today = Server.Events.DayOf(GameEventType.EVENT_WEEKLY_CHALLENGE);
            // Keeps a day from being entered twice if BeginDay runs again on the same day.
            if (!challenge.LoginDays.Contains(today)) challenge.LoginDays.Add(today);
        }
        if (Server.Events.StandingOf<PlayerEventLuckyDay>(account, GameEventType.EVENT_LUCKY_DAY) is { } lucky)
        {
            var today = Server.Events.DayOf(GameEventType.EVENT_LUCKY_DAY);
            // Earlier days that are still claimable are closed. On day 3, an unclaimed day 2
            // becomes Missed, while a claimed day 1 stays as it is. ToList fixes the selection
            // before the states are changed.
            foreach (var day in lucky.RewardStates.Keys.Where(day => day < today && lucky.CanClaim(day)).ToList()) lucky.RewardStates[day] = LuckyDayState.Missed;
            // TryAdd leaves an existing state alone, so a day that was already claimed isn't
            // opened again.
            lucky.RewardStates.TryAdd(today, LuckyDayState.Open);
        }
    }

    /// <summary>
    /// Registers a claim whose request is a one-byte step id. A closed event, an unknown step and a
    /// step that canClaim rejects all get the same refusal.
    /// </summary>
    private void OnClaim<T>(OpCode opCode, GameEventType type, Loader<EventData<RewardTrack>> rewards, Func<T, RewardStep, bool> canClaim, Action<T, int> claim)
        where T : class, new() => On(opCode, request =>
    {
        var id = request.Body.GetByte();
        if (Server.Events.RunOf(type) is not { } run
            || Server.Rules<EventData<RewardTrack>>(rewards.Path).GetEventCollection(run.DataId)?.Content[id] is not { } step
            || Server.Events.StandingOf<T>(request.Account, type) is not { } standing || !canClaim(standing, step)) return LogicCode.INVALID_INPUT_DATA;
        // The claim is recorded before the rewards are granted, and canClaim relies on that record
        // at the next request.
        claim(standing, id);
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, step.Rewards));
        request.Answer.PutByte(id);
        return LogicCode.SUCCESS;
    });
}
