using R3;

namespace Eightfold;

/// <summary>Survival run: waves of enemies until all heroes are dead. Progress is saved every other wave, in case the game is closed.</summary>
public sealed class ManagerSurvivalMode : ManagerModeBase
{
    private const int WavesBetweenSaves = 2;

    /// <summary>Waves from which the music gets a medium and the maximum intensity.</summary>
    private const int MediumIntensityWave = 6, MaxIntensityWave = 16;

    private readonly Dictionary<int, long> _damageByHero = [];
    private SurvivalWaveSequence _waves = null!;
    private bool _isResultReported;

    /// <summary>Number of the current wave. Until the run's first wave has started, it's one less than that wave's number.</summary>
    public ReactiveProperty<int> CurrentWave { get; } = new(SurvivalRuns.StartWave - 1);

    public ReactiveProperty<float> CurrentScore { get; } = new(SurvivalRuns.StartScore);

    public override float MinMusicIntensity => CurrentWave.Value >= MaxIntensityWave ? 1 : CurrentWave.Value >= MediumIntensityWave ? 0.6f : 0.2f;

    public override string LeaveWarning => "survival_leave".Localize();

    protected override StageSpawn Waves => AssetPaths.SurvivalSpawn.Get(BattleParameters.MapOrFloorId)!;

    protected override GameEventType? Event => GameEventType.SURVIVAL;

    protected override HubRequest ReturnScreen => HubRequest.OpenSurvival;

    protected override Modifier Buff => TalentBonuses.Of(DataAccountPlayer.PlayerSurvival);

    private static SurvivalScoreFactors ScoreFactors => AssetPaths.SurvivalScoreFactors.Get(BattleParameters.MapOrFloorId)!;

    public override void ReturnToHub()
    {
        SaveUnfinishedRun();
        base.ReturnToHub();
    }

    /// <summary>Restarts the run. The ticket is already paid.</summary>
    public override void Restart()
    {
        if (TryBeginLeaving()) MapLevelManager.Instance.StartSurvival(BattleParameters.MapOrFloorId);
    }

    protected override void OnCreated()
    {
        // Default battle for developers who start the scene directly.
        if (BattleParameters.Map is null) BattleParameters.PrepareSurvival(SurvivalBattles.MapId);
        _waves = new SurvivalWaveSequence(Waves, AssetPaths.SurvivalWaveRules.Get(BattleParameters.MapOrFloorId)!);
        _waves.SkipTo(SurvivalRuns.StartWave);
        base.OnCreated();
        foreach (var arena in Arenas)
            (arena.WavePlan, arena.GetExtraWave, arena.WaveStarting) = (new ZoneSpawn([]), _ => _waves.NextWave(), _ => BeginWave());
        BattleSignals.EnemyKilled.Listen(this, enemy => CurrentScore.Value += ScoreFactors.GetEnemyFactor(enemy.Id) * CurrentWave.Value);
        foreach (var hero in PlayerTeam.Heroes)
        {
            _damageByHero[hero.Id] = 0;
            hero.CombatEvents.Subscribe(CharacterEventType.OnDealDamageAll, (_, damage) => _damageByHero[hero.Id] += (long)damage!.Total);
        }
        SurvivalHandler.SaveProgress(CreateReport());
    }

    /// <summary>Lets enemies attack at once, without having to notice the hero.</summary>
    protected override void OnEveryFrame()
    {
        foreach (var arena in Arenas) arena.AlertEnemies(PlayerTeam.CurrentHero);
        base.OnEveryFrame();
    }

    /// <summary>Survival can't be won: the run ends like a defeat.</summary>
    protected override void OnWon() => OnLost();

    protected override void OnAppQuitting() => SaveUnfinishedRun();

    protected override void OnLost()
    {
        _isResultReported = true;
        var run = CreateReport();
        run.Statistics = Statistics.CreateReport();
        SurvivalHandler.ReportResult(run, reward => OpenResult().Show(run, reward), refused: ReturnToHub);
    }

    /// <summary>Saves a run whose result isn't reported yet. The home screen then pays its rewards.</summary>
    private void SaveUnfinishedRun()
    {
        if (_isResultReported) return;
        var run = CreateReport();
        SurvivalHandler.SaveProgress(run);
        // Saved progress has no statistics, but the result that the home screen reports does.
        run.Statistics = Statistics.CreateReport();
    }

    private void BeginWave()
    {
        CurrentWave.Value++;
        foreach (var arena in Arenas) arena.WaveTimeout = SurvivalWaveSequence.TimeoutOf(CurrentWave.Value);
        if (CurrentWave.Value % WavesBetweenSaves == 0) SurvivalHandler.SaveProgress(CreateReport());
    }

    private ModuleUISurvivalResult OpenResult()
    {
        ShowHud(false);
        return MainMenuCanvas.Open<ModuleUISurvivalResult>(PanelType.SurvivalBattleResult)!;
    }

    private SurvivalRunMessage CreateReport() => new()
    {
        CurrentWave = Math.Max(CurrentWave.Value, SurvivalRuns.StartWave), Score = (int)CurrentScore.Value,
        KillsByEnemy = new(Statistics.KillsByEnemyId), HighestCombo = Statistics.MaxCombo,
        Season = DataAccountPlayer.PlayerSurvival?.CurrentSeason ?? 0,
        DataId = DataAccountPlayer.PlayerEventTimes.GetRun(GameEventType.SURVIVAL)?.DataId ?? 0,
        DamageByHero = new(_damageByHero), DurationSeconds = FightSeconds,
    };
}
