using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>Runs the live events by their rows: tells how players stand, counts their quests, and pays. With each run everybody begins anew.</summary>
public sealed class LiveEventFeature : Feature
{
    public LiveEventFeature()
    {
        On(OpCode.EVENT_DATA_GET, TellStandings);
        foreach (var live in LiveEvents.All.Values)
            foreach (var claim in live.Claims)
                On(claim.OpCode, request => Claim(request, live, claim));
    }

    protected internal override void BeginDay(Account account)
    {
        foreach (var (live, standing, now) in Running(account))
        {
            if (standing is IEventTrack track) track.BeginDay(now.Day);
            if (live.IsStockedDaily) ((PlayerEventPacks)standing).Bought.Clear();
        }
    }

    protected internal override void Count(Account account, QuestType done, long amount, int target)
    {
        foreach (var (live, standing, now) in Running(account))
            foreach (var claim in live.Claims.OfType<QuestClaim>())
                if (((IEventQuests)standing).QuestProgress.Count(claim.Quests(now), done, amount, target) is { } state
                    && (state == QuestState.Done ? live.Complete : live.Moved) is { } news) Server.Notify(account, news);
    }

    private LogicCode TellStandings(Request request)
    {
        var wanted = PlayerDataMask.Read(request.Body);
        var told = Running(request.Account).Where(running => wanted.Has((int)running.Live.Type)).OrderBy(running => running.Live.Type).ToList();
        told.Aggregate(new PlayerDataMask(), (mask, running) => mask.With((int)running.Live.Type)).Serialize(request.Answer);
        foreach (var (_, standing, _) in told)
        {
            request.Answer.PutBool(true);
            request.Answer.PutJson(standing);
        }
        return LogicCode.SUCCESS;
    }

    private LogicCode Claim(Request request, LiveEvent live, EventClaim claim)
    {
        var id = request.Body.GetId(claim.Width);
        var (standing, now) = Find(request.Account, live);
        if (standing is null || claim.Ready(standing, now).FirstOrDefault(step => step.Id == id) is not { } step) return LogicCode.INVALID_INPUT_DATA;
        claim.Claim(standing, id);
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, step.Rewards));
        request.Answer.PutId(claim.Width, id);
        return LogicCode.SUCCESS;
    }

    /// <summary>How the player stands in an event; nothing while it doesn't run.</summary>
    internal (object? Standing, EventMoment Now) Find(Account account, LiveEvent live)
    {
        var (_, standing, now) = Running(account).FirstOrDefault(running => running.Live == live);
        return (standing, now);
    }

    /// <summary>What is on now, and how the player stands there.</summary>
    private IEnumerable<(LiveEvent Live, object Standing, EventMoment Now)> Running(Account account)
    {
        foreach (var run in EventCalendar.Of(Server).EventTimes.Values)
        {
            var now = new EventMoment(run, Server.Now, Server.Content);
            if (now.Now >= run.EndTime || !LiveEvents.All.TryGetValue(run.EventType, out var live)) continue;
            var standing = StandingIn(account, live, run);
            foreach (var claim in live.Claims) claim.Prepare(standing, now);
            yield return (live, standing, now);
        }
    }

    private static object StandingIn(Account account, LiveEvent live, EventTime run)
    {
        var seasons = account.Get<EventsJoined>().Seasons;
        if (seasons.GetValueOrDefault(live.Type) == run.Season) return account.Get(live.Type, live.Begin);
        seasons[live.Type] = run.Season;
        return account.Renew(live.Type.ToString(), live.Begin);
    }

    [StoredAs("EventsJoined")]
    private sealed class EventsJoined
    {
        /// <summary>The run that each record is of.</summary>
        [JsonProperty("0")]
        public Dictionary<GameEventType, int> Seasons { get; set; } = [];
    }
}
