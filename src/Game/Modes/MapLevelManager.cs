namespace Eightfold;

/// <summary>
/// Starts battles of all modes: stores their parameters for the battle scene and loads it. Called once the server has
/// accepted the entry.
/// </summary>
public sealed class MapLevelManager : SingletonMonoDontDestroy<MapLevelManager>
{
    /// <summary>Map of the stage that was selected last.</summary>
    public int MapIdSelected { get; set; }

    /// <summary>Number of that stage on its map.</summary>
    public int StageIdSelected { get; set; }

    /// <summary>The player's progress in the campaign.</summary>
    public static LandProgress Campaign => Land.Campaign.Progress;

    private static DataSceneManager HandOver => DataSceneManager.Instance;

    /// <summary>
    /// Returns the enemies of a stage. An alternative level design contains only the stages that it changes; 0 is the
    /// default design.
    /// </summary>
    public static StageSpawn GetStageSpawn(int fullStageId, int levelDesign = 0) =>
        (levelDesign == 0 ? null : Loaders.DesignedStageSpawn.Get<StageSpawn>(levelDesign, fullStageId)) ?? Loaders.StageSpawn.Get(fullStageId)!;

    /// <summary>Whether all data of a stage exists. Stages may be released before their content is.</summary>
    public static bool IsComplete(LandStage stage)
    {
        var (_, difficulty, map, number) = CampaignHelper.ExpandFullStageId(stage.Id);
        return stage is { Rules: { } rules, Waves: not null } && DataSceneManager.FindMapPVE(map, number, difficulty, rules.MapOverride) is not null;
    }

    /// <summary>Starts a stage of any land.</summary>
    public void StartStage(LandStage stage, long battleId)
    {
        ModeManager.Instance.CurrentModePlay = stage.Land.Type;
        stage.HandOver(battleId);
        Loading.Ahead.AddRange(TemplatesOf(stage.Waves!));
        Enter(stage.Land.Scene);
    }

    /// <summary>Preloads a stage while the player reads its info popup.</summary>
    public static void Prepare(LandStage stage)
    {
        var (_, difficulty, map, number) = CampaignHelper.ExpandFullStageId(stage.Id);
        var ground = DataSceneManager.FindMapPVE(map, number, difficulty, stage.Rules!.MapOverride);
        var heroes = DataAccountPlayer.PlayerHeroes?.GetFormation(stage.Land.Type) ?? [new PlayerHero(0)];
        Loading.Prepare([.. Loading.Reading([$"scenes/{stage.Land.Scene}", .. NeedsOf(ground, heroes), .. TemplatesOf(stage.Waves!)]), ReadSkills]);

        // The table of enemy skills is the largest one, so it's loaded in advance too.
        static void ReadSkills() => GameLoaders.SkillEnemies.Get();
    }

    public void StartMapTrialBoss(DifficultLevel typeMap, long battleId)
    {
        ModeManager.Instance.CurrentModePlay = TypeMode.EventBossTrialMode;
        HandOver.SaveDataTrialBoss(typeMap, battleId);
        Loading.Ahead.AddRange(TemplatesOf(EventBossTrialData.WavesOf(PlayerContext.Local, typeMap)!));
        Enter(NameScene.gameplayBossTrialMode);
    }

    /// <summary>Starts a floor of the tower, in the variant of this season.</summary>
    public void StartTowerFloor(int floorId, DifficultLevel difficulty, long battleId)
    {
        ModeManager.Instance.CurrentModePlay = TypeMode.TowerMode;
        var season = DataAccountPlayer.PlayerTower!.CurrentData;
        HandOver.SaveDataTower(floorId, difficulty, battleId, season, ConfigTowerFollowModeData.Of(difficulty).CalculateConfigTowerElementData(floorId)!.Map);
        Loading.Ahead.AddRange(TemplatesOf(TowerHelper.GetTowerSpawn(floorId, difficulty, season)));
        Enter(NameScene.gameplayTowerMode);
    }

    /// <summary>Starts a survival run.</summary>
    public void StartSurvival(int mapId)
    {
        ModeManager.Instance.CurrentModePlay = TypeMode.SurvivalMode;
        HandOver.SaveDataSurvival(mapId);
        Loading.Ahead.AddRange(TemplatesOf(Loaders.SurvivalSpawn.Get(mapId)!));
        Enter(NameScene.gameplaySurvivalMode);
    }

    /// <summary>Starts a wave of Survival 2.</summary>
    public void StartSurvival2(int wave)
    {
        ModeManager.Instance.CurrentModePlay = TypeMode.Survival2Mode;
        HandOver.SaveDataSurvival2(wave);
        Loading.Ahead.AddRange(TemplatesOf(Survival2DataCollection.Current.GetSpawn(wave)));
        Enter(NameScene.gameplaySurvival2Mode);
    }

    public void StartDungeon(int dungeon, DifficultLevel difficulty, long battleId)
    {
        ModeManager.Instance.CurrentModePlay = TypeMode.DailyDungeon;
        HandOver.SaveDataDungeon(dungeon, difficulty, battleId);
        Loading.Ahead.AddRange(TemplatesOf(Loaders.DungeonSpawn.Get(dungeon, (int)difficulty)!));
        Enter(NameScene.gameplayDailyDungeonMode);
    }

    /// <summary>Starts an arena duel.</summary>
    public void StartDuel(CompactPlayerInfo opponent)
    {
        ModeManager.Instance.CurrentModePlay = TypeMode.PVPMode;
        var heroes = new DataUserPlay { ListPlayerHero = opponent.Heroes! };
        heroes.SetVip(opponent);
        HandOver.SaveDataPVP(heroes);
        foreach (var hero in heroes.ListPlayerHero) Loading.Ahead.Add(GameLoaders.PlayerController.PathOf(name: $"Char_{hero.HeroId}"));
        Enter(NameScene.gameplayPVPMode);
    }

    /// <summary>Starts an expedition to the destination of a map item.</summary>
    public void StartEventExpedition(int mapUid, int mapRarity, long battleId)
    {
        ModeManager.Instance.CurrentModePlay = TypeMode.EventExpedition;
        var dataId = DataAccountPlayer.PlayerEventTimes.GetEventTime(GameEventType.EVENT_EXPEDITION_MAP_CHALLENGE)?.DataId ?? 1;
        HandOver.SaveDataEventExpedition(mapUid, mapRarity, dataId, battleId);
        Loading.Ahead.AddRange(TemplatesOf(Loaders.ExpeditionSpawn.Get(dataId, mapRarity)!));
        Enter(NameScene.gameplayEventExpeditionMode);
    }

    public void StartGuildWarMap(int dataId, int mapId)
    {
        HandOver.SaveDataGuildWar(dataId, mapId);
        Enter(NameScene.gameplayGuildMode);
    }

    /// <summary>Starts a test battle on any map, for developers.</summary>
    public void StartMapTest(string name)
    {
        ModeManager.Instance.CurrentModePlay = TypeMode.MapTest;
        HandOver.SaveDataMapTest(name);
        Enter(NameScene.MapTesting);
    }

    /// <summary>Preloads the map and the heroes, so that they appear at the same time.</summary>
    private static void Enter(NameScene scene)
    {
        Loading.Ahead.AddRange(NeedsOf(HandOver.Map, HandOver.UserPlayData!.ListPlayerHero));
        SceneManager.Instance.LoadScene(scene);
    }

    private static IEnumerable<string> NeedsOf(Template? map, List<PlayerHero> heroes) =>
        heroes.Select(hero => GameLoaders.PlayerController.PathOf(name: $"Char_{hero.HeroId}")).Concat(map is null ? [] : [map.Path]);

    private static IEnumerable<string> TemplatesOf(StageSpawn waves) => waves.EnemyIds.Select(id => ((EnemyIdEnum)id).FindTemplate()?.Path).OfType<string>();
}
