using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>Runs the live events by their rows: tells how players stand, counts their quests, and pays. With each run everybody begins anew.</summary>
public sealed class LiveEventFeature : Feature
{
    private const int StagedDays = 7;

    /// <summary>The others needn't be looked at with each deed.</summary>
    private static readonly HashSet<GameEventType> Counting =
        [.. LiveEvents.All.Values
            .Where(live => live.Counts.Length > 0 || live.Ladder is not null || Array.Exists(live.Claims, claim => claim.IsCounting))
            .Select(live => live.Type)];

    private static readonly LiveEvent[] Keeping = [.. LiveEvents.All.Values.Where(live => Array.Exists(live.Claims, claim => claim.IsKept))];

    private static readonly HashSet<GameEventType> Timing = [.. LiveEvents.All.Values.Where(live => live.Begin() is IEventPresence).Select(live => live.Type)];

    public LiveEventFeature()
    {
        On(OpCode.EVENT_DATA_GET, TellStandings);
        On(OpCode.EVENT_TAVERN_REFRESH, ExchangeTavern);
        foreach (var live in LiveEvents.All.Values)
        {
            foreach (var claims in live.Claims.Where(claim => !Array.Exists(live.AllClaims, all => all.OpCode == claim.OpCode)).ToLookup(claim => claim.OpCode))
                On(claims.Key, request => Claim(request, live, [.. claims]));
            foreach (var all in live.AllClaims) On(all.OpCode, request => ClaimAll(request, live, all));
            if (live.Ladder is { Buy: { } buy } ladder) On(buy, request => BuyLevels(request, live, ladder));
            if (live.Draw is { } draw) On(draw.OpCode, request => Spin(request, live, draw));
        }
    }

    protected internal override void BeginDay(Account account)
    {
        var (passed, buyer) = ((int)account.Get<LastDay>().Passed, Server.BuyerOf(account));
        foreach (var (live, standing, now) in Running(account))
        {
            if (standing is IEventDaily daily) daily.BeginDay(now.Day, passed);
            if (standing is IEventPresence there) there.Come(Server.Now, isNewDay: true);
            foreach (var shop in live.Shops) shop.BeginDay(buyer);
        }
        var joined = account.Get<EventsJoined>().Seasons;
        foreach (var live in Keeping)
        {
            var (run, season) = (buyer.Events.GetEventTime(live.Type), joined.GetValueOrDefault(live.Type));
            // The one that he was there for may not be the latest.
            if (season > 0 && run?.Season > season) run = Server.Calendar.Find(live.Type, season, run.StartTime, account.Info.CreatedTime);
            if (run?.Season == season && run.EndTime <= Server.Now) SendRest(account, live, account.Get(live.Type, live.Begin), run);
        }
    }

    protected internal override void Enter(Account account)
    {
        foreach (var (_, standing, _) in Running(account, Timing)) ((IEventPresence)standing).Come(Server.Now, isNewDay: false);
    }

    protected internal override void Leave(Account account)
    {
        foreach (var (_, standing, _) in Running(account, Timing)) ((IEventPresence)standing).Leave(Server.Now);
    }

    protected internal override void Count(Account account, QuestType done, long amount, int target)
    {
        foreach (var (live, standing, now) in Running(account, Counting))
        {
            if (live.Count(standing, done, amount, target, now) && live.Moved is { } progress) Server.Notify(account, progress);
            if (live.Ladder is { } ladder && done == QuestType.EARN_MONEY && target == (int)ladder.Experience) ladder.Earn((IPass)standing, amount, now);
            foreach (var claim in live.Claims)
                if (claim.Count(standing, done, amount, target, now) is { } state
                    && (state == QuestState.Done ? live.Complete : live.Moved) is { } news) Server.Notify(account, news);
        }
    }

    /// <summary>Gear that chests gave goes to the shelves of the armoury, too.</summary>
    internal void Collect(Account account, IEnumerable<PlayerEquipment> gear)
    {
        if (Find(account, LiveEvents.Armoury).Standing is not PlayerEventGachaCollection shelves) return;
        foreach (var piece in gear)
            if (Server.Book.Find(TypeResources.Equipment, piece.Id) is { } kind) shelves.Add(kind);
    }

    private LogicCode TellStandings(Request request)
    {
        request.IsOfItsTime = true;
        var wanted = PlayerDataMask.Read(request.Body);
        var told = Running(request.Account).Where(running => wanted.Has(running.Live.Type.Bit())).OrderBy(running => running.Live.Type).ToList();
        told.Aggregate(new PlayerDataMask(), (mask, running) => mask.With(running.Live.Type.Bit())).Serialize(request.Answer);
        foreach (var (live, standing, _) in told)
        {
            request.Answer.PutBool(true);
            // The board is everybody's: no account keeps it.
            if (live == LiveEvents.BossTrialLeaderboard) Server.Feature<RankingFeature>().TellTrial(request);
            else request.Answer.PutJson(standing);
            if (live == LiveEvents.GuildWar) Server.Feature<GuildWarFeature>().Tell(request);
        }
        return LogicCode.SUCCESS;
    }

    /// <param name="claims">Several where the request says by a number which is meant.</param>
    private LogicCode Claim(Request request, LiveEvent live, EventClaim[] claims)
    {
        var id = request.Body.GetId(claims[0].Wire.Asked);
        var (standing, now) = Find(request.Account, live);
        var claim = claims[0].Wire.Kind == 0 ? claims[0] : request.Body.GetByte() is var kind ? Array.Find(claims, one => one.Wire.Kind == kind) : null;
        if (standing is null) return LogicCode.EVENT_OVER;
        if (claim is null || claim.Ready(standing, now).FirstOrDefault(step => claim.Wire.Asked == IdWidth.None || step.Id == id) is not { } step)
            return LogicCode.INVALID_INPUT_DATA;
        if (Server.Treasury.Settle(request.Account, claim.Take(standing, step, now)) is var refusal and not LogicCode.SUCCESS) return refusal;
        if (claim.Road == PurchaseRoad.Video) Server.Treasury.CountAdvert(request.Account);
        request.Answer.PutJson(Server.Rewards.Deliver(request.Account, step.Rewards));
        request.Answer.PutId(claim.Wire.Told, step.Id);
        return LogicCode.SUCCESS;
    }

    private LogicCode ExchangeTavern(Request request) => Find(request.Account, LiveEvents.Tavern) is (PlayerEventTavern board, var now)
        ? Server.Treasury.Settle(request.Account, board.Exchange(now)) : LogicCode.EVENT_OVER;

    private LogicCode ClaimAll(Request request, LiveEvent live, AllClaim all)
    {
        var (standing, now) = Find(request.Account, live);
        if (standing is null) return LogicCode.EVENT_OVER;
        if (all.Ready(standing, now) is not { Count: > 0 } ready) return LogicCode.INVALID_INPUT_DATA;
        foreach (var (claim, step) in ready) Server.Treasury.Settle(request.Account, claim.Take(standing, step, now));
        request.Answer.PutJson(Server.Rewards.Deliver(request.Account, ready.SelectMany(taken => taken.Step.Rewards)));
        return LogicCode.SUCCESS;
    }

    private LogicCode BuyLevels(Request request, LiveEvent live, PassLadder ladder)
    {
        var (standing, now) = Find(request.Account, live);
        return standing is IPass pass ? Server.Treasury.Settle(request.Account, ladder.BuyTo(request.Body.GetInt(), pass, now)) : LogicCode.EVENT_OVER;
    }

    private LogicCode Spin(Request request, LiveEvent live, EventDraw draw)
    {
        var (road, isMultiple) = draw.Read(request.Body);
        var answer = new CelestialWheelInboundResult { IsMultiple = isMultiple };
        var code = Spin(request.Account, live, draw, road, answer);
        // A refusal has the same form, only empty.
        answer.Pass(Wire.To(request.Answer));
        return code;
    }

    private LogicCode Spin(Account account, LiveEvent live, EventDraw draw, PurchaseRoad road, CelestialWheelInboundResult answer)
    {
        if (Find(account, live) is not ({ } standing, var now) || draw.Wheel(now) is not { } wheel) return LogicCode.EVENT_OVER;
        if (Server.Treasury.Settle(account, draw.Turn(standing, road, answer.IsMultiple, now)) is var refusal and not LogicCode.SUCCESS) return refusal;
        if (road == PurchaseRoad.Video) Server.Treasury.CountAdvert(account);
        var drawn = Enumerable.Range(0, answer.IsMultiple ? EventDraw.Many : 1).Select(_ => wheel.Draw(Server.Random)).ToList();
        answer.RewardIds = drawn.ConvertAll(slot => slot.Id);
        answer.FullReward = Server.Rewards.Grant(account, drawn.Select(slot => slot.Reward));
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
            DataId = EventCalendar.Of(Server).GetEventTime(live.Type)?.DataId ?? Server.Calendar.FirstDataId(live.Type), Season = -(int)Server.Now,
        };
        if (Find(account, live).Standing is IEventPresence there) there.Come(Server.Now, isNewDay: true);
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
        foreach (var run in EventCalendar.Of(Server, account).EventTimes.Values)
        {
            if (among?.Contains(run.EventType) == false || Server.Now >= run.EndTime || !LiveEvents.All.TryGetValue(run.EventType, out var live)) continue;
            var now = new EventMoment(run, Server.Now, Server.Content);
            var standing = StandingIn(account, live, run);
            foreach (var claim in live.Claims) claim.Prepare(standing, now);
            yield return (live, standing, now);
        }
    }

    /// <summary>How the player stood in a run that is over, whether or not he has come to the next one; null when it is long ago.</summary>
    internal object? FindLast(Account account, LiveEvent live, int season)
    {
        if (account.Get<EventsJoined>().Seasons.GetValueOrDefault(live.Type) == season) return account.Get(live.Type, live.Begin);
        var (before, standing) = (BeforeOf(account, live), live.Begin());
        if (before.Season != season) return null;
        Json.Fill(standing, before.Standing);
        return standing;
    }

    private static RunBefore BeforeOf(Account account, LiveEvent live) => account.Get($"{live.Type} before", static () => new RunBefore());

    private object StandingIn(Account account, LiveEvent live, EventTime run)
    {
        var seasons = account.Get<EventsJoined>().Seasons;
        var left = seasons.GetValueOrDefault(live.Type);
        if (left == run.Season) return account.Get(live.Type, live.Begin);
        seasons[live.Type] = run.Season;
        // What digs out the new hero's treasures is earned in his land, each time anew.
        if (live == LiveEvents.NewHeroTreasure && Array.Find(Land.OfHeroes, land => land.HeroId == run.DataId) is { } land)
            SeasonFeature.LandOf(account, land).RenewBonus();
        var (old, standing) = (account.Get(live.Type, live.Begin), account.Renew(live.Type.ToString(), live.Begin));
        if (left == 0) return standing;
        if (Keeping.Contains(live) && Server.Calendar.Find(live.Type, left, run.StartTime, account.Info.CreatedTime) is { } over)
            SendRest(account, live, old, over);
        // Who comes back to a run finds all as he left it: the clock was ahead meanwhile.
        var before = BeforeOf(account, live);
        if (before.Season == run.Season) Json.Fill(standing, before.Standing);
        (before.Season, before.Standing) = (left, Json.Write(old));
        return standing;
    }

    /// <summary>The event is over: what was paid for and waits there still comes by mail.</summary>
    private void SendRest(Account account, LiveEvent live, object standing, EventTime run)
    {
        var end = new EventMoment(run, run.EndTime - 1, Server.Content);
        // What grows by the day has grown until then. Where more hangs on the days, the clock may only have been ahead, and he goes on.
        if (standing is IEventDaily daily && Array.TrueForAll(live.Claims, claim => claim.IsKept)
            && account.Get<LastDay>().PassedBefore(run.EndTime) is > 0 and var missed) daily.BeginDay(end.Day, (int)missed);
        var rest = new List<Resource>();
        foreach (var claim in live.Claims.Where(claim => claim.IsKept))
        {
            foreach (var step in claim.Ready(standing, end).ToList())
            {
                rest.AddRange(step.Rewards);
                claim.Take(standing, step, end).Do();
            }
        }
        SendRest(account, live, rest);
    }

    /// <inheritdoc cref="SendRest(Account, LiveEvent, object, EventTime)"/>
    internal void SendRest(Account account, LiveEvent live, List<Resource> rest)
    {
        if (rest.Count == 0) return;
        Server.Mails.Send(account, new PlayerMail
        {
            Subject = live.Name, Content = "mail_event_rest", SenderName = "Eightfold",
            ResourcesRewards = Resource.Combine(rest).ConvertAll(gift => Reward.Of(gift)),
        });
    }

    /// <summary>How the player stood in the run that he left last.</summary>
    private sealed class RunBefore
    {
        [JsonProperty("0")]
        public int Season { get; set; }

        [JsonProperty("1")]
        public string Standing { get; set; } = "";
    }

    [StoredAs("EventsJoined")]
    private sealed class EventsJoined
    {
        /// <summary>The run that each record is of.</summary>
        [JsonProperty("0")]
        public Dictionary<GameEventType, int> Seasons { get; set; } = [];
    }
}
