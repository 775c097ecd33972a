using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>
/// Starts battles, accepts one result for each of them, and grants the rewards of victories. The rules of each mode are
/// in <see cref="BattleModes"/>.
/// </summary>
public sealed class BattleFeature : Feature
{
    public BattleFeature()
    {
        foreach (var mode in BattleModes.All)
        {
            On(mode.StartRequest, request => Begin(request, mode));
            On(mode.WinRequest, request => AcceptResult(request, mode));
            if (mode.LoseRequest is { } loseRequest) On(loseRequest, request => Lose(request, mode, ReadResult(request, mode)));
            if (mode.ReviveRequest is { } reviveRequest) On(reviveRequest, request => Revive(request, mode));
            if (mode.ContinueRequest is { } continueRequest) On(continueRequest, request => Continue(request, mode));
            if (mode.SaveRequest is { } saveRequest) On(saveRequest, request => SaveProgress(request, mode));
        }
        foreach (var adBonus in BattleModes.All.SelectMany(mode => mode.AdBonuses).Distinct()) On(adBonus.OpCode, request => RepeatReward(request, adBonus));
    }

    /// <summary>
    /// Marks the current battle as interrupted after a restart of the game, unless the mode has saved progress that is
    /// still to be rewarded. The result of an interrupted battle is accepted all the same: the battle may have ended
    /// before the server was told.
    /// </summary>
    protected internal override void OnGameStarted(Account account)
    {
        var battle = account.Get<Battle>();
        battle.CanContinue = false;
        if (GetCurrentMode(account) is not { } mode || BattleModes.Find(mode)?.HasSavedProgress(Server.ContextOf(account)) == true) return;
        battle.IsInterrupted = true;
        Server.EndSeasons(account);
    }

    /// <summary>Mode of the current battle; null if there is none.</summary>
    internal TypeMode? GetCurrentMode(Account account) => account.Get<Battle>() is { Place.Id: not 0, IsInterrupted: false, Mode: var mode } ? mode : null;

    private LogicCode Begin(Request request, BattleMode mode)
    {
        var (account, entry, battle) = (request.Account, mode.ReadEntry(request.Body), request.Account.Get<Battle>());
        // With a new battle, seasons no longer wait for the end of the old one.
        Server.EndSeasons(account);
        var result = IsUnlocked(mode, account) ? PayEntry(account, mode, entry) : LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK;
        if (result == LogicCode.SUCCESS)
        {
            if (GetCurrentMode(account) is { } previousMode) BattleModes.Find(previousMode)?.RecordDefeat(Server.ContextOf(account));
            battle.Begin(mode, entry.Place, Server.ContextOf(account));
        }
        mode.WriteStartResponse(request.Answer, Server.ContextOf(account), battle.Id);
        if (entry.HasWatchedAd is { } hasWatchedAd) request.Answer.PutBool(hasWatchedAd);
        return result;
    }

    private bool IsUnlocked(BattleMode mode, Account account) =>
        mode.RequiredFeature is not { } feature || Server.GetTable(AssetPaths.FeatureRequirements).IsUnlocked(feature, account);

    /// <summary>Charges the entry fee, which can also be an ad.</summary>
    private LogicCode PayEntry(Account account, BattleMode mode, BattleEntry entry)
    {
        var result = Server.Treasury.Execute(account, mode.Enter(Server.ContextOf(account), entry));
        if (result == LogicCode.SUCCESS && entry.HasWatchedAd == true) Server.Treasury.CountAd(account);
        return result;
    }

    /// <summary>For developers: starts a battle without conditions or costs. Its result counts.</summary>
    internal void ForceStart(Account account, TypeMode type, BattlePlace place)
    {
        if (BattleModes.Find(type) is not { } mode) throw new InvalidDataException($"nobody is let into {type}");
        account.Get<Battle>().Begin(mode, place, Server.ContextOf(account));
    }

    /// <summary>Continues with the next stage without an entry fee, which is only possible right after a victory.</summary>
    private LogicCode Continue(Request request, BattleMode mode)
    {
        var (account, battle, place) = (request.Account, request.Account.Get<Battle>(), mode.ReadEntry(request.Body).Place);
        if (!battle.CanContinue || battle.WonMode != mode.Type) return LogicCode.BATTLE_NOT_FOUND;
        if (battle.Season != mode.SeasonOf(Server.ContextOf(account)) || place != battle.WonPlace with { Id = battle.WonPlace.Id + 1 })
            return LogicCode.INVALID_INPUT_DATA;
        battle.Begin(mode, place, Server.ContextOf(account));
        return LogicCode.SUCCESS;
    }

    private LogicCode SaveProgress(Request request, BattleMode mode)
    {
        var (account, result) = (request.Account, ReadResult(request, mode));
        if (Validate(account, mode, result) is var code and not LogicCode.SUCCESS) return code;
        mode.SaveProgress(Server.ContextOf(account), result);
        return LogicCode.SUCCESS;
    }

    private static BattleResultMessage ReadResult(Request request, BattleMode mode) => mode.ReadResult(request.Body, request.Account.Get<Battle>().Place);

    /// <summary>Handles the result of a battle. It can be a defeat, if the mode has no separate request for defeats.</summary>
    private LogicCode AcceptResult(Request request, BattleMode mode)
    {
        var result = ReadResult(request, mode);
        if (mode.IsVictory(result)) return Win(request, mode, result);
        if (mode.LoseRequest is not null) return LogicCode.INVALID_INPUT_DATA;
        var code = Lose(request, mode, result);
        if (code == LogicCode.SUCCESS) mode.WriteWinResponse(request.Answer, Server.ContextOf(request.Account), new FullReward());
        return code;
    }

    private LogicCode Win(Request request, BattleMode mode, BattleResultMessage result)
    {
        var (account, battle) = (request.Account, request.Account.Get<Battle>());
        var place = battle.Place;
        if (CloseBattle(account, mode, result, isWon: true) is var code and not LogicCode.SUCCESS) return code;
        var player = Server.ContextOf(account);
        var (rewards, questEvents) = (mode.GetRewards(player, place, result.RewardVariant).ToList(), mode.GetQuestEvents(player, result, isWon: true).ToList());
        if (mode == Land.Campaign) rewards.AddRange(Server.Feature<EventGameFeature>().DrawEventBoxes(account, place.Id));
        if (mode.DrawBonusReward(player, place, Server.Random) is { } bonusReward) rewards.Add(bonusReward);
        mode.RecordVictory(player, place, result);
        Server.Feature<RankingFeature>().SeasonBoards.UpdateScores(account, mode.Type, (int)battle.Season);
        CountActions(account, questEvents);
        var earnedRewards = VictoryRewards.AssignHeroExp(rewards, result.HeroIds);
        if (mode == Land.Campaign) NewHeroBonus.Apply(earnedRewards, player);
        // Rewards of a kind are combined before the bonus is added, as in the amounts that the stage shows.
        var reward = Server.Rewards.Grant(account, VictoryRewards.AddVipBonus(Resource.Combine(earnedRewards), account.Info, Server.RuleBook));
        (battle.WonMode, battle.WonPlace, battle.RepeatableRewards, battle.CanContinue) = (mode.Type, place, reward.Resources, true);
        mode.WriteWinResponse(request.Answer, player, reward);
        Server.EndSeasons(account);
        return LogicCode.SUCCESS;
    }

    private LogicCode Lose(Request request, BattleMode mode, BattleResultMessage result)
    {
        var account = request.Account;
        if (CloseBattle(account, mode, result, isWon: false) is var code and not LogicCode.SUCCESS) return code;
        CountActions(account, mode.GetQuestEvents(Server.ContextOf(account), result, isWon: false));
        if (mode == Land.Campaign) Server.Feature<OfferFeature>().OfferWeapon(account, result);
        mode.RecordDefeat(Server.ContextOf(account));
        Server.EndSeasons(account);
        return LogicCode.SUCCESS;
    }

    private LogicCode Revive(Request request, BattleMode mode)
    {
        var (account, battle, rules) = (request.Account, request.Account.Get<Battle>(), mode.GetReviveConfig(Server.ContextOf(request.Account))!);
        if (battle.Mode != mode.Type || battle.Place.Id != request.Body.GetInt() || battle.ReviveCount >= rules.MaxRevivals)
            return LogicCode.INVALID_INPUT_DATA;
        if (request.Body.GetBool()) Server.Treasury.CountAd(account);
        else if (!Server.Treasury.TryPay(account, rules.Cost)) return LogicCode.NOT_ENOUGH_RESOURCES;
        battle.ReviveCount++;
        return LogicCode.SUCCESS;
    }

    /// <summary>Grants a part of the latest victory's rewards again, for watching an ad. Each part can be repeated once.</summary>
    private LogicCode RepeatReward(Request request, AdBonus adBonus)
    {
        var (account, battle, place) = (request.Account, request.Account.Get<Battle>(), adBonus.ReadPlace(request.Body));
        var earnedRewards = battle.RepeatableRewards.FindAll(adBonus.SelectsReward);
        if (battle.WonPlace != place || earnedRewards.Count == 0 || BattleModes.Find(battle.WonMode)?.AdBonuses.Contains(adBonus) != true)
            return LogicCode.INVALID_INPUT_DATA;
        var additional = adBonus.GetMultiplier(Server.ContextOf(account), place) - 1;
        if (additional < 1) return LogicCode.INVALID_INPUT_DATA;
        battle.RepeatableRewards.RemoveAll(adBonus.SelectsReward);
        adBonus.CountAd(account);
        Server.Treasury.CountAd(account);
        request.Answer.PutJson(Server.Rewards.Grant(account, earnedRewards.Select(reward => new Resource(reward.Type, reward.Id, reward.Value * additional))));
        return LogicCode.SUCCESS;
    }

    /// <summary>Ends the current battle, and counts its kills and combos.</summary>
    private LogicCode CloseBattle(Account account, BattleMode mode, BattleResultMessage result, bool isWon)
    {
        if (Validate(account, mode, result) is var code and not LogicCode.SUCCESS) return code;
        account.Get<Battle>().Place = default;
        BattleActions.Report(Server, account, result, mode.GetKills(Server.ContextOf(account), result, isWon));
        return LogicCode.SUCCESS;
    }

    /// <summary>Checks that a result belongs to the current battle, and that it is plausible.</summary>
    private LogicCode Validate(Account account, BattleMode mode, BattleResultMessage result)
    {
        var (battle, player) = (account.Get<Battle>(), Server.ContextOf(account));
        if (battle.Place.Id == 0 || battle.Mode != mode.Type || battle.Place.Id != result.StageId) return LogicCode.BATTLE_NOT_FOUND;
        return battle.Season == mode.SeasonOf(player)
            && account.Heroes.IsValidTeam(result.HeroIds)
            // If the clock was set back meanwhile, the duration is unknown.
            && mode.IsPlausible(player, result, Server.Now < battle.StartTime ? int.MaxValue : Server.Now - battle.StartTime)
                ? LogicCode.SUCCESS : LogicCode.INVALID_INPUT_DATA;
    }

    private void CountActions(Account account, IEnumerable<QuestEvent> questEvents)
    {
        foreach (var (action, amount, target) in questEvents) Server.CountAction(account, action, amount, target);
    }

    /// <summary>The player's latest battle, in any mode.</summary>
    [StoredAs("Battle")]
    private sealed class Battle
    {
        [JsonProperty("0")]
        public long Id { get; set; }

        [JsonProperty("1")]
        public TypeMode Mode { get; set; }

        /// <summary>Place of the battle. Its id is 0 once the battle is over.</summary>
        [JsonProperty("2")]
        public BattlePlace Place { get; set; }

        [JsonProperty("3")]
        public long Season { get; set; }

        /// <summary>Revivals used in this battle.</summary>
        [JsonProperty("4")]
        public int ReviveCount { get; set; }

        /// <summary>Mode of the latest victory, whose rewards can be multiplied by watching an ad.</summary>
        [JsonProperty("5")]
        public TypeMode WonMode { get; set; }

        [JsonProperty("6")]
        public BattlePlace WonPlace { get; set; }

        [JsonProperty("7")]
        public List<Resource> RepeatableRewards { get; set; } = [];

        [JsonProperty("8")]
        public long StartTime { get; set; }

        /// <summary>
        /// Whether the player can continue with the next stage without an entry fee: only right after a victory, before
        /// any other battle.
        /// </summary>
        [JsonProperty("9")]
        public bool CanContinue { get; set; }

        /// <summary>Whether the game was restarted since the battle began.</summary>
        [JsonProperty("10")]
        public bool IsInterrupted { get; set; }

        public void Begin(BattleMode mode, BattlePlace place, PlayerContext player)
        {
            (Id, ReviveCount, CanContinue, IsInterrupted) = (Id + 1, 0, false, false);
            (Mode, Place, Season, StartTime) = (mode.Type, place, mode.SeasonOf(player), player.Rules.Now);
        }
    }
}
