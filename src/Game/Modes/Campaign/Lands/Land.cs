namespace Eightfold;

/// <summary>A land with maps of stages, whose stars are collected: the campaign, that of a hero, or one that an event opens.</summary>
/// <param name="name">As developers call it.</param>
public class Land(string name, TypeMode type) : BattleMode(type)
{
    /// <summary>What counts as a star in the mask of a stage.</summary>
    private const int AllStars = (1 << UtilityGame.MAX_STAR_OF_STAGE) - 1;

    private const int StagesToDuel = 5;

    public static readonly Land Campaign = new CampaignLand
    {
        Start = OpCode.CAMPAIGN_STAGE_START, Win = OpCode.CAMPAIGN_STAGE_COMPLETE, Lose = OpCode.CAMPAIGN_STAGE_LOSE, Revive = OpCode.CAMPAIGN_REVIVE,
        ClaimStars = OpCode.CAMPAIGN_CLAIM_STAR_REWARD, Encores = [StageAdverts.Gold, StageAdverts.Experience],
        Maps = Loaders.CampaignConfig, Stages = Loaders.StageReward, Waves = Loaders.StageSpawn, Stars = Loaders.GameStarReward,
        Scene = NameScene.gameplayPVEMode, Return = (TypeEventScene.OpenStage, TypeEventScene.OpenMap),
    };

    public static readonly Land[] OfHeroes =
    [
        OfHero("Videvu", 2, TypeMode.HeroBoostVidevuLand, OpCode.VIDEVU_BOOST_LAND_PLAY, PlayerDataType.VIDEVU_BOOST, Loaders.HeroBoostVidevuStageReward, Loaders.HeroBoostGameStarRewardVidevu,
            Loaders.HeroBoostVidevuMaps, Loaders.HeroBoostVidevuStageSpawn),
        OfHero("Ruziro", 3, TypeMode.HeroBoostRuziroLand, OpCode.RUZIRO_BOOST_LAND_PLAY, PlayerDataType.RUZIRO_BOOST, Loaders.HeroBoostRuziroStageReward, Loaders.HeroBoostGameStarRewardRuziro),
        OfHero("Raredu", 5, TypeMode.HeroBoostRareduLand, OpCode.RAREDU_BOOST_LAND_PLAY, PlayerDataType.RAREDU_BOOST, Loaders.HeroBoostRareduStageReward, Loaders.HeroBoostGameStarRewardRaredu),
        OfHero("Zezozir", 4, TypeMode.HeroBoostZezozirLand, OpCode.ZEZOZIR_BOOST_LAND_PLAY, PlayerDataType.ZEZOZIR_BOOST, Loaders.HeroBoostZezozirStageReward, Loaders.HeroBoostGameStarRewardZezozir),
        OfHero("Rudevav", 6, TypeMode.HeroBoostRudevavLand, OpCode.RUDEVAV_BOOST_LAND_PLAY, PlayerDataType.RUDEVAV_BOOST, Loaders.HeroBoostRudevavStageReward, Loaders.HeroBoostGameStarRewardRudevav),
        OfHero("DeraZududed", 7, TypeMode.HeroBoostDeraZududedLand, OpCode.DERA_ZUDUDED_BOOST_LAND_PLAY, PlayerDataType.DERA_ZUDUDED_BOOST, Loaders.HeroBoostDeraZududedStageReward, Loaders.HeroBoostGameStarRewardDeraZududed),
    ];

    public static readonly Land[] All =
    [
        .. OfHeroes,
        new("Frozen", TypeMode.EventFrozenLand)
        {
            Start = OpCode.EVENT_FROZEN_LAND_PLAY, Win = OpCode.EVENT_FROZEN_LAND_STAGE_COMPLETE, Lose = OpCode.EVENT_FROZEN_LAND_STAGE_LOSE, Revive = OpCode.EVENT_FROZEN_LAND_REVIVE,
            ClaimStars = OpCode.EVENT_FROZEN_LAND_STAR_REWARD_CLAIM, Stages = Loaders.EventFrozenLandStageReward, Stars = Loaders.EventFrozenGameStarReward, Event = LiveEvents.FrozenLand,
        },
        new("Raredu, for a while", TypeMode.HeroBoostRareduLand)
        {
            Start = OpCode.EVENT_RAREDU_LAND_PLAY, Win = OpCode.EVENT_RAREDU_LAND_STAGE_COMPLETE, Lose = OpCode.EVENT_RAREDU_LAND_STAGE_LOSE, Revive = OpCode.EVENT_RAREDU_LAND_REVIVE,
            ClaimStars = OpCode.EVENT_RAREDU_LAND_STAR_REWARD_CLAIM, Stages = Loaders.EventRareduLandStageReward, Stars = Loaders.EventRareduGameStarReward, Event = LiveEvents.RareduLand,
        },
    ];

    public string Name => name;

    /// <summary>Null while one can't fight there yet.</summary>
    public Loader<CampaignConfig>? Maps { get; init; }

    public required Loader<StageReward> Stages { get; init; }

    /// <summary>Who waits in each stage.</summary>
    public Loader<StageSpawn>? Waves { get; init; }

    /// <summary>What its stars earn: by group of servers in a hero's land, by the run of the event in the others.</summary>
    public required Loader<GameStarReward> Stars { get; init; }

    /// <summary>Asks for one of these rewards.</summary>
    public required OpCode ClaimStars { get; init; }

    /// <summary>Where it is fought.</summary>
    public NameScene Scene { get; init; }

    /// <summary>What the hub opens after a victory, and after a defeat.</summary>
    public (TypeEventScene Won, TypeEventScene Lost) Return { get; init; }

    /// <summary>Whose land it is; -1 for the others.</summary>
    public int HeroId { get; private init; } = -1;

    /// <summary>What the account keeps of a hero's land.</summary>
    public PlayerDataType Part { get; private init; }

    public LiveEvent<PlayerLand>? Event { get; private init; }

    /// <summary>Null as long as nothing is known of the player there.</summary>
    public PlayerLand? Player => Event is null ? DataAccountPlayer.PlayerHeroBoosts.GetValueOrDefault(Part) : Event.Player;

    /// <summary>How it is called above its maps.</summary>
    public virtual string TitleOf(int world) => Event?.Name.Localize() ?? UtilityGame.Format("hero_land".Localize(), HeroBannerInfo.Of(HeroId).GetHeroNameLocalized());

    public CampaignConfig Config => Maps!.Get()!;

    /// <summary>How far the player is.</summary>
    public LandProgress Progress => ProgressOf(Buyer.Player);

    public virtual IStarRecord? Collected => Player;

    /// <summary>What the stars of its maps earn now.</summary>
    public GameStarReward? Rewards => Stars.Get(DataId);

    private int DataId => Event is null ? DataAccountPlayer.PlayerBasicInfo?.Server ?? 0 : DataAccountPlayer.PlayerEventTimes.GetEventTime(Event.Type)?.DataId ?? 0;

    /// <inheritdoc cref="CampaignHelper.IsHaveUnClaimMapStarReward"/>
    public bool IsHaveUnClaimMapStarReward(int fullMapId) => Collected is { } own && Rewards?.IsWaiting(fullMapId, own.CampaignProcess, own.RewardsClaimed) == true;

    public static Land Named(string name) => name == Campaign.Name ? Campaign : Array.Find(All, land => land.Name == name)!;

    /// <summary>On the fifth stage of each map, and on the last one, its hero himself waits.</summary>
    public bool HasDuel(int stage) => HeroId >= 0 && stage % StagesToDuel == 0;

    /// <summary>Who waits there; null where nobody does.</summary>
    public virtual StageSpawn? WavesOf(int stage) => Waves?.Get(stage);

    public virtual IStarRecord RecordOf(IAccount account) =>
        (PlayerLand)(Event is null ? account.Get(Part, static () => new PlayerLand()) : account.Get(Event.Type, Event.Begin));

    public LandProgress ProgressOf(Buyer player) => new(player.Rules.Get(Maps!), RecordOf(player.Account));

    /// <summary>What a stage takes to be let in.</summary>
    public virtual Money EntryTo(StageReward stage, IAccount account) => new(MoneyType.Stamina, stage.StaminaCost);

    public bool IsOpen(Buyer player, int stage)
    {
        var (_, difficulty, map, number) = CampaignHelper.ExpandFullStageId(stage);
        return ProgressOf(player).IsUnlocked(map, number, difficulty);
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
        if (player.Rules.Try(Stages, wish.Place.Id) is not { } stage) return LogicCode.CAMPAIGN_STAGE_NOT_FOUND;
        return IsOpen(player, wish.Place.Id) ? new Deal([EntryTo(stage, player.Account)], () => { }) : LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK;
    }

    public override IEnumerable<Resource> Spoils(Buyer player, BattlePlace place, int variant) =>
        PayOf(place.Id, variant, player.Rules).Spoils(isFirst: !RecordOf(player.Account).CampaignProcess.IsPassed(place.Id), player.Account.Heroes);

    public override void Conquer(Buyer player, BattlePlace place, CompleteCampaignMessage result)
    {
        var record = RecordOf(player.Account);
        record.AddCompleteCampaign(place.Id, result.StarBitMask);
        // Whoever wins with the hero of the land gets something besides.
        if (result.ListHero.Contains(HeroId) && record is PlayerLand { BonusRewardClaimable: var earned } && !earned.Contains(place.Id)) earned.Add(place.Id);
    }

    public override IEnumerable<Deed> Deeds(Buyer player, CompleteCampaignMessage result, bool isWon) => [];

    public override ReviveConfig? Revival(RuleBook rules) => rules.Get(Maps!).ReviveConfig;

    protected virtual StageCampaignReward PayOf(int stage, int variant, RuleBook rules) => rules.Get(Stages, stage).Pay;

    /// <param name="start">The first of its requests; the others follow.</param>
    /// <param name="maps">Null, like <paramref name="waves"/>, for a land that is yet to be built.</param>
    private static Land OfHero(
        string name, int hero, TypeMode type, OpCode start, PlayerDataType part, Loader<StageReward> stages, Loader<GameStarReward> stars,
        Loader<CampaignConfig>? maps = null, Loader<StageSpawn>? waves = null) => new(name, type)
    {
        Start = start, Win = start + 1, Lose = start + 2, Revive = start + 3, ClaimStars = start + 4, Encores = [StageAdverts.Gold],
        HeroId = hero, Part = part, Maps = maps, Stages = stages, Waves = waves, Stars = stars,
        Scene = Enum.Parse<NameScene>($"gameplayHeroBoost{name}Land"),
        Return = (Enum.Parse<TypeEventScene>($"OpenHeroBoostStage{name}Land"), Enum.Parse<TypeEventScene>($"OpenHeroBoostMap{name}Land")),
    };
}
