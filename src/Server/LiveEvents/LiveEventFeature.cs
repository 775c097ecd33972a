using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>Runs the live events by their rows: tells how players stand, counts their quests, and pays. With each run everybody begins anew.</summary>
public sealed class LiveEventFeature : Feature
{
    private const int StagedDays = 7;

    /// <summary>The others needn't be looked at with each deed.</summary>
    private static readonly HashSet<GameEventType> Counting =
        [.. LiveEvents.All.Values.Where(live => live.Counts is not null || live.Claims.OfType<QuestClaim>().Any()).Select(live => live.Type)];

    public LiveEventFeature()
    {
        On(OpCode.EVENT_DATA_GET, TellStandings);
        foreach (var live in LiveEvents.All.Values)
        {
            foreach (var claim in live.Claims) On(claim.OpCode, request => Claim(request, live, claim));
            if (live.Draw is { } draw) On(draw.OpCode, request => Spin(request, live, draw));
        }
    }

    protected internal override void BeginDay(Account account)
    {
        var passed = (int)account.Get<LastDay>().Passed;
        foreach (var (live, standing, now) in Running(account))
        {
            if (standing is IEventDaily daily) daily.BeginDay(now.Day, passed);
            if (live.IsStockedDaily) ((IEventPacks)standing).Bought.Clear();
        }
    }

    protected internal override void Count(Account account, QuestType done, long amount, int target)
    {
        foreach (var (live, standing, now) in Running(account, Counting))
        {
            if (live.Counts == (done, target)) ((IEventCounter)standing).Counted += (int)amount;
            foreach (var claim in live.Claims.OfType<QuestClaim>())
                if (((IEventQuests)standing).QuestProgress.Count(claim.Quests(now), done, amount, target) is { } state
                    && (state == QuestState.Done ? live.Complete : live.Moved) is { } news) Server.Notify(account, news);
        }
    }

    private LogicCode TellStandings(Request request)
    {
        var wanted = PlayerDataMask.Read(request.Body);
        var told = Running(request.Account).Where(running => wanted.Has((int)running.Live.Type)).OrderBy(running => running.Live.Type).ToList();
        told.Aggregate(new PlayerDataMask(), (mask, running) => mask.With((int)running.Live.Type)).Serialize(request.Answer);
        foreach (var (live, standing, _) in told)
        {
            request.Answer.PutBool(true);
            request.Answer.PutJson(standing);
            // Here clients ask whether there is more: what the whole guild has done.
            if (live.Type == GameEventType.GUILD_WAR) request.Answer.PutBool(false);
        }
        return LogicCode.SUCCESS;
    }

    private LogicCode Claim(Request request, LiveEvent live, EventClaim claim)
    {
        var id = request.Body.GetId(claim.Wire.Asked);
        var (standing, now) = Find(request.Account, live);
        if (standing is null || claim.Ready(standing, now).FirstOrDefault(step => claim.Wire.Asked == IdWidth.None || step.Id == id) is not { } step)
            return LogicCode.INVALID_INPUT_DATA;
        if (Server.Treasury.Settle(request.Account, claim.Take(standing, step, now)) is var refusal and not LogicCode.SUCCESS) return refusal;
        if (claim.Road == PurchaseRoad.Video) Server.Treasury.CountAdvert(request.Account);
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, step.Rewards));
        request.Answer.PutId(claim.Wire.Told, step.Id);
        return LogicCode.SUCCESS;
    }

    private LogicCode Spin(Request request, LiveEvent live, EventDraw draw)
    {
        var answer = new CelestialWheelInboundResult { IsMultiple = request.Body.GetBool() };
        if (Find(request.Account, live) is not ({ }, var now) || draw.Wheel(now) is not { } wheel) return LogicCode.INVALID_INPUT_DATA;
        if (!Server.Treasury.TryPay(request.Account, draw.CostOf(answer.IsMultiple, now))) return LogicCode.NOT_ENOUGH_RESOURCES;
        var drawn = Enumerable.Range(0, answer.IsMultiple ? EventDraw.Many : 1).Select(_ => wheel.Draw(Server.Random)).ToList();
        answer.RewardIds = drawn.ConvertAll(slot => slot.Id);
        answer.FullReward = Server.Rewards.Grant(request.Account, drawn.Select(slot => slot.Reward));
        answer.Pass(Wire.To(request.Answer));
        return LogicCode.SUCCESS;
    }

    /// <summary>For developers: the event is on, and the player has come to it every day.</summary>
    /// <param name="day">Today's, from 0 on.</param>
    internal void Stage(Account account, LiveEvent live, int day)
    {
        var first = (Server.Now / TimeHelper.SecondsInDay - day) * TimeHelper.SecondsInDay;
        Server.Staged[live.Type] = new EventTime
        {
            EventType = live.Type, StartTime = first, EndTime = first + Math.Max(day + 1, StagedDays) * TimeHelper.SecondsInDay,
            DataId = EventCalendar.Of(Server).GetEventTime(live.Type)?.DataId ?? 1, Season = -(int)Server.Now,
        };
        if (Find(account, live).Standing is not IEventDaily daily) return;
        for (var past = 0; past <= day; past++) daily.BeginDay(past, passed: 1);
    }

    /// <summary>How the player stands in an event; nothing while it doesn't run.</summary>
    internal (object? Standing, EventMoment Now) Find(Account account, LiveEvent live)
    {
        var (_, standing, now) = Running(account, [live.Type]).FirstOrDefault();
        return (standing, now);
    }

    /// <summary>What is on now, and how the player stands there.</summary>
    /// <param name="among">Only these; null for all.</param>
    private IEnumerable<(LiveEvent Live, object Standing, EventMoment Now)> Running(Account account, HashSet<GameEventType>? among = null)
    {
        foreach (var run in EventCalendar.Of(Server).EventTimes.Values)
        {
            if (among?.Contains(run.EventType) == false || Server.Now >= run.EndTime || !LiveEvents.All.TryGetValue(run.EventType, out var live)) continue;
            var now = new EventMoment(run, Server.Now, Server.Content);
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
