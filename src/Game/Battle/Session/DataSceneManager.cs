namespace Eightfold;

/// <summary>
/// Parameters of the next battle. The menus set them with one of the Prepare methods, each of which also resets the
/// parameters that it doesn't set. Result screens and menus read them after the battle.
/// </summary>
public sealed class DataSceneManager : SingletonMonoDontDestroy<DataSceneManager>
{
    /// <summary>Null if the stage has no map.</summary>
    public Template? Map { get; set; }

    /// <summary>The player's heroes.</summary>
    public DataUserPlay? UserPlayData { get; set; }

    /// <summary>The opponent's heroes in the arena.</summary>
    public DataUserPlay? EnemyUserPlayData { get; set; }

    public DifficultLevel TypeLevelMap { get; set; } = DifficultLevel.Normal;

    /// <summary>Number of the campaign map. In other modes, the tower floor, the dungeon, or the wave of Survival 2.</summary>
    public int MapId { get; set; }

    /// <summary>Number of the stage on its map.</summary>
    public int StageId { get; set; }

    /// <summary>Assigned by the server at the start of the battle, and sent back with the result.</summary>
    public long BattleId { get; set; }

    /// <summary>Season of the tower, which determines the enemies on its floors.</summary>
    public long DataSpawnId { get; set; }

    /// <summary>Configuration id of an event or a guild war.</summary>
    public int DataId { get; set; }

    /// <summary>Unique id of the map item that the player uses for an expedition.</summary>
    public int MapUid { get; set; }

    /// <summary>Rarity of the map item that the player uses for an expedition.</summary>
    public int MapRarity { get; set; }

    /// <summary>Number of the world to which the campaign map belongs.</summary>
    public int World { get; set; } = 1;

    /// <summary>Land to which the stage belongs: the campaign, or the land of a hero or an event.</summary>
    public Land Land { get; private set; } = Land.Campaign;

    /// <summary>Difficulty, world, map and stage in one number.</summary>
    public int FullStageId => CampaignHelper.GetFullStageId(MapId, StageId, TypeLevelMap, World);

    /// <summary>Prepares a stage of the campaign.</summary>
    /// <param name="mapOverride">Name of a map to use instead of the stage's own; empty for none.</param>
    public void SaveDataPVE(DifficultLevel typeLevelMap, int mapId, int stageId, long battleId, string mapOverride = "")
    {
        ResetParameters(TypeMode.PVEMode, typeLevelMap, mapId, stageId, battleId);
        World = Math.Max(1, Loaders.CampaignConfig.Get()!.GetWorldOfMap(mapId));
        LoadMapPVE(mapId, stageId, typeLevelMap, mapOverride);
    }

    /// <summary>Prepares a stage of any land.</summary>
    /// <inheritdoc cref="SaveDataPVE"/>
    public void SaveStage(Land land, int fullStageId, long battleId, string mapOverride)
    {
        var (world, difficulty, map, stage) = CampaignHelper.ExpandFullStageId(fullStageId);
        ResetParameters(land.Type, difficulty, map, stage, battleId);
        (Land, World) = (land, world);
        LoadMapPVE(map, stage, difficulty, mapOverride);
    }

    /// <summary>Prepares a battle to try out a hero in a costume. The player doesn't have to own either.</summary>
    public void SaveDataTestCostume(int heroId, int skinId)
    {
        var tryout = GameLoaders.TryCostumeData.Get()!;
        var (_, difficulty, map, stage) = CampaignHelper.ExpandFullStageId(tryout.StageId);
        ResetParameters(TypeMode.TryCostumeMode, difficulty, map, stage);
        UserPlayData = new DataUserPlay { ListPlayerHero = [tryout.GetPlayerHero(heroId, skinId)] };
        LoadMapPVE(map, stage, difficulty, Loaders.StageDefinition.Get(tryout.StageId)!.MapOverride);
    }

    /// <param name="season">Season of the tower.</param>
    public void SaveDataTower(int floorId, DifficultLevel difficulty, long battleId, int season, string mapName)
    {
        ResetParameters(TypeMode.TowerMode, difficulty, mapId: floorId, battleId: battleId);
        (DataSpawnId, Map) = (season, GameLoaders.MapTesting.Get<Template>(mapName));
    }

    public void SaveDataSurvival(int mapId)
    {
        ResetParameters(TypeMode.SurvivalMode, mapId: mapId);
        Map = GameLoaders.MapSurvival.Get<Template>(mapId);
    }

    public void SaveDataSurvival2(int wave)
    {
        ResetParameters(TypeMode.Survival2Mode, mapId: wave);
        Map = GameLoaders.MapSurvival2.Get<Template>();
    }

    public void SaveDataDungeon(int dungeon, DifficultLevel difficulty, long battleId)
    {
        ResetParameters(TypeMode.DailyDungeon, difficulty, mapId: dungeon, battleId: battleId);
        Map = GameLoaders.MapDailyDungeon.Get<Template>(dungeon);
    }

    /// <param name="opponent">Null to let the player's heroes fight copies of themselves.</param>
    public void SaveDataPVP(DataUserPlay? opponent)
    {
        ResetParameters(TypeMode.PVPMode);
        EnemyUserPlayData = opponent;
        Map = GameLoaders.MapPVP.Get<Template>();
    }

    /// <summary>Prepares a boss trial. All bosses use the same map.</summary>
    public void SaveDataTrialBoss(DifficultLevel typeLevelMap, long battleId)
    {
        ResetParameters(TypeMode.EventBossTrialMode, typeLevelMap, battleId: battleId);
        Map = GameLoaders.MapTesting.Get<Template>("Trial_1");
    }

    /// <param name="mapRarity">Rarity of the map item. Determines the map and the difficulty.</param>
    public void SaveDataEventExpedition(int mapUid, int mapRarity, int dataId, long battleId)
    {
        ResetParameters(TypeMode.PVEMode, (DifficultLevel)(mapRarity / 2 + 1), battleId: battleId, dataId: dataId);
        (MapUid, MapRarity) = (mapUid, mapRarity);
        Map = GameLoaders.MapEventExpedition.Get<Template>(mapRarity);
    }

    /// <summary>Prepares a guild war battle, and selects the guild war as the current battle mode.</summary>
    public void SaveDataGuildWar(int dataId, int mapId)
    {
        ResetParameters(TypeMode.GuildMode, mapId: mapId, dataId: dataId);
        ModeManager.Instance.CurrentModePlay = TypeMode.GuildMode;
        Map = GameLoaders.MapGuild.Get<Template>();
    }

    /// <summary>Prepares a battle on the map with the given name.</summary>
    public void SaveDataMapTest(string name)
    {
        ResetParameters(TypeMode.PVEMode);
        Map = GameLoaders.MapTesting.Get<Template>(name);
    }

    /// <summary>Selects the map of a campaign stage.</summary>
    /// <inheritdoc cref="SaveDataPVE"/>
    public void LoadMapPVE(int mapId, int stageId, DifficultLevel difficultLevel, string mapOverride = "") =>
        Map = FindMapPVE(mapId, stageId, difficultLevel, mapOverride);

    /// <summary>
    /// Returns the map of a campaign stage; null if there is none. If no map has the name of the override, returns the stage's map
    /// of the next lower difficulty.
    /// </summary>
    /// <inheritdoc cref="SaveDataPVE"/>
    public static Template? FindMapPVE(int mapId, int stageId, DifficultLevel difficultLevel, string mapOverride = "") =>
        mapOverride.Length == 0
            ? GameLoaders.MapCampaign.Get<Template>(mapId, stageId, difficultLevel)
            : GameLoaders.MapTesting.Get<Template>(mapOverride) ?? GameLoaders.MapCampaign.Get<Template>(mapId, stageId, difficultLevel - 1);

    /// <summary>Resets all parameters, so that none is left over from the previous battle.</summary>
    /// <param name="formation">Mode whose saved team of heroes the player fights with.</param>
    private void ResetParameters(TypeMode formation, DifficultLevel typeLevelMap = DifficultLevel.Normal, int mapId = 0, int stageId = 0,
        long battleId = 0, int dataId = 0)
    {
        (TypeLevelMap, MapId, StageId, BattleId, DataId, World) = (typeLevelMap, mapId, stageId, battleId, dataId, 1);
        (Land, EnemyUserPlayData, DataSpawnId, MapUid, MapRarity) = (Land.Campaign, null, 0, 0, 0);
        UserPlayData = new DataUserPlay { ListPlayerHero = DataAccountPlayer.PlayerHeroes?.GetFormation(formation) ?? [] };
    }
}
