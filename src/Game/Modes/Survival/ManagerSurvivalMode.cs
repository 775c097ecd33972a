using R3;

namespace Eightfold;

/// <summary>Survival run: waves of enemies until all heroes are dead. Progress is saved every other wave, in case the game is closed.</summary>
public sealed class ManagerSurvivalMode : ManagerModeBase
{
    private const int WavesBetweenSaves = 2;

    /// <summary>Waves from which the music gets a medium and the maximum intensity.</summary>
    private const int MediumIntensityWave = 6, MaxIntensityWave = 16;

    private readonly Dictionary<int, long> _heroTotalDamages = [];
    private SurvivalWaveSequence _waves = null!;

    /// <summary>Number of the current wave. Until the run's first wave has started, it's one less than that wave's number.</summary>
    public ReactiveProperty<int> CurrentWave { get; } = new(SurvivalGameplaySceneData.StartWave - 1);

    public ReactiveProperty<float> CurrentScore { get; } = new(SurvivalGameplaySceneData.StartScore);

    public override float MinMusicIntensity => CurrentWave.Value >= MaxIntensityWave ? 1 : CurrentWave.Value >= MediumIntensityWave ? 0.6f : 0.2f;

    public override string LeaveWarning => "survival_leave".Localize();

    protected override StageSpawn Waves => Loaders.SurvivalSpawn.Get(BattleParameters.MapId)!;

    protected override GameEventType? Event => GameEventType.SURVIVAL;

    protected override HubRequest ReturnScreen => HubRequest.OpenSurvival;

    protected override Modifier Buff => TalentBonuses.Of(DataAccountPlayer.PlayerSurvival);

    private static EnemiesFactorSurvivalData Factors => Loaders.EnemiesFactorSurvivalData.Get(BattleParameters.MapId)!;

    public override void BackMenu()
    {
        SaveUnfinishedRun();
        base.BackMenu();
    }

    /// <summary>Restarts the run. The ticket is already paid.</summary>
    public override void ReplayGame()
    {
        if (TryLeave()) MapLevelManager.Instance.StartSurvival(BattleParameters.MapId);
    }

    protected override void OnCreated()
    {
        // Default for developers who start the scene directly.
        if (BattleParameters.Map is null) BattleParameters.SaveDataSurvival(SurvivalBattles.MapId);
        _waves = new SurvivalWaveSequence(Waves, Loaders.SpawnEnemiesConfigSurvivalData.Get(BattleParameters.MapId)!);
        _waves.SkipTo(SurvivalGameplaySceneData.StartWave);
        base.OnCreated();
        foreach (var zone in Zones)
            (zone.ListTurnEnemy, zone.GetExtraWave, zone.WaveStarting) = (new ZoneSpawn([]), _ => _waves.NextWave(), _ => BeginWave());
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

    protected override void OnAppQuitting() => SaveUnfinishedRun();

    protected override void LoseGame()
    {
        var run = Report();
        run.InGameStatisticsMessage = Statistics.CreateReport();
        SurvivalHandler.CompleteSurvival(run, reward => OpenResult().Show(run, reward), refused: BackMenu);
    }

    /// <summary>Saves an unfinished run. The home screen then pays its rewards.</summary>
    private void SaveUnfinishedRun()
    {
        if (!IsFinishGame) SurvivalHandler.SaveSurvival(Report());
    }

    private void BeginWave()
    {
        CurrentWave.Value++;
        foreach (var zone in Zones) zone.WaveTimeout = SurvivalWaveSequence.TimeoutOf(CurrentWave.Value);
        if (CurrentWave.Value % WavesBetweenSaves == 0) SurvivalHandler.SaveSurvival(Report());
    }

    private ModuleUISurvivalResult OpenResult()
    {
        ShowHud(false);
        return MainMenuCanvas.Open<ModuleUISurvivalResult>(MainMenuPanelType.SurvivalBattleResult)!;
    }

    private SurvivalInfoMessage Report() => new()
    {
        CurrentWave = Math.Max(CurrentWave.Value, SurvivalGameplaySceneData.StartWave), Score = (int)CurrentScore.Value,
        EnemyKilled = new(Statistics.EnemyKilled), HighestCombo = Statistics.MaxCombo,
        Season = DataAccountPlayer.PlayerSurvival?.CurrentSeason ?? 0,
        DataId = DataAccountPlayer.PlayerEventTimes.GetEventTime(GameEventType.SURVIVAL)?.DataId ?? 0,
        HeroesDamage = new(_heroTotalDamages), TotalTimePlay = TotalTimePlay,
    };
}
