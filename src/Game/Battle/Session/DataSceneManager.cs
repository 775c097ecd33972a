namespace Eightfold;

/// <summary>
/// What the menus hand over to a battle, and what the menus read again after it. Each way to start one writes what it
/// needs; the rest stays as the battle before left it.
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
    public string MapName { get; set; } = "";

    /// <inheritdoc cref="MapName"/>
    public int MapUid { get; set; }

    /// <inheritdoc cref="MapName"/>
    public int MapRarity { get; set; }

    /// <param name="mapOverride">The name of another map than the stage's own; empty for none.</param>
    public void SaveDataPVE(DifficultLevel typeLevelMap, int mapId, int stageId, long battleId, string mapOverride = "")
    {
        SaveStage(TypeMode.PVEMode, typeLevelMap, mapId, stageId, battleId);
        LoadMapPVE(mapId, stageId, typeLevelMap, mapOverride);
    }

    public void SaveDataTrialBoss(DifficultLevel typeLevelMap, int mapId, int stageId, long battleId)
    {
        SaveStage(TypeMode.EventBossTrialMode, typeLevelMap, mapId, stageId, battleId);
        LoadMapPVE(mapId, stageId, typeLevelMap);
    }

    public void SaveDataEventFrozenLand(DifficultLevel typeLevelMap, int mapId, int stageId, int dataId, long battleId)
    {
        SaveStage(TypeMode.PVEMode, typeLevelMap, mapId, stageId, battleId);
        DataId = dataId;
        Map = Loaders.MapEventFrozenLand.Get<Template>(mapId, stageId, typeLevelMap);
    }

    public void SaveDataEventRareduLand(DifficultLevel typeLevelMap, int mapId, int stageId, int dataId, long battleId)
    {
        SaveStage(TypeMode.HeroBoostRareduLand, typeLevelMap, mapId, stageId, battleId);
        DataId = dataId;
        Map = Loaders.MapEventRareduLand.Get<Template>(mapId, stageId, typeLevelMap);
    }

    public void SaveDataHeroBoostLand(TypeMode typeMode, DifficultLevel typeLevelMap, int mapId, int stageId, long battleId)
    {
        SaveStage(typeMode, typeLevelMap, mapId, stageId, battleId);
        Map = Loaders.HeroBoostLandMap.Get<Template>(mapId, stageId, typeLevelMap);
    }

    public void SaveDataEventExpedition(string mapName, int mapUid, int mapRarity, DifficultLevel difficult, int dataId, long battleId)
    {
        (MapName, MapUid, MapRarity, TypeLevelMap, DataId, BattleId) = (mapName, mapUid, mapRarity, difficult, dataId, battleId);
        UserPlayData = GameManager.GetDataUserPlay(TypeMode.PVEMode);
        Map = Loaders.MapEventExpedition.Get<Template>(mapName);
    }

    /// <summary>Also makes it the kind of battle that is started.</summary>
    public void SaveDataGuildWar(int dataId, int mapId)
    {
        (DataId, MapId) = (dataId, mapId);
        UserPlayData = GameManager.GetDataUserPlay(TypeMode.GuildMode);
        ModeManager.Instance.CurrentModePlay = TypeMode.GuildMode;
        Map = Loaders.MapGuild.Get<Template>();
    }

    /// <summary>Where the map asked for is missing, that of the nearest difficulty below is taken.</summary>
    /// <inheritdoc cref="SaveDataPVE"/>
    public void LoadMapPVE(int mapId, int stageId, DifficultLevel difficultLevel, string mapOverride = "") =>
        Map = mapOverride.Length == 0
            ? Loaders.MapCampaign.Get<Template>(mapId, stageId, difficultLevel)
            : Loaders.MapTesting.Get<Template>(mapOverride) ?? Loaders.MapCampaign.Get<Template>(mapId, stageId, difficultLevel - 1);

    private void SaveStage(TypeMode formation, DifficultLevel typeLevelMap, int mapId, int stageId, long battleId)
    {
        (TypeLevelMap, MapId, StageId, BattleId) = (typeLevelMap, mapId, stageId, battleId);
        UserPlayData = GameManager.GetDataUserPlay(formation);
    }
}
