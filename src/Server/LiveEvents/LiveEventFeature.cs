using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>
/// Runs the live events as defined in <see cref="LiveEvents"/>: sends the players' progress, counts quests and grants
/// rewards. Each run of an event starts without progress.
/// </summary>
public sealed class LiveEventFeature : Feature
{
    private const int StagedDays = 7;

    /// <summary>Events that depend on player actions. The others are skipped when actions are counted.</summary>
    private static readonly HashSet<GameEventType> EventsWithActions =
        [.. LiveEvents.All.Values
            .Where(live => live.ScoredActions.Length > 0 || live.Leveling is not null || Array.Exists(live.Claims, claim => claim.CountsActions))
            .Select(live => live.Type)];

    private static readonly LiveEvent[] EventsWithMail = [.. LiveEvents.All.Values.Where(live => Array.Exists(live.Claims, claim => claim.IsMailedAtEnd))];

    private static readonly HashSet<GameEventType> EventsWithPresence =
        [.. LiveEvents.All.Values.Where(live => live.CreateRecord() is IOnlineTimeRecord).Select(live => live.Type)];

    public LiveEventFeature()
    {
        On(OpCode.EVENT_DATA_GET, SendProgress);
        On(OpCode.EVENT_TAVERN_REFRESH, ExchangeTavern);
        foreach (var live in LiveEvents.All.Values)
        {
            foreach (var claims in live.Claims.Where(claim => !Array.Exists(live.BulkClaims, all => all.OpCode == claim.OpCode))
                .ToLookup(claim => claim.OpCode))
                On(claims.Key, request => Claim(request, live, [.. claims]));
            foreach (var all in live.BulkClaims) On(all.OpCode, request => ClaimAll(request, live, all));
            if (live.Leveling is { BuyRequest: { } buy } ladder) On(buy, request => BuyLevels(request, live, ladder));
            if (live.PrizeWheel is { } draw) On(draw.OpCode, request => Spin(request, live, draw));
        }
    }

    protected internal override void BeginDay(Account account)
    {
        var (passed, player) = ((int)account.Get<LastDay>().DaysPassed, Server.PlayerOf(account));
        foreach (var (live, standing, now) in GetRunning(account))
        {
            if (standing is IEventDaily daily) daily.BeginDay(now.Day, passed);
            if (standing is IOnlineTimeRecord presence) presence.StartTiming(Server.Now, isNewDay: true);
            foreach (var shop in live.Shops) shop.ResetDailyLimits(player);
        }
        var joined = account.Get<EventsJoined>().Seasons;
        foreach (var live in EventsWithMail)
        {
            var (run, season) = (player.Events.GetEventTime(live.Type), joined.GetValueOrDefault(live.Type));
            // The player may have taken part in an earlier run than the latest one.
            if (season > 0 && run?.Season > season) run = Server.Calendar.Find(live.Type, season, run.StartTime, account.Info.CreatedTime);
            if (run?.Season == season && run.EndTime <= Server.Now) MailUnclaimed(account, live, account.Get(live.Type, live.CreateRecord), run);
        }
    }

    protected internal override void Enter(Account account)
    {
        foreach (var (_, standing, _) in GetRunning(account, EventsWithPresence)) ((IOnlineTimeRecord)standing).StartTiming(Server.Now, isNewDay: false);
    }

    protected internal override void Leave(Account account)
    {
        foreach (var (_, standing, _) in GetRunning(account, EventsWithPresence)) ((IOnlineTimeRecord)standing).StopTiming(Server.Now);
    }

    protected internal override void Count(Account account, QuestType action, long amount, int target)
    {
        foreach (var (live, standing, now) in GetRunning(account, EventsWithActions))
        {
            if (live.Count(standing, action, amount, target, now) && live.ProgressNotification is { } progressNotification) Server.Notify(account, progressNotification);
            if (live.Leveling is { } ladder && action == QuestType.EARN_MONEY && target == (int)ladder.Experience) ladder.AddExperience((IPass)standing, amount,
                now);
            foreach (var claim in live.Claims)
                if (claim.Count(standing, action, amount, target, now) is { } state
                    && (state == QuestState.Done ? live.ClaimableNotification : live.ProgressNotification) is { } notification) Server.Notify(account, notification);
        }
    }

    /// <summary>Adds gear from chests to the collection of the armoury event.</summary>
    internal void Collect(Account account, IEnumerable<PlayerEquipment> gear)
    {
        if (Find(account, LiveEvents.Armoury).Progress is not PlayerEventGachaCollection shelves) return;
        foreach (var piece in gear)
            if (Server.Book.Find(TypeResources.Equipment, piece.Id) is { } item) shelves.Add(item);
    }

    private LogicCode SendProgress(Request request)
    {
        request.ContainsState = true;
        var requested = PlayerDataMask.Read(request.Body);
        var sent = GetRunning(request.Account).Where(running => requested.Has(running.Event.Type.GetBit())).OrderBy(running => running.Event.Type).ToList();
        sent.Aggregate(new PlayerDataMask(), (mask, running) => mask.With(running.Event.Type.GetBit())).Serialize(request.Answer);
        foreach (var (live, standing, _) in sent)
        {
            request.Answer.PutBool(true);
            // The leaderboard is shared by all players, and isn't stored with an account.
            if (live == LiveEvents.BossTrialLeaderboard) Server.Feature<RankingFeature>().SendBossTrial(request);
            else request.Answer.PutJson(standing);
            if (live == LiveEvents.GuildWar) Server.Feature<GuildWarFeature>().SendGuildProgress(request);
        }
        return LogicCode.SUCCESS;
    }

    /// <param name="claims">More than one if the request contains the variant that is claimed.</param>
    private LogicCode Claim(Request request, LiveEvent live, EventClaim[] claims)
    {
        var id = request.Body.GetId(claims[0].Wire.RequestIdWidth);
        var (standing, now) = Find(request.Account, live);
        var claim = claims[0].Wire.Variant == 0 ? claims[0] : request.Body.GetByte() is var kind ? Array.Find(claims, one => one.Wire.Variant == kind) : null;
        if (standing is null) return LogicCode.EVENT_OVER;
        if (claim is null || claim.ReadySteps(standing, now).FirstOrDefault(step => claim.Wire.RequestIdWidth == IdWidth.None || step.Id == id) is not { } step)
            return LogicCode.INVALID_INPUT_DATA;
        if (Server.Treasury.Execute(request.Account, claim.ClaimStep(standing, step, now)) is var refusal and not LogicCode.SUCCESS) return refusal;
        if (claim.PaymentMethod == PaymentMethod.Ad) Server.Treasury.CountVideo(request.Account);
        request.Answer.PutJson(Server.Rewards.Deliver(request.Account, step.Rewards));
        request.Answer.PutId(claim.Wire.ResponseIdWidth, step.Id);
        return LogicCode.SUCCESS;
    }

    private LogicCode ExchangeTavern(Request request) => Find(request.Account, LiveEvents.Tavern) is (PlayerEventTavern board, var now)
        ? Server.Treasury.Execute(request.Account, board.Refresh(now)) : LogicCode.EVENT_OVER;

    private LogicCode ClaimAll(Request request, LiveEvent live, BulkClaim all)
    {
        var (standing, now) = Find(request.Account, live);
        if (standing is null) return LogicCode.EVENT_OVER;
        if (all.ReadySteps(standing, now) is not { Count: > 0 } ready) return LogicCode.INVALID_INPUT_DATA;
        foreach (var (claim, step) in ready) Server.Treasury.Execute(request.Account, claim.ClaimStep(standing, step, now));
        request.Answer.PutJson(Server.Rewards.Deliver(request.Account, ready.SelectMany(taken => taken.Step.Rewards)));
        return LogicCode.SUCCESS;
    }

    private LogicCode BuyLevels(Request request, LiveEvent live, PassLeveling ladder)
    {
        var (standing, now) = Find(request.Account, live);
        return standing is IPass pass ? Server.Treasury.Execute(request.Account, ladder.BuyLevelsUpTo(request.Body.GetInt(), pass, now)) : LogicCode.EVENT_OVER;
    }

    private LogicCode Spin(Request request, LiveEvent live, PrizeWheel draw)
    {
        var (paymentMethod, isMultiple) = draw.ReadRequest(request.Body);
        var answer = new WheelSpinResponse { IsMultiple = isMultiple };
        var code = Spin(request.Account, live, draw, paymentMethod, answer);
        // If the request is refused, the answer has the same format, with empty fields.
        answer.ReadOrWrite(WireSerializer.To(request.Answer));
        return code;
    }

    private LogicCode Spin(Account account, LiveEvent live, PrizeWheel draw, PaymentMethod paymentMethod, WheelSpinResponse answer)
    {
        if (Find(account, live) is not ({ } standing, var now) || draw.GetData(now) is not { } wheel) return LogicCode.EVENT_OVER;
        if (Server.Treasury.Execute(account, draw.Spin(standing, paymentMethod, answer.IsMultiple, now)) is var refusal and not LogicCode.SUCCESS)
            return refusal;
        if (paymentMethod == PaymentMethod.Ad) Server.Treasury.CountVideo(account);
        var drawn = Enumerable.Range(0, answer.IsMultiple ? PrizeWheel.MultiSpinCount : 1).Select(_ => wheel.Draw(Server.Random)).ToList();
        answer.RewardIds = drawn.ConvertAll(slot => slot.Id);
        answer.FullReward = Server.Rewards.Grant(account, drawn.Select(slot => slot.Reward));
        return LogicCode.SUCCESS;
    }

    /// <summary>For developers: starts an event, as if the player had taken part in it every day.</summary>
    /// <param name="day">Current day of the event, from 0.</param>
    internal void StartForDeveloper(Account account, LiveEvent live, int day)
    {
        var first = (Server.Now / TimeHelper.SecondsInDay - day) * TimeHelper.SecondsInDay;
        Server.StagedEvents[live.Type] = new EventTime
        {
            EventType = live.Type, StartTime = first, EndTime = first + Math.Max(day + 1, StagedDays) * TimeHelper.SecondsInDay,
            DataId = EventCalendar.Of(Server).GetEventTime(live.Type)?.DataId ?? Server.Calendar.FirstDataId(live.Type), Season = -(int)Server.Now,
        };
        if (Find(account, live).Progress is IOnlineTimeRecord presence) presence.StartTiming(Server.Now, isNewDay: true);
        if (Find(account, live).Progress is not IEventDaily daily) return;
        for (var past = 0; past <= day; past++) daily.BeginDay(past, daysPassed: 1);
    }

    /// <summary>Returns the player's progress in an event; null while the event isn't running.</summary>
    internal (object? Progress, EventContext Context) Find(Account account, LiveEvent live)
    {
        var (_, standing, now) = GetRunning(account, [live.Type]).FirstOrDefault();
        return (standing, now);
    }

    /// <summary>Returns the running events, with the player's progress in each of them.</summary>
    /// <param name="types">Event types to include; null for all.</param>
    private IEnumerable<(LiveEvent Event, object Progress, EventContext Context)> GetRunning(Account account, HashSet<GameEventType>? types = null)
    {
        foreach (var run in EventCalendar.Of(Server, account).EventTimes.Values)
        {
            if (types?.Contains(run.EventType) == false || Server.Now >= run.EndTime || !LiveEvents.All.TryGetValue(run.EventType, out var live)) continue;
            var now = new EventContext(run, Server.Now, Server.Content);
            var standing = GetProgress(account, live, run);
            foreach (var claim in live.Claims) claim.Prepare(standing, now);
            yield return (live, standing, now);
        }
    }

    /// <summary>
    /// Returns the player's progress in a past run, whether or not the player has joined the next one. Null if it isn't
    /// kept any more.
    /// </summary>
    internal object? FindPast(Account account, LiveEvent live, int season)
    {
        if (account.Get<EventsJoined>().Seasons.GetValueOrDefault(live.Type) == season) return account.Get(live.Type, live.CreateRecord);
        var (previous, standing) = (GetPreviousRun(account, live), live.CreateRecord());
        if (previous.Season != season) return null;
        Json.Fill(standing, previous.Standing);
        return standing;
    }

    private static PreviousRun GetPreviousRun(Account account, LiveEvent live) => account.Get($"{live.Type} before", static () => new PreviousRun());

    private object GetProgress(Account account, LiveEvent live, EventTime run)
    {
        var seasons = account.Get<EventsJoined>().Seasons;
        var left = seasons.GetValueOrDefault(live.Type);
        if (left == run.Season) return account.Get(live.Type, live.CreateRecord);
        seasons[live.Type] = run.Season;
        // The treasure event is paid for with items from the new hero's land. They can be earned again in each run.
        if (live == LiveEvents.NewHeroTreasure && Array.Find(Land.HeroLands, land => land.HeroId == run.DataId) is { } land)
            SeasonFeature.LandOf(account, land).ResetClaimedBonus();
        var (old, standing) = (account.Get(live.Type, live.CreateRecord), account.Reset(live.Type.ToString(), live.CreateRecord));
        if (left == 0) return standing;
        if (EventsWithMail.Contains(live) && Server.Calendar.Find(live.Type, left, run.StartTime, account.Info.CreatedTime) is { } ended)
            MailUnclaimed(account, live, old, ended);
        // If the previous run is the current one again, the clock was ahead in the meantime. The player's progress is restored.
        var previous = GetPreviousRun(account, live);
        if (previous.Season == run.Season) Json.Fill(standing, previous.Standing);
        (previous.Season, previous.Standing) = (left, Json.Write(old));
        return standing;
    }

    /// <summary>Mails the paid rewards that the player hasn't claimed by the end of an event.</summary>
    private void MailUnclaimed(Account account, LiveEvent live, object standing, EventTime run)
    {
        var end = new EventContext(run, run.EndTime - 1, Server.Content);
        // Counts missed days up to the end of the event. Events that also have other rewards are skipped: the clock
        // may only have been ahead, and the event may continue.
        if (standing is IEventDaily daily && Array.TrueForAll(live.Claims, claim => claim.IsMailedAtEnd)
            && account.Get<LastDay>().DaysPassedBefore(run.EndTime) is > 0 and var missedDays) daily.BeginDay(end.Day, (int)missedDays);
        var unclaimed = new List<Resource>();
        foreach (var claim in live.Claims.Where(claim => claim.IsMailedAtEnd))
        {
            foreach (var step in claim.ReadySteps(standing, end).ToList())
            {
                unclaimed.AddRange(step.Rewards);
                claim.ClaimStep(standing, step, end).Apply();
            }
        }
        MailUnclaimed(account, live, unclaimed);
    }

    /// <inheritdoc cref="MailUnclaimed(Account, LiveEvent, object, EventTime)"/>
    internal void MailUnclaimed(Account account, LiveEvent live, List<Resource> unclaimed)
    {
        if (unclaimed.Count == 0) return;
        Server.Mails.Send(account, new PlayerMail
        {
            Subject = live.Name, Content = "mail_event_rest", SenderName = "Eightfold",
            ResourcesRewards = Resource.Combine(unclaimed).ConvertAll(gift => Reward.Of(gift)),
        });
    }

    /// <summary>The player's progress in the run before the current one.</summary>
    private sealed class PreviousRun
    {
        [JsonProperty("0")]
        public int Season { get; set; }

        [JsonProperty("1")]
        public string Standing { get; set; } = "";
    }

    [StoredAs("EventsJoined")]
    private sealed class EventsJoined
    {
        /// <summary>Season to which the player's stored progress in each event belongs.</summary>
        [JsonProperty("0")]
        public Dictionary<GameEventType, int> Seasons { get; set; } = [];
    }
}
