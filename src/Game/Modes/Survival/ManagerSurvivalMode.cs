using R3;

namespace Eightfold;

/// <summary>Survival run: waves of enemies until all heroes are dead. Progress is saved every other wave, in case the game is closed.</summary>
public sealed class ManagerSurvivalMode : ManagerModeBase
{
    private const int WavesBetweenSaves = 2;

    /// <summary>Waves from which the music gets a medium and the maximum intensity.</summary>
    private const int Pressing = 6, Desperate = 16;

    private readonly Dictionary<int, long> _heroTotalDamages = [];
    private ManageTurnSpawnEnemySurvival _waves = null!;

    /// <summary>Current wave. Before the first wave has started, it's one less.</summary>
    public ReactiveProperty<int> CurrentWave { get; } = new(SurvivalGameplaySceneData.StartWave - 1);

    public ReactiveProperty<float> CurrentScore { get; } = new(SurvivalGameplaySceneData.StartCore);

    public override float LeastExcitement => CurrentWave.Value >= Desperate ? 1 : CurrentWave.Value >= Pressing ? 0.6f : 0.2f;

    public override string Farewell => "survival_leave".Localize();

    protected override StageSpawn Waves => Loaders.SurvivalSpawn.Get(HandOver.MapId)!;

    protected override GameEventType? Event => GameEventType.SURVIVAL;

    protected override TypeEventScene WayBack => TypeEventScene.OpenSurvival;

    protected override Modifier Buff => TalentPower.Of(DataAccountPlayer.PlayerSurvival);

    private static EnemiesFactorSurvivalData Factors => Loaders.EnemiesFactorSurvivalData.Get(HandOver.MapId)!;

    public override void BackMenu()
    {
        BreakOff();
        base.BackMenu();
    }

    /// <summary>Restarts the run. The ticket is already paid.</summary>
    public override void ReplayGame()
    {
        if (TryLeave()) MapLevelManager.Instance.StartSurvival(HandOver.MapId);
    }

    protected override void OnCreated()
    {
        // Default for developers who start the scene directly.
        if (HandOver.Map is null) HandOver.SaveDataSurvival(SurvivalBattles.MapId);
        _waves = new ManageTurnSpawnEnemySurvival(Waves, Loaders.SpawnEnemiesConfigSurvivalData.Get(HandOver.MapId)!);
        _waves.SkipTo(SurvivalGameplaySceneData.StartWave);
        base.OnCreated();
        foreach (var zone in Zones)
            (zone.ListTurnEnemy, zone.MoreTurns, zone.TurnBegins) = (new SpawnPointEnemy([]), _ => _waves.NextWave(), _ => BeginWave());
        BattleSignals.KillEnemy.Listen(this, enemy => CurrentScore.Value += Factors.GetEnemyFactor(enemy.Id) * CurrentWave.Value);
        foreach (var hero in UserInGame.Controllers)
        {
            _heroTotalDamages[hero.Id] = 0;
            hero.CharacterTriggerEvent.RegisterTrigger(CharacterEventType.OnDealDamageAll, (_, damage) => _heroTotalDamages[hero.Id] += (long)damage!.Total);
        }
        SurvivalHandler.SaveSurvival(Report());
    }

    /// <summary>Lets enemies attack at once, without having to notice the hero.</summary>
    protected override void OnEveryFrame()
    {
        foreach (var zone in Zones) zone.AlertSpawnPoint(UserInGame.CurrentController);
        base.OnEveryFrame();
    }

    /// <summary>Survival can't be won: the run ends like a defeat.</summary>
    protected override void WinGame() => LoseGame();

    protected override void OnAppQuitting() => BreakOff();

    protected override void LoseGame()
    {
        var run = Report();
        run.InGameStatisticsMessage = Statistics.Report();
        SurvivalHandler.CompleteSurvival(run, reward => OpenResult().Show(run, reward), refused: BackMenu);
    }

    /// <summary>Saves an unfinished run. The home screen then pays its rewards.</summary>
    private void BreakOff()
    {
        if (!IsFinishGame) SurvivalHandler.SaveSurvival(Report());
    }

    private void BeginWave()
    {
        CurrentWave.Value++;
        foreach (var zone in Zones) zone.Patience = ManageTurnSpawnEnemySurvival.TimeoutOf(CurrentWave.Value);
        if (CurrentWave.Value % WavesBetweenSaves == 0) SurvivalHandler.SaveSurvival(Report());
    }

    private ModuleUISurvivalResult OpenResult()
    {
        ShowAids(false);
        return MainMenuCanvas.Open<ModuleUISurvivalResult>(MainMenuPanelType.SurvivalBattleResult)!;
    }

    private SurvivalInfoMessage Report() => new()
    {
        CurrentWave = Math.Max(CurrentWave.Value, SurvivalGameplaySceneData.StartWave), CurrentPoint = (int)CurrentScore.Value,
        EnemyKilled = new(Statistics.EnemyKilled), HighestCombo = Statistics.MaxCombo,
        Season = DataAccountPlayer.PlayerSurvival?.CurrentSeason ?? 0,
        DataId = DataAccountPlayer.PlayerEventTimes.GetEventTime(GameEventType.SURVIVAL)?.DataId ?? 0,
        HeroesDamage = new(_heroTotalDamages), TotalTimePlay = TotalTimePlay,
    };
}
