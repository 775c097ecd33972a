namespace Eightfold;

/// <summary>
/// Parameters of the next battle. The menus set them with one of the Prepare methods, each of which also resets the
/// parameters that it doesn't set. Result screens and menus read them after the battle.
/// </summary>
public sealed class BattleParameters : PersistentSingleton<BattleParameters>
{
    /// <summary>Template of the map; null if the stage has none.</summary>
    public Template? Map { get; set; }

    /// <summary>The player's heroes.</summary>
    public TeamData? PlayerTeam { get; set; }

    /// <summary>The opponent's heroes in the arena.</summary>
    public TeamData? OpponentTeam { get; set; }

    public DifficultyLevel Difficulty { get; set; } = DifficultyLevel.Normal;

    /// <summary>Number of the campaign map. In other modes, the tower floor, the dungeon, or the wave of Survival 2.</summary>
    public int MapOrFloorId { get; set; }

    /// <summary>Number of the stage on its map.</summary>
    public int StageId { get; set; }

    /// <summary>Id that the server assigns at the start of the battle. It is sent back with the result.</summary>
    public long BattleId { get; set; }

    /// <summary>Season of the tower, which determines the enemies on its floors.</summary>
    public long TowerSeason { get; set; }

    /// <summary>Configuration id of an event or a guild war.</summary>
    public int ConfigurationId { get; set; }

    /// <summary>Unique id of the map item that the player uses for an expedition.</summary>
    public int ExpeditionMapUid { get; set; }

    /// <summary>Rarity of the map item that the player uses for an expedition.</summary>
    public int ExpeditionMapRarity { get; set; }

    /// <summary>Number of the world to which the campaign map belongs.</summary>
    public int CampaignWorldNumber { get; set; } = 1;

    /// <summary>Land to which the stage belongs: the campaign, or the land of a hero or an event.</summary>
    public Land Land { get; private set; } = Land.Campaign;

    /// <summary>Difficulty, world, map and stage in one number.</summary>
    public int FullStageId => CampaignHelper.GetFullStageId(MapOrFloorId, StageId, Difficulty, CampaignWorldNumber);

    /// <summary>Prepares a stage of the campaign.</summary>
    /// <param name="mapOverride">Name of a map to use instead of the stage's own; empty for none.</param>
    public void PrepareCampaign(DifficultyLevel difficulty, int mapId, int stageId, long battleId, string mapOverride = "")
    {
        ResetParameters(TypeMode.PVEMode, difficulty, mapId, stageId, battleId);
        CampaignWorldNumber = Math.Max(1, AssetPaths.CampaignConfig.Get()!.GetWorldOfMap(mapId));
        SelectMap(mapId, stageId, difficulty, mapOverride);
    }

    /// <summary>Prepares a stage of any land.</summary>
    /// <inheritdoc cref="PrepareCampaign"/>
    public void PrepareStage(Land land, int fullStageId, long battleId, string mapOverride)
    {
        var (world, difficulty, map, stage) = CampaignHelper.ExpandFullStageId(fullStageId);
        ResetParameters(land.TeamMode, difficulty, map, stage, battleId);
        (Land, CampaignWorldNumber) = (land, world);
        SelectMap(map, stage, difficulty, mapOverride);
    }

    /// <summary>Prepares a battle to try out a hero in a costume. The player doesn't have to own either.</summary>
    public void PrepareCostumeTryout(int heroId, int costumeId)
    {
        var tryout = GameAssetPaths.TryoutHeroPresets.Get()!;
        var (_, difficulty, map, stage) = CampaignHelper.ExpandFullStageId(tryout.StageId);
        ResetParameters(TypeMode.TryCostumeMode, difficulty, map, stage);
        PlayerTeam = new TeamData { Heroes = [tryout.CreateHero(heroId, costumeId)] };
        SelectMap(map, stage, difficulty, AssetPaths.StageDefinition.Get(tryout.StageId)!.MapOverride);
    }

    /// <param name="season">Season of the tower.</param>
    public void PrepareTower(int floorId, DifficultyLevel difficulty, long battleId, int season, string mapName)
    {
        ResetParameters(TypeMode.TowerMode, difficulty, mapId: floorId, battleId: battleId);
        (TowerSeason, Map) = (season, GameAssetPaths.NamedMap.Get<Template>(mapName));
    }

    public void PrepareSurvival(int mapId)
    {
        ResetParameters(TypeMode.SurvivalMode, mapId: mapId);
        Map = GameAssetPaths.SurvivalMap.Get<Template>(mapId);
    }

    public void PrepareSurvival2(int wave)
    {
        ResetParameters(TypeMode.Survival2Mode, mapId: wave);
        Map = GameAssetPaths.Survival2Map.Get<Template>();
    }

    public void PrepareDungeon(int dungeonId, DifficultyLevel difficulty, long battleId)
    {
        ResetParameters(TypeMode.DailyDungeon, difficulty, mapId: dungeonId, battleId: battleId);
        Map = GameAssetPaths.DungeonMap.Get<Template>(dungeonId);
    }

    /// <param name="opponent">Null to let the player's heroes fight copies of themselves.</param>
    public void PrepareArena(TeamData? opponent)
    {
        ResetParameters(TypeMode.PVPMode);
        OpponentTeam = opponent;
        Map = GameAssetPaths.ArenaMap.Get<Template>();
    }

    /// <summary>Prepares a boss trial. All bosses use the same map.</summary>
    public void PrepareBossTrial(DifficultyLevel difficulty, long battleId)
    {
        ResetParameters(TypeMode.EventBossTrialMode, difficulty, battleId: battleId);
        Map = GameAssetPaths.NamedMap.Get<Template>("Trial_1");
    }

    /// <param name="mapRarity">Rarity of the map item. Determines the map and the difficulty.</param>
    public void PrepareExpedition(int mapUid, int mapRarity, int configurationId, long battleId)
    {
        ResetParameters(TypeMode.PVEMode, (DifficultyLevel)(mapRarity / 2 + 1), battleId: battleId, configurationId: configurationId);
        (ExpeditionMapUid, ExpeditionMapRarity) = (mapUid, mapRarity);
        Map = GameAssetPaths.ExpeditionMap.Get<Template>(mapRarity);
    }

    /// <summary>Prepares a guild war battle, and selects the guild war as the current battle mode.</summary>
    public void PrepareGuildWar(int configurationId, int mapId)
    {
        ResetParameters(TypeMode.GuildMode, mapId: mapId, configurationId: configurationId);
        ModeManager.Instance.CurrentMode = TypeMode.GuildMode;
        Map = GameAssetPaths.GuildWarMap.Get<Template>();
    }

    /// <summary>Prepares a battle on the map with the given name.</summary>
    public void PrepareTestMap(string name)
    {
        ResetParameters(TypeMode.PVEMode);
        Map = GameAssetPaths.NamedMap.Get<Template>(name);
    }

    /// <summary>Loads the battle scene. The map and the heroes are preloaded, so that they appear at the same time.</summary>
    public void LoadBattle(SceneName scene)
    {
        LoadingScreen.AdditionalTemplates.AddRange(RequiredTemplates(Map, PlayerTeam!.Heroes));
        SceneManager.Instance.LoadScene(scene);
    }

    /// <summary>Returns the paths of the templates that a battle needs from its beginning.</summary>
    internal static IEnumerable<string> RequiredTemplates(Template? map, List<PlayerHero> team) =>
        team.Select(hero => GameAssetPaths.HeroTemplate.PathOf(name: $"Char_{hero.HeroId}")).Concat(map is null ? [] : [map.Path]);

    /// <summary>Selects the map of a campaign stage.</summary>
    /// <inheritdoc cref="PrepareCampaign"/>
    public void SelectMap(int mapId, int stageId, DifficultyLevel difficulty, string mapOverride = "") =>
        Map = FindMap(mapId, stageId, difficulty, mapOverride);

    /// <summary>
    /// Returns the map of a campaign stage; null if there is none. If no map has the name of the override, returns the stage's map
    /// of the next lower difficulty.
    /// </summary>
    /// <inheritdoc cref="PrepareCampaign"/>
    public static Template? FindMap(int mapId, int stageId, DifficultyLevel difficulty, string mapOverride = "") =>
        mapOverride.Length == 0
            ? GameAssetPaths.CampaignMap.Get<Template>(mapId, stageId, difficulty)
            : GameAssetPaths.NamedMap.Get<Template>(mapOverride) ?? GameAssetPaths.CampaignMap.Get<Template>(mapId, stageId, difficulty - 1);

    /// <summary>Resets all parameters, so that none is left over from the previous battle.</summary>
    /// <param name="teamMode">Mode whose saved team of heroes the player fights with.</param>
    private void ResetParameters(TypeMode teamMode, DifficultyLevel difficulty = DifficultyLevel.Normal, int mapId = 0, int stageId = 0,
        long battleId = 0, int configurationId = 0)
    {
        (Difficulty, MapOrFloorId, StageId, BattleId, ConfigurationId, CampaignWorldNumber) = (difficulty, mapId, stageId, battleId, configurationId, 1);
        (Land, OpponentTeam, TowerSeason, ExpeditionMapUid, ExpeditionMapRarity) = (Land.Campaign, null, 0, 0, 0);
        PlayerTeam = new TeamData { Heroes = DataAccountPlayer.PlayerHeroes?.GetFormation(teamMode) ?? [] };
    }
}
