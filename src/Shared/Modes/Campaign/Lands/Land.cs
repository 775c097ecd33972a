using System.Text.RegularExpressions;

namespace Eightfold;

/// <summary>Battle mode with maps, stages and stars: the campaign, the land of a hero, or that of an event.</summary>
/// <param name="name">Name for lookups and scene names, such as "Frozen". It isn't shown to the player.</param>
public partial class Land(string name, TypeMode type) : BattleMode(type)
{
    /// <summary>Valid bits in the star mask of a stage.</summary>
    public const int AllStarsMask = (1 << UtilityGame.MAX_STARS_PER_STAGE) - 1;

    private const int RivalStageInterval = 5;

    /// <summary>Difference between a hero's id and the id of the hero's special costume.</summary>
    private const int CostumeIdOffset = 100;

    /// <summary>Skill ids of a rival: one for each skill button. On the last stage of a map, the rival has an additional skill.</summary>
    private static readonly int[] RivalSkillIds = [1, 4, 7], FinalRivalSkillIds = [1, 4, 7, 10];

    public static readonly Land Campaign = new CampaignLand
    {
        StartRequest = OpCode.CAMPAIGN_STAGE_START, WinRequest = OpCode.CAMPAIGN_STAGE_COMPLETE, LoseRequest = OpCode.CAMPAIGN_STAGE_LOSE,
        ReviveRequest = OpCode.CAMPAIGN_REVIVE,
        StarRewardRequest = OpCode.CAMPAIGN_CLAIM_STAR_REWARD, AdBonuses = [StageAdBonuses.Gold, StageAdBonuses.Experience],
        Maps = AssetPaths.CampaignConfig, Stages = AssetPaths.StageDefinition, Waves = AssetPaths.StageSpawn, StarRewardTable = AssetPaths.MapStarRewards,
        Scene = SceneName.gameplayPVEMode, ReturnScreens = (HubRequest.OpenStage, HubRequest.OpenMap),
    };

    public static readonly Land[] HeroLands =
    [
        CreateHeroLand("Videvu", 2, TypeMode.HeroBoostVidevuLand, OpCode.VIDEVU_BOOST_BUNDLE_PURCHASE, PlayerDataType.VIDEVU_BOOST),
        CreateHeroLand("Ruziro", 3, TypeMode.HeroBoostRuziroLand, OpCode.RUZIRO_BOOST_BUNDLE_PURCHASE, PlayerDataType.RUZIRO_BOOST),
        CreateHeroLand("Raredu", 5, TypeMode.HeroBoostRareduLand, OpCode.RAREDU_BOOST_BUNDLE_PURCHASE, PlayerDataType.RAREDU_BOOST),
        CreateHeroLand("Zezozir", 4, TypeMode.HeroBoostZezozirLand, OpCode.ZEZOZIR_BOOST_BUNDLE_PURCHASE, PlayerDataType.ZEZOZIR_BOOST),
        CreateHeroLand("Rudevav", 6, TypeMode.HeroBoostRudevavLand, OpCode.RUDEVAV_BOOST_BUNDLE_PURCHASE, PlayerDataType.RUDEVAV_BOOST),
        CreateHeroLand("DeraZududed", 7, TypeMode.HeroBoostDeraZududedLand, OpCode.DERA_ZUDUDED_BOOST_BUNDLE_PURCHASE, PlayerDataType.DERA_ZUDUDED_BOOST),
    ];

    public static readonly Land[] EventLands =
    [
        new("Frozen", TypeMode.EventFrozenLand)
        {
            StartRequest = OpCode.EVENT_FROZEN_LAND_PLAY, WinRequest = OpCode.EVENT_FROZEN_LAND_STAGE_COMPLETE,
            LoseRequest = OpCode.EVENT_FROZEN_LAND_STAGE_LOSE,
            ReviveRequest = OpCode.EVENT_FROZEN_LAND_REVIVE,
            StarRewardRequest = OpCode.EVENT_FROZEN_LAND_STAR_REWARD_CLAIM, AdBonuses = [StageAdBonuses.Gold], Event = LiveEvents.FrozenLand,
            Maps = AssetPaths.FrozenLandMaps, Stages = AssetPaths.FrozenLandStages, Waves = AssetPaths.FrozenLandStageSpawn,
            StarRewardTable = AssetPaths.FrozenLandStarRewards, TeamMode = TypeMode.PVEMode,
            Scene = SceneName.gameplayEventFrozenLand, ReturnScreens = (HubRequest.OpenStageFrozenLand, HubRequest.OpenMapFrozenLand),
        },
        // Raredu's school: she appears as a rival there, as in her own land.
        new("School", TypeMode.EventRareduLand)
        {
            StartRequest = OpCode.EVENT_RAREDU_LAND_PLAY, WinRequest = OpCode.EVENT_RAREDU_LAND_STAGE_COMPLETE,
            LoseRequest = OpCode.EVENT_RAREDU_LAND_STAGE_LOSE,
            ReviveRequest = OpCode.EVENT_RAREDU_LAND_REVIVE,
            StarRewardRequest = OpCode.EVENT_RAREDU_LAND_STAR_REWARD_CLAIM, AdBonuses = [StageAdBonuses.Gold], Event = LiveEvents.RareduLand,
            Maps = AssetPaths.RareduLandMaps, Stages = AssetPaths.RareduLandStages, Waves = AssetPaths.RareduLandStageSpawn,
            StarRewardTable = AssetPaths.RareduLandStarRewards, TeamMode = TypeMode.HeroBoostRareduLand,
            Scene = SceneName.gameplayEventRareduLand, ReturnScreens = (HubRequest.OpenStageRareduLand, HubRequest.OpenMapRareduLand),
            HeroId = 5, HeroBonusTable = AssetPaths.RareduLandBonusRewards, HeroBonusRequest = OpCode.EVENT_RAREDU_LAND_BONUS_REWARD_CLAIM,
            Shop = LiveEvents.RareduBundle.Shop,
        },
    ];

    /// <summary>All lands except the campaign.</summary>
    public static readonly Land[] All = [.. HeroLands, .. EventLands];

    public string Name => name;

    /// <summary>Returns the name of a hero's home world. The initial heroes come from the forest.</summary>
    public static string HomeWorldOf(int hero) => Array.Find(HeroLands, land => land.HeroId == hero)?.Name.ToLowerInvariant() ?? "forest";

    public required AssetPath<CampaignConfig> Maps { get; init; }

    public required AssetPath<StageDefinition> Stages { private get; init; }

    /// <summary>Enemies of each stage.</summary>
    public required AssetPath<StageSpawn> Waves { private get; init; }

    /// <summary>Rewards for stars. Tables of hero lands depend on the player's server, tables of event lands on the run of the event.</summary>
    public required AssetPath<MapStarRewards> StarRewardTable { private get; init; }

    /// <summary>Request that claims a star reward.</summary>
    public required OpCode StarRewardRequest { get; init; }

    /// <summary>Additional rewards for winning stages with the land's hero; null for none.</summary>
    public AssetPath<RewardTrack>? HeroBonusTable { private get; init; }

    /// <summary>Request that claims all available rewards of <see cref="HeroBonusTable"/>.</summary>
    public OpCode? HeroBonusRequest { get; init; }

    /// <summary>Packs that are sold in the land.</summary>
    public PackFamily? Shop { get; init; }

    /// <summary>Mode whose team fights in the land. Most lands have a team of their own.</summary>
    public TypeMode TeamMode { get; private init; } = type;

    /// <summary>Battle scene.</summary>
    public required SceneName Scene { get; init; }

    /// <summary>Screens that the hub opens after a victory and after a defeat.</summary>
    public required (HubRequest Won, HubRequest Lost) ReturnScreens { get; init; }

    /// <summary>Ad placement of revivals, for analytics.</summary>
    public string ReviveAdPlacement { get; private init; } = "revive_campaign";

    /// <summary>Hero that the land belongs to; -1 for none.</summary>
    public int HeroId { get; private init; } = -1;

    /// <summary>Part of the account that stores the progress in a hero's land.</summary>
    public PlayerDataType ProgressDataType { get; private init; }

    public LiveEvent<PlayerLand>? Event { get; private init; }

    public static Land ByName(string name) => name == Campaign.Name ? Campaign : Array.Find(All, land => land.Name == name)!;

    /// <summary>Whether the land's hero is fought as a rival in this stage: on the fifth and the last stage of each map.</summary>
    public bool HasRival(int stage) => HeroId >= 0 && stage % RivalStageInterval == 0;

    /// <summary>
    /// Creates the rival of a stage: the land's hero at level 1, with one skill for each button. On the last stage of a
    /// map, the rival has an additional skill and a special costume.
    /// </summary>
    public PlayerHero CreateRival(int stage)
    {
        var isLast = stage % UtilityGame.STAGES_PER_MAP == 0;
        var hero = new PlayerHero(HeroId) { CostumeId = isLast ? CostumeIdOffset + HeroId : -1 };
        foreach (var skill in isLast ? FinalRivalSkillIds : RivalSkillIds) hero.UpgradeSkill(skill);
        return hero;
    }

    /// <summary>Returns the table of a stage, or null for an unknown stage.</summary>
    public StageDefinition? FindStage(int stage, PlayerContext player) => Find(Stages, player, stage);

    /// <summary>Returns the enemies of a stage, or null if there are none.</summary>
    public StageSpawn? WavesFor(PlayerContext player, int stage) => Find(Waves, player, stage);

    public MapStarRewards StarRewardsFor(PlayerContext player) => player.Rules.Get(StarRewardTable, DataIdFor(player));

    /// <summary>Returns the rewards for winning with the land's hero, in the order of the stages. Empty if the land has none.</summary>
    public IReadOnlyList<RewardStep> HeroBonusFor(PlayerContext player) =>
        HeroBonusTable is null ? [] : player.Rules.Get(HeroBonusTable, DataIdFor(player)).Steps;

    /// <summary>Returns the rewards for winning with the land's hero that can be claimed now. The player must own the hero.</summary>
    public IEnumerable<RewardStep> ClaimableHeroBonusFor(PlayerContext player) =>
        IsAvailableNow(player) && player.Account.Heroes.IsUnlocked(HeroId) && RecordOf(player.Account) is PlayerLand record
            ? HeroBonusFor(player).Where(step => record.HeroBonusStateOf(step.Id) == StepState.Ready) : [];

    public virtual IStageProgress RecordOf(IAccount account) =>
        (PlayerLand)(Event is null ? account.Get(ProgressDataType, static () => new PlayerLand()) : account.Get(Event.Type, Event.CreateRecord));

    public LandProgress ProgressOf(PlayerContext player) =>
        new(ConfigFor(player), RecordOf(player.Account)) { IsSecondWorldOpen = player.Client?.IsFeatureUnlocked(FeatureType.WORLD_2) == true };

    /// <summary>Returns the price of entering a stage.</summary>
    public virtual Money EntryCostOf(StageDefinition stage, IAccount account) => new(MoneyType.Stamina, stage.StaminaCost);

    /// <summary>Whether the land is available now. Event lands are only open during their event.</summary>
    public bool IsAvailableNow(PlayerContext player) => Event is null || player.Events.GetActiveRun(Event.Type, player.Rules.Now) is not null;

    public bool IsOpen(PlayerContext player, int stage)
    {
        var (_, difficulty, map, stageNumber) = CampaignHelper.ExpandFullStageId(stage);
        return IsAvailableNow(player)
            && ProgressOf(player) is var progress
            && progress.IsDifficultyUnlocked(map, difficulty)
            && progress.IsUnlocked(map, stageNumber, difficulty);
    }

    public override BattleEntry ReadEntry(ByteBuf body) => new(new(body.GetInt()), HasWatchedAd: false);

    public override BattleResultMessage ReadResult(ByteBuf body, BattlePlace place)
    {
        var result = body.GetJson<BattleResultMessage>();
        result.StarMask &= AllStarsMask;
        return result;
    }

    public override bool IsVictory(BattleResultMessage result) => result.StarMask > 0;

    public override AccountChange Enter(PlayerContext player, BattleEntry entry)
    {
        if (!IsAvailableNow(player)) return LogicCode.EVENT_OVER;
        if (FindStage(entry.Place.Id, player) is not { } stage) return LogicCode.CAMPAIGN_STAGE_NOT_FOUND;
        return IsOpen(player, entry.Place.Id) ? new AccountChange([EntryCostOf(stage, player.Account)], () => { }) : LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK;
    }

    public override IEnumerable<Resource> GetRewards(PlayerContext player, BattlePlace place, int variant) =>
        RewardsOf(place.Id, variant, player).GetRewards(isFirst: !RecordOf(player.Account).QuestMasks.IsCleared(place.Id), player.Account.Heroes)
            .Select(player.Account.ReplaceDuplicateCostume);

    public override void RecordVictory(PlayerContext player, BattlePlace place, BattleResultMessage result)
    {
        var record = RecordOf(player.Account);
        record.RecordVictory(place.Id, result.StarMask);
        // Winning with the land's hero earns an additional reward.
        if (result.HeroIds.Contains(HeroId) && record is PlayerLand { EarnedHeroBonusStages: var earned } && !earned.Contains(place.Id)) earned.Add(place.Id);
    }

    public override IEnumerable<QuestEvent> GetQuestEvents(PlayerContext player, BattleResultMessage result, bool isWon) => [];

    public override ReviveConfig? GetReviveConfig(PlayerContext player) => ConfigFor(player).ReviveConfig;

    /// <summary>Returns the season of the event's run, since progress is reset with each run; 0 for lands without an event.</summary>
    public override long SeasonOf(PlayerContext player) => RunFor(player)?.Season ?? 0;

    public CampaignConfig ConfigFor(PlayerContext player) => Find(Maps, player)!;

    protected virtual StageRewards RewardsOf(int stage, int variant, PlayerContext player) => FindStage(stage, player)!.Rewards;

    private EventRun? RunFor(PlayerContext player) => Event is null ? null : player.Events.GetRun(Event.Type);

    /// <summary>
    /// Returns the number that selects the player's tables: the data id of the event's run, or the player's server for
    /// other lands.
    /// </summary>
    private int DataIdFor(PlayerContext player) => Event is null ? player.Info.ServerId : RunFor(player)?.DataId ?? 0;

    /// <summary>Returns a table of the land, or null if it doesn't exist. Event lands have separate tables for each run.</summary>
    private T? Find<T>(AssetPath<T> table, PlayerContext player, int stage = 0) where T : class, IAsset<T> =>
        Event is null ? player.Rules.GetOptional(table, stage) : player.Rules.GetOptional(table, DataIdFor(player), stage);

    /// <param name="firstOpCode">First of the land's operation codes; the others follow in a fixed order.</param>
    private static Land CreateHeroLand(string name, int hero, TypeMode type, OpCode firstOpCode, PlayerDataType dataType)
    {
        var folder = WordBoundary().Replace(name, "_").ToLowerInvariant();
        return new(name, type)
        {
            StartRequest = firstOpCode + 1, WinRequest = firstOpCode + 2, LoseRequest = firstOpCode + 3, ReviveRequest = firstOpCode + 4,
            StarRewardRequest = firstOpCode + 5,
            HeroBonusRequest = firstOpCode + 6, AdBonuses = [StageAdBonuses.Gold], HeroId = hero, ProgressDataType = dataType,
            Maps = AssetPaths.HeroLandMaps.ForFolder(folder), Stages = AssetPaths.HeroLandStages.ForFolder(folder),
            Waves = AssetPaths.HeroBoostStageSpawn.ForFolder(folder),
            StarRewardTable = AssetPaths.HeroLandStarRewards.ForFolder(folder), HeroBonusTable = AssetPaths.HeroLandBonusRewards.ForFolder(folder),
            Shop = new PackFamily(AssetPaths.HeroLandPacks.ForFolder(folder), firstOpCode)
            {
                Limits = [new(player => ((PlayerLand)player.Account.Get(dataType, static () => new PlayerLand())).PurchaseCounts, pack => pack.MaxPurchases)],
                VariableRewards = LiveEvents.ReplaceOwnedHeroes,
            },
            ReviveAdPlacement = $"revive_hero_boost_{folder}",
            Scene = Enum.Parse<SceneName>($"gameplayHeroBoost{name}Land"),
            ReturnScreens = (Enum.Parse<HubRequest>($"OpenHeroBoostStage{name}Land"), Enum.Parse<HubRequest>($"OpenHeroBoostMap{name}Land")),
        };
    }

    [GeneratedRegex("(?<=.)(?=[A-Z])")]
    private static partial Regex WordBoundary();
}
