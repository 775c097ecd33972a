using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>
/// Lets players into battles, ends each of them once, and pays for the victories. What a kind of
/// battle has of its own stands in its row of <see cref="BattleModes"/>.
/// </summary>
public sealed class BattleFeature : Feature
{
    public BattleFeature()
    {
        foreach (var mode in BattleModes.All)
        {
            On(mode.Start, request => Begin(request, mode));
            On(mode.Win, request => End(request, mode));
            if (mode.Lose is { } lose) On(lose, request => Lose(request, mode, ReadResult(request, mode)));
            if (mode.Revive is { } revive) On(revive, request => Revive(request, mode));
            if (mode.GoOn is { } goOn) On(goOn, request => GoOn(request, mode));
            if (mode.Save is { } save) On(save, request => Save(request, mode));
        }
        foreach (var encore in BattleModes.All.SelectMany(mode => mode.Encores).Distinct()) On(encore.OpCode, request => PayAgain(request, encore));
    }

    /// <summary>
    /// Who has started the game anew fights nowhere, unless what was kept of his battle is still to be paid. Perhaps it had ended before the
    /// server could hear of it: he may still tell.
    /// </summary>
    protected internal override void Start(Account account)
    {
        var battle = account.Get<Battle>();
        battle.LeadsOn = false;
        if (ModeOf(account) is not { } mode || BattleModes.Of(mode)?.IsKept(Server.BuyerOf(account)) == true) return;
        battle.IsLeft = true;
        Server.EndSeasons(account);
    }

    /// <summary>Where he fights; null in peace.</summary>
    internal TypeMode? ModeOf(Account account) => account.Get<Battle>() is { Place.Id: not 0, IsLeft: false, Mode: var mode } ? mode : null;

    private LogicCode Begin(Request request, BattleMode mode)
    {
        var (account, wish, battle) = (request.Account, mode.ReadWish(request.Body), request.Account.Get<Battle>());
        // Whoever wants to go elsewhere keeps no season waiting.
        Server.EndSeasons(account);
        var refusal = mode.Gate is { } gate && !Server.Rules(Loaders.FeatureRequiredConfigAsset).IsReached(gate, account) ? LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK
            : Server.Treasury.Settle(account, mode.Enter(Server.BuyerOf(account), wish));
        if (refusal == LogicCode.SUCCESS)
        {
            // Then the advert has paid.
            if (wish.IsWatchAds == true) Server.Treasury.CountAdvert(account);
            if (ModeOf(account) is { } before) BattleModes.Of(before)?.Fail(Server.BuyerOf(account));
            battle.Begin(mode, wish.Place, Server.BuyerOf(account));
        }
        mode.TellStart(request.Answer, Server.BuyerOf(account), battle.Id);
        if (wish.IsWatchAds is { } isWatchAds) request.Answer.PutBool(isWatchAds);
        return refusal;
    }

    /// <summary>For developers: nothing is asked for it, and what comes of it counts.</summary>
    internal void LetIn(Account account, TypeMode type, BattlePlace place)
    {
        if (BattleModes.Of(type) is not { } mode) throw new InvalidDataException($"nobody is let into {type}");
        account.Get<Battle>().Begin(mode, place, Server.BuyerOf(account));
    }

    /// <summary>Only from the place that he has just won to the next one.</summary>
    private LogicCode GoOn(Request request, BattleMode mode)
    {
        var (account, battle, place) = (request.Account, request.Account.Get<Battle>(), mode.ReadWish(request.Body).Place);
        if (!battle.LeadsOn || battle.WonMode != mode.Type) return LogicCode.BATTLE_NOT_FOUND;
        if (battle.Season != mode.SeasonOf(Server.BuyerOf(account)) || place != battle.WonPlace with { Id = battle.WonPlace.Id + 1 })
            return LogicCode.INVALID_INPUT_DATA;
        battle.Begin(mode, place, Server.BuyerOf(account));
        return LogicCode.SUCCESS;
    }

    private LogicCode Save(Request request, BattleMode mode)
    {
        var (account, result) = (request.Account, ReadResult(request, mode));
        if (Check(account, mode, result) is var doubt and not LogicCode.SUCCESS) return doubt;
        mode.Keep(Server.BuyerOf(account), result);
        return LogicCode.SUCCESS;
    }

    private static CompleteCampaignMessage ReadResult(Request request, BattleMode mode) => mode.ReadResult(request.Body, request.Account.Get<Battle>().Place);

    private LogicCode End(Request request, BattleMode mode)
    {
        var result = ReadResult(request, mode);
        if (mode.IsVictory(result)) return Win(request, mode, result);
        if (mode.Lose is not null) return LogicCode.INVALID_INPUT_DATA;
        var code = Lose(request, mode, result);
        if (code == LogicCode.SUCCESS) mode.TellVictory(request.Answer, Server.BuyerOf(request.Account), new FullReward());
        return code;
    }

    private LogicCode Win(Request request, BattleMode mode, CompleteCampaignMessage result)
    {
        var (account, battle) = (request.Account, request.Account.Get<Battle>());
        var place = battle.Place;
        if (Close(account, mode, result) is var doubt and not LogicCode.SUCCESS) return doubt;
        var player = Server.BuyerOf(account);
        var (promised, deeds) = (mode.Spoils(player, place, result.DataId).ToList(), mode.Deeds(player, result, isWon: true).ToList());
        if (mode == Land.Campaign) promised.AddRange(Server.Feature<EventGameFeature>().Find(account, place.Id));
        if (mode.Find(player, place, Server.Random) is { } found) promised.Add(found);
        mode.Conquer(player, place, result);
        Server.Feature<RankingFeature>().Seasons.Enter(account, mode.Type, (int)battle.Season);
        Count(account, deeds);
        var earned = Spoils.CombineExpHero(promised, result.ListHero);
        if (mode == Land.Campaign) HeroTraining.Teach(earned, player);
        // All of a kind is raised in one piece, as the stage has promised it.
        var reward = Server.Rewards.Grant(account, Spoils.Raise(Resource.Combine(earned), account.Info, Server.Book));
        (battle.WonMode, battle.WonPlace, battle.Won, battle.LeadsOn) = (mode.Type, place, reward.Rewards, true);
        mode.TellVictory(request.Answer, player, reward);
        Server.EndSeasons(account);
        return LogicCode.SUCCESS;
    }

    private LogicCode Lose(Request request, BattleMode mode, CompleteCampaignMessage result)
    {
        var account = request.Account;
        if (Close(account, mode, result) is var doubt and not LogicCode.SUCCESS) return doubt;
        Count(account, mode.Deeds(Server.BuyerOf(account), result, isWon: false));
        if (mode == Land.Campaign) Server.Feature<OfferFeature>().OfferWeapon(account, result);
        mode.Fail(Server.BuyerOf(account));
        Server.EndSeasons(account);
        return LogicCode.SUCCESS;
    }

    private LogicCode Revive(Request request, BattleMode mode)
    {
        var (account, battle, rules) = (request.Account, request.Account.Get<Battle>(), mode.Revival(Server.BuyerOf(request.Account))!);
        if (battle.Mode != mode.Type || battle.Place.Id != request.Body.GetInt() || battle.Revives >= rules.ReviveLimit) return LogicCode.INVALID_INPUT_DATA;
        if (request.Body.GetBool()) Server.Treasury.CountAdvert(account);
        else if (!Server.Treasury.TryPay(account, rules.CostRevive)) return LogicCode.NOT_ENOUGH_RESOURCES;
        battle.Revives++;
        return LogicCode.SUCCESS;
    }

    /// <summary>Only of the latest victory, and each part once.</summary>
    private LogicCode PayAgain(Request request, Encore encore)
    {
        var (account, battle, place) = (request.Account, request.Account.Get<Battle>(), encore.Read(request.Body));
        var earned = battle.Won.FindAll(encore.Part);
        if (battle.WonPlace != place || earned.Count == 0 || BattleModes.Of(battle.WonMode)?.Encores.Contains(encore) != true)
            return LogicCode.INVALID_INPUT_DATA;
        var more = encore.Times(Server.BuyerOf(account), place) - 1;
        if (more < 1) return LogicCode.INVALID_INPUT_DATA;
        battle.Won.RemoveAll(encore.Part);
        encore.Count(account);
        Server.Treasury.CountAdvert(account);
        request.Answer.PutJson(Server.Rewards.Grant(account, earned.Select(reward => new Resource(reward.Type, reward.Id, reward.Value * more))));
        return LogicCode.SUCCESS;
    }

    /// <summary>Closes the battle that was begun last, and counts what was done in it.</summary>
    private LogicCode Close(Account account, BattleMode mode, CompleteCampaignMessage result)
    {
        if (Check(account, mode, result) is var doubt and not LogicCode.SUCCESS) return doubt;
        account.Get<Battle>().Place = default;
        Deeds.Count(Server, account, result.EnemyKilled, result.HighestCombo, result.InGameStatisticsMessage);
        return LogicCode.SUCCESS;
    }

    /// <summary>Whether it is about the battle that was begun last, and can be true.</summary>
    private LogicCode Check(Account account, BattleMode mode, CompleteCampaignMessage result)
    {
        var (battle, player) = (account.Get<Battle>(), Server.BuyerOf(account));
        if (battle.Place.Id == 0 || battle.Mode != mode.Type || battle.Place.Id != result.StageId) return LogicCode.BATTLE_NOT_FOUND;
        return battle.Season == mode.SeasonOf(player)
            && account.Heroes.IsTeam(result.ListHero)
            // Nobody knows how long it was when the clock has been put back meanwhile.
            && mode.IsPossible(player, result, Server.Now < battle.Began ? int.MaxValue : Server.Now - battle.Began)
                ? LogicCode.SUCCESS : LogicCode.INVALID_INPUT_DATA;
    }

    private void Count(Account account, IEnumerable<Deed> deeds)
    {
        foreach (var (done, amount, target) in deeds) Server.Count(account, done, amount, target);
    }

    /// <summary>The battle that the player was let into last, wherever that was.</summary>
    [StoredAs("Battle")]
    private sealed class Battle
    {
        [JsonProperty("0")]
        public long Id { get; set; }

        [JsonProperty("1")]
        public TypeMode Mode { get; set; }

        /// <summary>Nowhere once it is over.</summary>
        [JsonProperty("2")]
        public BattlePlace Place { get; set; }

        [JsonProperty("3")]
        public long Season { get; set; }

        /// <summary>Paid for in this battle.</summary>
        [JsonProperty("4")]
        public int Revives { get; set; }

        /// <summary>Where the latest victory was, and what of its spoils can be paid again.</summary>
        [JsonProperty("5")]
        public TypeMode WonMode { get; set; }

        [JsonProperty("6")]
        public BattlePlace WonPlace { get; set; }

        [JsonProperty("7")]
        public List<Resource> Won { get; set; } = [];

        [JsonProperty("8")]
        public long Began { get; set; }

        /// <summary>Nothing was begun since that victory: whoever falls later pays for the way back.</summary>
        [JsonProperty("9")]
        public bool LeadsOn { get; set; }

        /// <summary>The game was begun anew since.</summary>
        [JsonProperty("10")]
        public bool IsLeft { get; set; }

        public void Begin(BattleMode mode, BattlePlace place, Buyer player)
        {
            (Id, Revives, LeadsOn, IsLeft) = (Id + 1, 0, false, false);
            (Mode, Place, Season, Began) = (mode.Type, place, mode.SeasonOf(player), player.Rules.Now);
        }
    }
}
