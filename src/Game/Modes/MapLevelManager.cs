namespace Eightfold;

/// <summary>
/// Starts battles of all modes: stores their parameters for the battle scene and loads it. Called once the server has
/// accepted the entry.
/// </summary>
public sealed class MapLevelManager : PersistentSingleton<MapLevelManager>
{
    /// <summary>Map of the stage that was selected last.</summary>
    public int SelectedMapId { get; set; }

    /// <summary>Number of the stage that was selected last, on its map.</summary>
    public int SelectedStageNumber { get; set; }

    /// <summary>The player's progress in the campaign.</summary>
    public static LandProgress Campaign => Land.Campaign.Progress;

    private static BattleParameters Parameters => BattleParameters.Instance;

    /// <summary>
    /// Returns the enemies of a stage. An alternative level design contains only the stages that it changes; 0 is the
    /// default design.
    /// </summary>
    public static StageSpawn GetStageSpawn(int fullStageId, int levelDesign = 0) =>
        (levelDesign == 0 ? null : AssetPaths.StageSpawnVariants.Get<StageSpawn>(levelDesign, fullStageId)) ?? AssetPaths.StageSpawn.Get(fullStageId)!;

    /// <summary>Whether all data of a stage exists. Stages may be released before their content is.</summary>
    public static bool HasAllData(LandStage stage)
    {
        var (_, difficulty, map, number) = CampaignHelper.ExpandFullStageId(stage.Id);
        return stage is { Rules: { } rules, Waves: not null } && BattleParameters.FindMap(map, number, difficulty, rules.MapOverride) is not null;
    }

    /// <summary>Starts a stage of any land.</summary>
    public void StartStage(LandStage stage, long battleId)
    {
        ModeManager.Instance.CurrentMode = stage.Land.Type;
        stage.SelectForBattle(battleId);
        LoadingScreen.AdditionalTemplates.AddRange(TemplatesOf(stage.Waves!));
        Parameters.LoadBattle(stage.Land.Scene);
    }

    /// <summary>Preloads a stage while the player reads its info popup.</summary>
    public static void Preload(LandStage stage)
    {
        var (_, difficulty, map, number) = CampaignHelper.ExpandFullStageId(stage.Id);
        var mapTemplate = BattleParameters.FindMap(map, number, difficulty, stage.Rules!.MapOverride);
        var team = DataAccountPlayer.PlayerHeroes?.GetFormation(stage.Land.TeamMode) ?? [new PlayerHero(0)];
        LoadingScreen.RunInBackground([.. LoadingScreen.GetLoadActions([$"scenes/{stage.Land.Scene}", .. BattleParameters.RequiredTemplates(mapTemplate, team),
            .. TemplatesOf(stage.Waves!)]), ReadSkills]);

        // The table of enemy skills is the largest one, so it's loaded in advance too.
        static void ReadSkills() => GameAssetPaths.EnemySkills.Get();
    }

    public void StartBossTrial(DifficultyLevel difficulty, long battleId)
    {
        ModeManager.Instance.CurrentMode = TypeMode.EventBossTrialMode;
        Parameters.PrepareBossTrial(difficulty, battleId);
        LoadingScreen.AdditionalTemplates.AddRange(TemplatesOf(EventBossTrialData.WavesOf(PlayerContext.Local, difficulty)!));
        Parameters.LoadBattle(SceneName.gameplayBossTrialMode);
    }

    /// <summary>Starts a floor of the tower, in the variant of this season.</summary>
    public void StartTowerFloor(int floorId, DifficultyLevel difficulty, long battleId)
    {
        ModeManager.Instance.CurrentMode = TypeMode.TowerMode;
        var season = DataAccountPlayer.PlayerTower!.DataId;
        Parameters.PrepareTower(floorId, difficulty, battleId, season, TowerFloors.Of(difficulty).GetFloor(floorId)!.MapName);
        LoadingScreen.AdditionalTemplates.AddRange(TemplatesOf(TowerHelper.GetTowerSpawn(floorId, difficulty, season)));
        Parameters.LoadBattle(SceneName.gameplayTowerMode);
    }

    /// <summary>Starts a survival run.</summary>
    public void StartSurvival(int mapId)
    {
        ModeManager.Instance.CurrentMode = TypeMode.SurvivalMode;
        Parameters.PrepareSurvival(mapId);
        LoadingScreen.AdditionalTemplates.AddRange(TemplatesOf(AssetPaths.SurvivalSpawn.Get(mapId)!));
        Parameters.LoadBattle(SceneName.gameplaySurvivalMode);
    }

    /// <summary>Starts a wave of Survival 2.</summary>
    public void StartSurvival2(int wave)
    {
        ModeManager.Instance.CurrentMode = TypeMode.Survival2Mode;
        Parameters.PrepareSurvival2(wave);
        LoadingScreen.AdditionalTemplates.AddRange(TemplatesOf(Survival2Tables.Current.GetSpawn(wave)));
        Parameters.LoadBattle(SceneName.gameplaySurvival2Mode);
    }

    public void StartDungeon(int dungeonId, DifficultyLevel difficulty, long battleId)
    {
        ModeManager.Instance.CurrentMode = TypeMode.DailyDungeon;
        Parameters.PrepareDungeon(dungeonId, difficulty, battleId);
        LoadingScreen.AdditionalTemplates.AddRange(TemplatesOf(AssetPaths.DungeonSpawn.Get(dungeonId, (int)difficulty)!));
        Parameters.LoadBattle(SceneName.gameplayDailyDungeonMode);
    }

    /// <summary>Starts an arena duel.</summary>
    public void StartDuel(CompactPlayerInfo opponent)
    {
        ModeManager.Instance.CurrentMode = TypeMode.PVPMode;
        var team = new TeamData { Heroes = opponent.Heroes! };
        team.SetVip(opponent);
        Parameters.PrepareArena(team);
        foreach (var hero in team.Heroes) LoadingScreen.AdditionalTemplates.Add(GameAssetPaths.HeroTemplate.PathOf(name: $"Char_{hero.HeroId}"));
        Parameters.LoadBattle(SceneName.gameplayPVPMode);
    }

    /// <summary>Starts an expedition to the destination of a map item.</summary>
    public void StartEventExpedition(int mapUid, int mapRarity, long battleId)
    {
        ModeManager.Instance.CurrentMode = TypeMode.EventExpedition;
        var dataId = DataAccountPlayer.PlayerEventTimes.GetRun(GameEventType.EVENT_EXPEDITION_MAP_CHALLENGE)?.DataId ?? 1;
        Parameters.PrepareExpedition(mapUid, mapRarity, dataId, battleId);
        LoadingScreen.AdditionalTemplates.AddRange(TemplatesOf(AssetPaths.ExpeditionSpawn.Get(dataId, mapRarity)!));
        Parameters.LoadBattle(SceneName.gameplayEventExpeditionMode);
    }

    public void StartGuildWar(int dataId, int mapId)
    {
        Parameters.PrepareGuildWar(dataId, mapId);
        Parameters.LoadBattle(SceneName.gameplayGuildMode);
    }

    /// <summary>Starts a test battle on any map, for developers.</summary>
    public void StartMapTest(string mapName)
    {
        ModeManager.Instance.CurrentMode = TypeMode.MapTest;
        Parameters.PrepareTestMap(mapName);
        Parameters.LoadBattle(SceneName.MapTesting);
    }

    private static IEnumerable<string> TemplatesOf(StageSpawn waves) => waves.EnemyIds.Select(id => ((EnemyIdEnum)id).FindTemplate()?.Path).OfType<string>();
}
