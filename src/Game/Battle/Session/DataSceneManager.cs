namespace Eightfold;

/// <summary>
/// What the menus hand over to a battle, and what the menus read again after it. Each way to start one says it all.
/// </summary>
public sealed class DataSceneManager : SingletonMonoDontDestroy<DataSceneManager>
{
    /// <summary>Null when there is none for the stage.</summary>
    public Template? Map { get; set; }

    public DataUserPlay? UserPlayData { get; set; }

    /// <summary>The other side in the arena.</summary>
    public DataUserPlay? EnemyUserPlayData { get; set; }

    public DifficultLevel TypeLevelMap { get; set; } = DifficultLevel.Normal;

    /// <summary>Also the floor of the tower, the dungeon, or the wave of the second survival.</summary>
    public int MapId { get; set; }

    public int StageId { get; set; }

    /// <summary>Given out by the server at the start, and sent back with the result.</summary>
    public long BattleId { get; set; }

    /// <summary>Which enemies a floor of the tower has.</summary>
    public long DataSpawnId { get; set; }

    /// <summary>The configuration of an event or a guild war.</summary>
    public int DataId { get; set; }

    /// <summary>The map of an expedition, as its owner has it.</summary>
    public int MapUid { get; set; }

    /// <inheritdoc cref="MapUid"/>
    public int MapRarity { get; set; }

    /// <summary>The world that the map belongs to.</summary>
    public int World { get; set; } = 1;

    /// <summary>In whose land the stage is.</summary>
    public Land Land { get; private set; } = Land.Campaign;

    public int FullStageId => CampaignHelper.CollapseStageId(MapId, StageId, TypeLevelMap, World);

    /// <param name="mapOverride">The name of another map than the stage's own; empty for none.</param>
    public void SaveDataPVE(DifficultLevel typeLevelMap, int mapId, int stageId, long battleId, string mapOverride = "")
    {
        Begin(TypeMode.PVEMode, typeLevelMap, mapId, stageId, battleId);
        World = Math.Max(1, Loaders.CampaignConfig.Get()!.GetWorldOfMap(mapId));
        LoadMapPVE(mapId, stageId, typeLevelMap, mapOverride);
    }

    /// <summary>A stage of any land.</summary>
    /// <inheritdoc cref="SaveDataPVE"/>
    public void SaveStage(Land land, int fullStageId, long battleId, string mapOverride)
    {
        var (world, difficulty, map, number) = CampaignHelper.ExpandFullStageId(fullStageId);
        Begin(land.Type, difficulty, map, number, battleId);
        (Land, World) = (land, world);
        LoadMapPVE(map, number, difficulty, mapOverride);
    }

    /// <summary>Somebody whom the player doesn't have, in any costume.</summary>
    public void SaveDataTestCostume(int heroId, int skinId)
    {
        var trial = GameLoaders.TryCostumeData.Get()!;
        var (_, difficulty, map, stage) = CampaignHelper.ExpandFullStageId(trial.StageId);
        Begin(TypeMode.TryCostumeMode, difficulty, map, stage);
        UserPlayData = new DataUserPlay { ListPlayerHero = [trial.GetPlayerHero(heroId, skinId)] };
        LoadMapPVE(map, stage, difficulty, Loaders.StageReward.Get(trial.StageId)!.MapOverride);
    }

    /// <param name="season">Which tower it is in this season.</param>
    public void SaveDataTower(int floorId, DifficultLevel difficulty, long battleId, int season, string ground)
    {
        Begin(TypeMode.TowerMode, difficulty, mapId: floorId, battleId: battleId);
        (DataSpawnId, Map) = (season, GameLoaders.MapTesting.Get<Template>(ground));
    }

    public void SaveDataSurvival(int mapId)
    {
        Begin(TypeMode.SurvivalMode, mapId: mapId);
        Map = GameLoaders.MapSurvival.Get<Template>(mapId);
    }

    public void SaveDataSurvival2(int wave)
    {
        Begin(TypeMode.Survival2Mode, mapId: wave);
        Map = GameLoaders.MapSurvival2.Get<Template>();
    }

    public void SaveDataDungeon(int dungeon, DifficultLevel difficulty, long battleId)
    {
        Begin(TypeMode.DailyDungeon, difficulty, mapId: dungeon, battleId: battleId);
        Map = GameLoaders.MapDailyDungeon.Get<Template>(dungeon);
    }

    /// <param name="opponent">Null for whoever fights himself.</param>
    public void SaveDataPVP(DataUserPlay? opponent)
    {
        Begin(TypeMode.PVPMode);
        EnemyUserPlayData = opponent;
        Map = GameLoaders.MapPVP.Get<Template>();
    }

    /// <summary>All are tried at the same place.</summary>
    public void SaveDataTrialBoss(DifficultLevel typeLevelMap, long battleId)
    {
        Begin(TypeMode.EventBossTrialMode, typeLevelMap, battleId: battleId);
        Map = GameLoaders.MapTesting.Get<Template>("Trial_1");
    }

    /// <param name="mapRarity">Says where it leads.</param>
    public void SaveDataEventExpedition(int mapUid, int mapRarity, int dataId, long battleId)
    {
        Begin(TypeMode.PVEMode, (DifficultLevel)(mapRarity / 2 + 1), battleId: battleId, dataId: dataId);
        (MapUid, MapRarity) = (mapUid, mapRarity);
        Map = GameLoaders.MapEventExpedition.Get<Template>(mapRarity);
    }

    /// <summary>Also makes it the kind of battle that is started.</summary>
    public void SaveDataGuildWar(int dataId, int mapId)
    {
        Begin(TypeMode.GuildMode, mapId: mapId, dataId: dataId);
        ModeManager.Instance.CurrentModePlay = TypeMode.GuildMode;
        Map = GameLoaders.MapGuild.Get<Template>();
    }

    /// <summary>Any map of the campaign, by its name.</summary>
    public void SaveDataMapTest(string name)
    {
        Begin(TypeMode.PVEMode);
        Map = GameLoaders.MapTesting.Get<Template>(name);
    }

    /// <summary>Where the map asked for is missing, that of the nearest difficulty below is taken.</summary>
    /// <inheritdoc cref="SaveDataPVE"/>
    public void LoadMapPVE(int mapId, int stageId, DifficultLevel difficultLevel, string mapOverride = "") =>
        Map = FindMapPVE(mapId, stageId, difficultLevel, mapOverride);

    /// <inheritdoc cref="LoadMapPVE"/>
    public static Template? FindMapPVE(int mapId, int stageId, DifficultLevel difficultLevel, string mapOverride = "") =>
        mapOverride.Length == 0
            ? GameLoaders.MapCampaign.Get<Template>(mapId, stageId, difficultLevel)
            : GameLoaders.MapTesting.Get<Template>(mapOverride) ?? GameLoaders.MapCampaign.Get<Template>(mapId, stageId, difficultLevel - 1);

    /// <summary>Says all anew: nothing is left of the battle before.</summary>
    /// <param name="formation">Whose team goes there.</param>
    private void Begin(TypeMode formation, DifficultLevel typeLevelMap = DifficultLevel.Normal, int mapId = 0, int stageId = 0,
        long battleId = 0, int dataId = 0)
    {
        (TypeLevelMap, MapId, StageId, BattleId, DataId, World) = (typeLevelMap, mapId, stageId, battleId, dataId, 1);
        (Land, EnemyUserPlayData, DataSpawnId, MapUid, MapRarity) = (Land.Campaign, null, 0, 0, 0);
        UserPlayData = new DataUserPlay { ListPlayerHero = DataAccountPlayer.PlayerHeroes?.GetFormation(formation) ?? [] };
    }
}
