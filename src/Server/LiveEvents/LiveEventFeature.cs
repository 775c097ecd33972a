using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>
/// Runs the live events as defined in <see cref="LiveEvents"/>: sends the players' progress, counts quests and grants
/// rewards. Each run of an event starts without progress.
/// </summary>
public sealed class LiveEventFeature : Feature
{
    private const int DeveloperEventDays = 7;

    /// <summary>Events that depend on player actions. The others are skipped when actions are counted.</summary>
    private static readonly HashSet<GameEventType> EventsWithActions =
        [.. LiveEvents.All.Values
            .Where(liveEvent =>
                liveEvent.ScoredActions.Length > 0 || liveEvent.Leveling is not null || Array.Exists(liveEvent.Claims, claim => claim.CountsActions))
            .Select(liveEvent => liveEvent.Type)];

    private static readonly LiveEvent[] EventsWithMail = [.. LiveEvents.All.Values.Where(liveEvent =>
        Array.Exists(liveEvent.Claims, claim => claim.IsMailedAtEnd))];

    private static readonly HashSet<GameEventType> EventsWithOnlineTime =
        [.. LiveEvents.All.Values.Where(liveEvent => liveEvent.CreateRecord() is IOnlineTimeRecord).Select(liveEvent => liveEvent.Type)];

    public LiveEventFeature()
    {
        On(OpCode.EVENT_DATA_GET, SendProgress);
        On(OpCode.EVENT_TAVERN_REFRESH, RefreshTavernQuests);
        foreach (var liveEvent in LiveEvents.All.Values)
        {
            foreach (var claims in liveEvent.Claims.Where(claim => !Array.Exists(liveEvent.BulkClaims, bulkClaim => bulkClaim.OpCode == claim.OpCode))
                .ToLookup(claim => claim.OpCode))
                On(claims.Key, request => Claim(request, liveEvent, [.. claims]));
            foreach (var bulkClaim in liveEvent.BulkClaims) On(bulkClaim.OpCode, request => ClaimAll(request, liveEvent, bulkClaim));
            if (liveEvent.Leveling is { BuyRequest: { } buyRequest } leveling) On(buyRequest, request => BuyLevels(request, liveEvent, leveling));
            if (liveEvent.PrizeWheel is { } prizeWheel) On(prizeWheel.OpCode, request => Spin(request, liveEvent, prizeWheel));
        }
    }

    protected internal override void BeginDay(Account account)
    {
        var (daysPassed, player) = ((int)account.Get<LastDay>().DaysPassed, Server.ContextOf(account));
        foreach (var (liveEvent, progress, context) in GetRunning(account))
        {
            if (progress is IDailyEventProgress daily) daily.BeginDay(context.Day, daysPassed);
            if (progress is IOnlineTimeRecord onlineTime) onlineTime.StartTiming(Server.Now, isNewDay: true);
            foreach (var shop in liveEvent.Shops) shop.ResetDailyLimits(player);
        }
        var joinedSeasons = account.Get<EventsJoined>().Seasons;
        foreach (var liveEvent in EventsWithMail)
        {
            var (run, season) = (player.Events.GetRun(liveEvent.Type), joinedSeasons.GetValueOrDefault(liveEvent.Type));
            // The player may have taken part in an earlier run than the latest one.
            if (season > 0 && run?.Season > season) run = Server.Calendar.Find(liveEvent.Type, season, run.StartTime, account.Info.CreatedTime);
            if (run?.Season == season && run.EndTime <= Server.Now)
                MailUnclaimedRewards(account, liveEvent, account.Get(liveEvent.Type, liveEvent.CreateRecord), run);
        }
    }

    protected internal override void OnLoggedIn(Account account)
    {
        foreach (var (_, progress, _) in GetRunning(account, EventsWithOnlineTime)) ((IOnlineTimeRecord)progress).StartTiming(Server.Now, isNewDay: false);
    }

    protected internal override void OnLoggedOut(Account account)
    {
        foreach (var (_, progress, _) in GetRunning(account, EventsWithOnlineTime)) ((IOnlineTimeRecord)progress).StopTiming(Server.Now);
    }

    protected internal override void OnAction(Account account, QuestType action, long amount, int target)
    {
        foreach (var (liveEvent, progress, context) in GetRunning(account, EventsWithActions))
        {
            if (liveEvent.CountAction(progress, action, amount, target, context) && liveEvent.ProgressNotification is { } progressNotification)
                Server.Notify(account, progressNotification);
            if (liveEvent.Leveling is { } leveling && action == QuestType.EARN_MONEY && target == (int)leveling.ExpCurrency)
                leveling.AddExperience((IPass)progress, amount, context);
            foreach (var claim in liveEvent.Claims)
                if (claim.CountAction(progress, action, amount, target, context) is { } state
                    && (state == QuestState.Done ? liveEvent.ClaimableNotification : liveEvent.ProgressNotification) is { } notification)
                    Server.Notify(account, notification);
        }
    }

    /// <summary>Adds gear from chests to the collection of the armoury event.</summary>
    internal void AddToArmoury(Account account, IEnumerable<EquipmentPiece> gear)
    {
        if (FindProgress(account, LiveEvents.Armoury).Progress is not PlayerEventArmoury collection) return;
        foreach (var piece in gear)
            if (Server.RuleBook.Find(ResourceType.Equipment, piece.Id) is { } item) collection.Add(item);
    }

    private LogicCode SendProgress(Request request)
    {
        request.ContainsState = true;
        var requested = PlayerDataMask.Read(request.Body);
        var sent = GetRunning(request.Account).Where(running => requested.Has(running.Event.Type.GetBit())).OrderBy(running => running.Event.Type).ToList();
        sent.Aggregate(new PlayerDataMask(), (mask, running) => mask.With(running.Event.Type.GetBit())).Serialize(request.Answer);
        foreach (var (liveEvent, progress, _) in sent)
        {
            request.Answer.PutBool(true);
            // The leaderboard is shared by all players, and isn't stored with an account.
            if (liveEvent == LiveEvents.BossTrialLeaderboard) Server.Feature<RankingFeature>().SendBossTrialBoard(request);
            else request.Answer.PutJson(progress);
            if (liveEvent == LiveEvents.GuildWar) Server.Feature<GuildWarFeature>().SendGuildProgress(request);
        }
        return LogicCode.SUCCESS;
    }

    /// <param name="claims">Possible claims. If there are several, the request contains the variant, see <see cref="ClaimFormat.Variant"/>.</param>
    private LogicCode Claim(Request request, LiveEvent liveEvent, EventClaim[] claims)
    {
        var id = request.Body.GetId(claims[0].MessageFormat.RequestIdWidth);
        var (progress, context) = FindProgress(request.Account, liveEvent);
        var claim = claims[0].MessageFormat.Variant == 0 ? claims[0] : request.Body.GetByte() is var variant
            ? Array.Find(claims, candidate => candidate.MessageFormat.Variant == variant) : null;
        if (progress is null) return LogicCode.EVENT_OVER;
        if (claim is null
            || claim.ReadySteps(progress, context).FirstOrDefault(step => claim.MessageFormat.RequestIdWidth == IdWidth.None || step.Id == id) is not { } step)
            return LogicCode.INVALID_INPUT_DATA;
        if (Server.Treasury.Execute(request.Account, claim.ClaimStep(progress, step, context)) is var code and not LogicCode.SUCCESS) return code;
        if (claim.PaymentMethod == PaymentMethod.Ad) Server.Treasury.CountAd(request.Account);
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, step.Rewards));
        request.Answer.PutId(claim.MessageFormat.ResponseIdWidth, step.Id);
        return LogicCode.SUCCESS;
    }

    private LogicCode RefreshTavernQuests(Request request) => FindProgress(request.Account, LiveEvents.Tavern) is (PlayerEventTavern board, var context)
        ? Server.Treasury.Execute(request.Account, board.BuyRefresh(context)) : LogicCode.EVENT_OVER;

    private LogicCode ClaimAll(Request request, LiveEvent liveEvent, BulkClaim bulkClaim)
    {
        var (progress, context) = FindProgress(request.Account, liveEvent);
        if (progress is null) return LogicCode.EVENT_OVER;
        if (bulkClaim.ReadySteps(progress, context) is not { Count: > 0 } ready) return LogicCode.INVALID_INPUT_DATA;
        foreach (var (claim, step) in ready) Server.Treasury.Execute(request.Account, claim.ClaimStep(progress, step, context));
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, ready.SelectMany(claimed => claimed.Step.Rewards)));
        return LogicCode.SUCCESS;
    }

    private LogicCode BuyLevels(Request request, LiveEvent liveEvent, PassLeveling leveling)
    {
        var (progress, context) = FindProgress(request.Account, liveEvent);
        return progress is IPass pass ? Server.Treasury.Execute(request.Account, leveling.BuyLevelsUpTo(request.Body.GetInt(), pass, context))
            : LogicCode.EVENT_OVER;
    }

    private LogicCode Spin(Request request, LiveEvent liveEvent, PrizeWheel prizeWheel)
    {
        var (paymentMethod, isMultiple) = prizeWheel.ReadRequest(request.Body);
        var answer = new WheelSpinResponse { IsMultiple = isMultiple };
        var code = Spin(request.Account, liveEvent, prizeWheel, paymentMethod, answer);
        // If the request is refused, the answer has the same format, with empty fields.
        answer.ReadOrWrite(WireSerializer.To(request.Answer));
        return code;
    }

    private LogicCode Spin(Account account, LiveEvent liveEvent, PrizeWheel prizeWheel, PaymentMethod paymentMethod, WheelSpinResponse answer)
    {
        if (FindProgress(account, liveEvent) is not ({ } progress, var context) || prizeWheel.GetData(context) is not { } wheel) return LogicCode.EVENT_OVER;
        if (Server.Treasury.Execute(account, prizeWheel.Spin(progress, paymentMethod, answer.IsMultiple, context)) is var code and not LogicCode.SUCCESS)
            return code;
        if (paymentMethod == PaymentMethod.Ad) Server.Treasury.CountAd(account);
        var drawn = Enumerable.Range(0, answer.IsMultiple ? PrizeWheel.MultiSpinCount : 1).Select(_ => wheel.Draw(Server.Random)).ToList();
        answer.SlotIds = drawn.ConvertAll(slot => slot.Id);
        answer.FullReward = Server.Rewards.Grant(account, drawn.Select(slot => slot.Reward));
        return LogicCode.SUCCESS;
    }

    /// <summary>For developers: starts an event, as if the player had taken part in it every day.</summary>
    /// <param name="day">Current day of the event, from 0.</param>
    internal void StartForDeveloper(Account account, LiveEvent liveEvent, int day)
    {
        var startTime = (Server.Now / TimeHelper.SecondsInDay - day) * TimeHelper.SecondsInDay;
        Server.DeveloperEvents[liveEvent.Type] = new EventRun
        {
            EventType = liveEvent.Type, StartTime = startTime, EndTime = startTime + Math.Max(day + 1, DeveloperEventDays) * TimeHelper.SecondsInDay,
            DataId = EventCalendar.Of(Server).GetRun(liveEvent.Type)?.DataId ?? Server.Calendar.GetFirstDataId(liveEvent.Type), Season = -(int)Server.Now,
        };
        if (FindProgress(account, liveEvent).Progress is IOnlineTimeRecord onlineTime) onlineTime.StartTiming(Server.Now, isNewDay: true);
        if (FindProgress(account, liveEvent).Progress is not IDailyEventProgress daily) return;
        for (var pastDay = 0; pastDay <= day; pastDay++) daily.BeginDay(pastDay, daysPassed: 1);
    }

    /// <summary>Returns the player's progress in an event; null while the event isn't running.</summary>
    internal (object? Progress, EventContext Context) FindProgress(Account account, LiveEvent liveEvent)
    {
        var (_, progress, context) = GetRunning(account, [liveEvent.Type]).FirstOrDefault();
        return (progress, context);
    }

    /// <summary>Returns the running events, with the player's progress in each of them.</summary>
    /// <param name="types">Event types to include; null for all.</param>
    private IEnumerable<(LiveEvent Event, object Progress, EventContext Context)> GetRunning(Account account, HashSet<GameEventType>? types = null)
    {
        foreach (var run in EventCalendar.Of(Server, account).Runs.Values)
        {
            if (types?.Contains(run.EventType) == false || Server.Now >= run.EndTime || !LiveEvents.All.TryGetValue(run.EventType, out var liveEvent)) continue;
            var context = new EventContext(run, Server.Now, Server.Content);
            var progress = GetOrStartProgress(account, liveEvent, run);
            foreach (var claim in liveEvent.Claims) claim.Prepare(progress, context);
            yield return (liveEvent, progress, context);
        }
    }

    /// <summary>
    /// Returns the player's progress in a past run, whether or not the player has joined the next one. Null if it isn't
    /// kept any more.
    /// </summary>
    internal object? FindPastProgress(Account account, LiveEvent liveEvent, int season)
    {
        if (account.Get<EventsJoined>().Seasons.GetValueOrDefault(liveEvent.Type) == season) return account.Get(liveEvent.Type, liveEvent.CreateRecord);
        var (previous, progress) = (GetPreviousRun(account, liveEvent), liveEvent.CreateRecord());
        if (previous.Season != season) return null;
        Json.Fill(progress, previous.Progress);
        return progress;
    }

    private static PreviousRun GetPreviousRun(Account account, LiveEvent liveEvent) => account.Get($"{liveEvent.Type} before", static () => new PreviousRun());

    /// <summary>Returns the player's progress in a run. The first call in a new run ends the previous one, and starts without progress.</summary>
    private object GetOrStartProgress(Account account, LiveEvent liveEvent, EventRun run)
    {
        var seasons = account.Get<EventsJoined>().Seasons;
        var previousSeason = seasons.GetValueOrDefault(liveEvent.Type);
        if (previousSeason == run.Season) return account.Get(liveEvent.Type, liveEvent.CreateRecord);
        seasons[liveEvent.Type] = run.Season;
        // The treasure event is paid for with items from the new hero's land. They can be earned again in each run.
        if (liveEvent == LiveEvents.NewHeroTreasure && Array.Find(Land.HeroLands, land => land.HeroId == run.DataId) is { } land)
            SeasonFeature.LandOf(account, land).ResetClaimedHeroBonus();
        var previousProgress = account.Get(liveEvent.Type, liveEvent.CreateRecord);
        var progress = account.Reset(liveEvent.Type.ToString(), liveEvent.CreateRecord);
        if (previousSeason == 0) return progress;
        if (EventsWithMail.Contains(liveEvent) && Server.Calendar.Find(liveEvent.Type, previousSeason, run.StartTime, account.Info.CreatedTime) is { } endedRun)
            MailUnclaimedRewards(account, liveEvent, previousProgress, endedRun);
        // If the previous run is the current one again, the clock was ahead in the meantime. The player's progress is restored.
        var previous = GetPreviousRun(account, liveEvent);
        if (previous.Season == run.Season && previous.Progress.Length > 0) Json.Fill(progress, previous.Progress);
        (previous.Season, previous.Progress) = (previousSeason, Json.Write(previousProgress));
        return progress;
    }

    /// <summary>Mails the paid rewards that the player hasn't claimed by the end of an event.</summary>
    private void MailUnclaimedRewards(Account account, LiveEvent liveEvent, object progress, EventRun run)
    {
        var endContext = new EventContext(run, run.EndTime - 1, Server.Content);
        // Counts missed days up to the end of the event. Events that also have other rewards are skipped: the clock
        // may only have been ahead, and the event may continue.
        if (progress is IDailyEventProgress daily && Array.TrueForAll(liveEvent.Claims, claim => claim.IsMailedAtEnd)
            && account.Get<LastDay>().DaysPassedBefore(run.EndTime) is > 0 and var missedDays)
            daily.BeginDay(endContext.Day, (int)missedDays);
        var unclaimed = new List<Resource>();
        foreach (var claim in liveEvent.Claims.Where(claim => claim.IsMailedAtEnd))
        {
            foreach (var step in claim.ReadySteps(progress, endContext).ToList())
            {
                unclaimed.AddRange(step.Rewards);
                claim.ClaimStep(progress, step, endContext).Apply();
            }
        }
        MailUnclaimedRewards(account, liveEvent, unclaimed);
    }

    /// <inheritdoc cref="MailUnclaimedRewards(Account, LiveEvent, object, EventRun)"/>
    internal void MailUnclaimedRewards(Account account, LiveEvent liveEvent, List<Resource> unclaimed)
    {
        if (unclaimed.Count == 0) return;
        Server.Mails.Send(account, new PlayerMail
        {
            SubjectKey = liveEvent.Name, ContentKey = "mail_event_rest", SenderName = "Eightfold",
            ResourceRewards = Resource.Combine(unclaimed).ConvertAll(gift => MailAttachment.Of(gift)),
        });
    }

    /// <summary>The player's progress in the run before the current one.</summary>
    private sealed class PreviousRun
    {
        [JsonProperty("0")]
        public int Season { get; set; }

        [JsonProperty("1")]
        public string Progress { get; set; } = "";
    }

    [StoredAs("EventsJoined")]
    private sealed class EventsJoined
    {
        /// <summary>Season to which the player's stored progress in each event belongs.</summary>
        [JsonProperty("0")]
        public Dictionary<GameEventType, int> Seasons { get; set; } = [];
    }
}
