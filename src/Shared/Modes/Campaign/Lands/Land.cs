using System.Text.RegularExpressions;

namespace Eightfold;

/// <summary>A land with maps of stages, whose stars are collected: the campaign, that of a hero, or one that an event opens.</summary>
/// <param name="name">As developers call it.</param>
public partial class Land(string name, TypeMode type) : BattleMode(type)
{
    /// <summary>What counts as a star in the mask of a stage.</summary>
    private const int AllStars = (1 << UtilityGame.MAX_STAR_OF_STAGE) - 1;

    private const int StagesToDuel = 5;

    /// <summary>The costumes of the heroes, in their order.</summary>
    private const int FirstCostume = 100;

    /// <summary>One of each button.</summary>
    private static readonly int[] Skills = [1, 4, 7], LastSkills = [1, 4, 7, 10];

    public static readonly Land Campaign = new CampaignLand
    {
        Start = OpCode.CAMPAIGN_STAGE_START, Win = OpCode.CAMPAIGN_STAGE_COMPLETE, Lose = OpCode.CAMPAIGN_STAGE_LOSE, Revive = OpCode.CAMPAIGN_REVIVE,
        ClaimStars = OpCode.CAMPAIGN_CLAIM_STAR_REWARD, Encores = [StageAdverts.Gold, StageAdverts.Experience],
        Maps = Loaders.CampaignConfig, Stages = Loaders.StageReward, Waves = Loaders.StageSpawn, Stars = Loaders.GameStarReward,
        Scene = NameScene.gameplayPVEMode, Return = (TypeEventScene.OpenStage, TypeEventScene.OpenMap),
    };

    public static readonly Land[] OfHeroes =
    [
        OfHero("Videvu", 2, TypeMode.HeroBoostVidevuLand, OpCode.VIDEVU_BOOST_BUNDLE_PURCHASE, PlayerDataType.VIDEVU_BOOST),
        OfHero("Ruziro", 3, TypeMode.HeroBoostRuziroLand, OpCode.RUZIRO_BOOST_BUNDLE_PURCHASE, PlayerDataType.RUZIRO_BOOST),
        OfHero("Raredu", 5, TypeMode.HeroBoostRareduLand, OpCode.RAREDU_BOOST_BUNDLE_PURCHASE, PlayerDataType.RAREDU_BOOST),
        OfHero("Zezozir", 4, TypeMode.HeroBoostZezozirLand, OpCode.ZEZOZIR_BOOST_BUNDLE_PURCHASE, PlayerDataType.ZEZOZIR_BOOST),
        OfHero("Rudevav", 6, TypeMode.HeroBoostRudevavLand, OpCode.RUDEVAV_BOOST_BUNDLE_PURCHASE, PlayerDataType.RUDEVAV_BOOST),
        OfHero("DeraZududed", 7, TypeMode.HeroBoostDeraZududedLand, OpCode.DERA_ZUDUDED_BOOST_BUNDLE_PURCHASE, PlayerDataType.DERA_ZUDUDED_BOOST),
    ];

    public static readonly Land[] OfEvents =
    [
        new("Frozen", TypeMode.EventFrozenLand)
        {
            Start = OpCode.EVENT_FROZEN_LAND_PLAY, Win = OpCode.EVENT_FROZEN_LAND_STAGE_COMPLETE, Lose = OpCode.EVENT_FROZEN_LAND_STAGE_LOSE,
            Revive = OpCode.EVENT_FROZEN_LAND_REVIVE,
            ClaimStars = OpCode.EVENT_FROZEN_LAND_STAR_REWARD_CLAIM, Encores = [StageAdverts.Gold], Event = LiveEvents.FrozenLand,
            Maps = Loaders.FrozenLandConfig, Stages = Loaders.FrozenLandStageReward, Waves = Loaders.FrozenLandStageSpawn, Stars = Loaders.FrozenLandStarReward,
            Scene = NameScene.gameplayEventFrozenLand, Return = (TypeEventScene.OpenStageFrozenLand, TypeEventScene.OpenMapFrozenLand),
        },
        // Raredu's school: she is met there as in her own land.
        new("School", TypeMode.EventRareduLand)
        {
            Start = OpCode.EVENT_RAREDU_LAND_PLAY, Win = OpCode.EVENT_RAREDU_LAND_STAGE_COMPLETE, Lose = OpCode.EVENT_RAREDU_LAND_STAGE_LOSE,
            Revive = OpCode.EVENT_RAREDU_LAND_REVIVE,
            ClaimStars = OpCode.EVENT_RAREDU_LAND_STAR_REWARD_CLAIM, Encores = [StageAdverts.Gold], Event = LiveEvents.RareduLand,
            Maps = Loaders.RareduLandConfig, Stages = Loaders.RareduLandStageReward, Waves = Loaders.RareduLandStageSpawn, Stars = Loaders.RareduLandStarReward,
            Scene = NameScene.gameplayEventRareduLand, Return = (TypeEventScene.OpenStageRareduLand, TypeEventScene.OpenMapRareduLand),
            HeroId = 5, Bonus = Loaders.RareduLandBonusReward, ClaimBonus = OpCode.EVENT_RAREDU_LAND_BONUS_REWARD_CLAIM, Packs = LiveEvents.RareduBundle.Shop,
        },
    ];

    public static readonly Land[] All = [.. OfHeroes, .. OfEvents];

    public string Name => name;

    /// <summary>The world where a hero is at home; those who were there from the beginning come from the wood.</summary>
    public static string HomeOf(int hero) => Array.Find(OfHeroes, land => land.HeroId == hero)?.Name.ToLowerInvariant() ?? "forest";

    public required Loader<CampaignConfig> Maps { get; init; }

    public required Loader<StageReward> Stages { private get; init; }

    /// <summary>Who waits in each stage.</summary>
    public required Loader<StageSpawn> Waves { private get; init; }

    /// <summary>What its stars earn: by group of servers in a hero's land, by the run of the event in the others.</summary>
    public required Loader<GameStarReward> Stars { private get; init; }

    /// <summary>Asks for one of these rewards.</summary>
    public required OpCode ClaimStars { get; init; }

    /// <summary>What is earned besides by who wins a stage with the land's hero; null where that earns nothing.</summary>
    public Loader<RewardTrack>? Bonus { private get; init; }

    /// <summary>Asks for all of that which waits.</summary>
    public OpCode? ClaimBonus { get; init; }

    /// <summary>What is sold there.</summary>
    public PurchaseFamily? Packs { get; init; }

    /// <summary>Where it is fought.</summary>
    public required NameScene Scene { get; init; }

    /// <summary>What the hub opens after a victory, and after a defeat.</summary>
    public required (TypeEventScene Won, TypeEventScene Lost) Return { get; init; }

    /// <summary>Whose land it is; -1 for the others.</summary>
    public int HeroId { get; private init; } = -1;

    /// <summary>What the account keeps of a hero's land.</summary>
    public PlayerDataType Part { get; private init; }

    public LiveEvent<PlayerLand>? Event { get; private init; }

    public static Land Named(string name) => name == Campaign.Name ? Campaign : Array.Find(All, land => land.Name == name)!;

    /// <summary>On the fifth stage of each map, and on the last one, its hero himself waits.</summary>
    public bool HasDuel(int stage) => HeroId >= 0 && stage % StagesToDuel == 0;

    /// <summary>Its hero as he waits there: of the first level, with one skill for each button, and in the end in his own costume.</summary>
    public PlayerHero Rival(int stage)
    {
        var isLast = stage % UtilityGame.MAX_STAGE_IN_MAP == 0;
        var hero = new PlayerHero(HeroId) { Skin = isLast ? FirstCostume + HeroId : -1 };
        foreach (var skill in isLast ? LastSkills : Skills) hero.UpgradeSkill(skill);
        return hero;
    }

    /// <summary>Null for a stage that isn't there.</summary>
    public StageReward? StageOf(int stage, Buyer player) => Find(Stages, player, stage);

    /// <summary>Who waits there; null where nobody does.</summary>
    public StageSpawn? WavesFor(Buyer player, int stage) => Find(Waves, player, stage);

    public GameStarReward RewardsFor(Buyer player) => player.Rules.Get(Stars, TablesFor(player));

    /// <summary>In the order of the stages; nothing where their hero earns nothing besides.</summary>
    public IReadOnlyList<RewardStep> BonusFor(Buyer player) => Bonus is null ? [] : player.Rules.Get(Bonus, TablesFor(player)).Steps;

    /// <summary>What of it waits: it is for those who have the hero.</summary>
    public IEnumerable<RewardStep> BonusReadyFor(Buyer player) =>
        IsOpenNow(player) && player.Account.Heroes.IsUnlock(HeroId) && RecordOf(player.Account) is PlayerLand record
            ? BonusFor(player).Where(step => record.BonusOf(step.Id) == StepState.Ready) : [];

    public virtual IStarRecord RecordOf(IAccount account) =>
        (PlayerLand)(Event is null ? account.Get(Part, static () => new PlayerLand()) : account.Get(Event.Type, Event.Begin));

    public LandProgress ProgressOf(Buyer player) =>
        new(ConfigFor(player), RecordOf(player.Account)) { IsNextWorldOpen = player.Game?.IsOpen(FeatureType.WORLD_2) == true };

    /// <summary>What a stage takes to be let in.</summary>
    public virtual Money EntryTo(StageReward stage, IAccount account) => new(MoneyType.Stamina, stage.StaminaCost);

    /// <summary>Those of events close with them.</summary>
    public bool IsOpenNow(Buyer player) => Event is null || player.Events.Running(Event.Type, player.Rules.Now) is not null;

    public bool IsOpen(Buyer player, int stage)
    {
        var (_, difficulty, map, number) = CampaignHelper.ExpandFullStageId(stage);
        return IsOpenNow(player)
            && ProgressOf(player) is var progress
            && progress.IsDifficultyUnlocked(map, difficulty)
            && progress.IsUnlocked(map, number, difficulty);
    }

    public override BattleWish ReadWish(ByteBuf body) => new(new(body.GetInt()), IsWatchAds: false);

    public override CompleteCampaignMessage ReadResult(ByteBuf body, BattlePlace place)
    {
        var result = body.GetJson<CompleteCampaignMessage>();
        result.StarBitMask &= AllStars;
        return result;
    }

    public override bool IsVictory(CompleteCampaignMessage result) => result.StarBitMask > 0;

    public override Deal Enter(Buyer player, BattleWish wish)
    {
        if (!IsOpenNow(player)) return LogicCode.EVENT_OVER;
        if (StageOf(wish.Place.Id, player) is not { } stage) return LogicCode.CAMPAIGN_STAGE_NOT_FOUND;
        return IsOpen(player, wish.Place.Id) ? new Deal([EntryTo(stage, player.Account)], () => { }) : LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK;
    }

    public override IEnumerable<Resource> Spoils(Buyer player, BattlePlace place, int variant) =>
        PayOf(place.Id, variant, player).Spoils(isFirst: !RecordOf(player.Account).CampaignProcess.IsPassed(place.Id), player.Account.Heroes);

    public override void Conquer(Buyer player, BattlePlace place, CompleteCampaignMessage result)
    {
        var record = RecordOf(player.Account);
        record.AddCompleteCampaign(place.Id, result.StarBitMask);
        // Whoever wins with the hero of the land gets something besides.
        if (result.ListHero.Contains(HeroId) && record is PlayerLand { BonusRewardClaimable: var earned } && !earned.Contains(place.Id)) earned.Add(place.Id);
    }

    public override IEnumerable<Deed> Deeds(Buyer player, CompleteCampaignMessage result, bool isWon) => [];

    public override ReviveConfig? Revival(Buyer player) => ConfigFor(player).ReviveConfig;

    /// <summary>Each run of an event begins anew.</summary>
    public override long SeasonOf(Buyer player) => RunFor(player)?.Season ?? 0;

    public CampaignConfig ConfigFor(Buyer player) => Find(Maps, player)!;

    protected virtual StageCampaignReward PayOf(int stage, int variant, Buyer player) => StageOf(stage, player)!.Pay;

    private EventTime? RunFor(Buyer player) => Event is null ? null : player.Events.GetEventTime(Event.Type);

    /// <summary>Which of its tables count for him.</summary>
    private int TablesFor(Buyer player) => Event is null ? player.Info.Server : RunFor(player)?.DataId ?? 0;

    /// <summary>Those of an event differ by its run, those of a hero's land are the same for all.</summary>
    private T? Find<T>(Loader<T> table, Buyer player, int stage = 0) where T : class, IAsset<T> =>
        Event is null ? player.Rules.Try(table, stage) : player.Rules.Try(table, TablesFor(player), stage);

    /// <param name="start">The first of its requests; the others follow.</param>
    private static Land OfHero(string name, int hero, TypeMode type, OpCode start, PlayerDataType part)
    {
        var folder = WithinName().Replace(name, "_").ToLowerInvariant();
        return new(name, type)
        {
            Start = start + 1, Win = start + 2, Lose = start + 3, Revive = start + 4, ClaimStars = start + 5,
            ClaimBonus = start + 6, Encores = [StageAdverts.Gold], HeroId = hero, Part = part,
            Maps = Loaders.HeroBoostLandConfig.In(folder), Stages = Loaders.HeroBoostStageReward.In(folder), Waves = Loaders.HeroBoostStageSpawn.In(folder),
            Stars = Loaders.HeroBoostGameStarReward.In(folder), Bonus = Loaders.HeroBoostBonusReward.In(folder),
            Packs = new PurchaseFamily(Loaders.HeroBoostBundle.In(folder), start)
            {
                Limits = [new(buyer => ((PlayerLand)buyer.Account.Get(part, static () => new PlayerLand())).NumberBought, pack => pack.Limit)],
                Holds = LiveEvents.InsteadOfHeroes,
            },
            Scene = Enum.Parse<NameScene>($"gameplayHeroBoost{name}Land"),
            Return = (Enum.Parse<TypeEventScene>($"OpenHeroBoostStage{name}Land"), Enum.Parse<TypeEventScene>($"OpenHeroBoostMap{name}Land")),
        };
    }

    [GeneratedRegex("(?<=.)(?=[A-Z])")]
    private static partial Regex WithinName();
}
