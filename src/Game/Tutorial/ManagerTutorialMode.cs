namespace Eightfold;

/// <summary>
/// First battle of the numbered tutorial (see <see cref="TutorialManager"/>), fought while content is downloaded. It
/// teaches one control after another, lasts until the download is complete, and can't be lost.
/// </summary>
public sealed class ManagerTutorialMode : ManagerModeBase
{
    /// <summary>Delay until a dead hero revives automatically.</summary>
    private const float ReviveDelaySeconds = 1;

    /// <summary>Duration of the fade to white at the end.</summary>
    private const float EndFadeSeconds = 4;

    private const float AuraSeconds = 3.5f;

    /// <summary>Numbers of the tutorial steps that wait for the hero's appearance, give control to the player, and end the battle.</summary>
    private const int EntranceStep = 0, PlayerControlStep = 5, EndStep = 6;

    /// <summary>Wave indices for lessons: before the first wave, and the wave with the last lesson.</summary>
    private const int BeforeFirstWave = -1, LastLessonWave = TutorialWaves.FirstRepeatedWave;

    private static readonly HeroPreset Preset = World.Assets.Get<HeroPreset>("conf/tutorial/tutorial_hero")!;

    private readonly List<TutorialButtonLock> _buttonLocks = [];
    private readonly Modifier _heroModifier = Preset.Bonuses.GetModifier();

    /// <summary>Displayed hero level, which rises with each unlocked control.</summary>
    private int _level = 1;
    private bool _hasAskedToWait;

    [FromTemplate] private Image FadeScreen { get; set; } = null!;

    /// <summary>Light effect at the edges of the screen, shown when a control is unlocked.</summary>
    [FromTemplate] private VisionAura Aura { get; set; } = null!;

    [FromTemplate] private BattleTutorial Lessons { get; set; } = null!;

    /// <summary>Skips the battle. Activated when the controls appear, so that it can't be pressed before.</summary>
    [FromTemplate] private SceneObject SkipButton { get; set; } = null!;

    /// <summary>Marks where the first fight begins.</summary>
    [FromTemplate] private SceneObject Mark { get; set; } = null!;

    /// <summary>Displayed hero level. It rises with each unlocked control.</summary>
    [FromTemplate] private Text LevelHero { get; set; } = null!;

    protected override StageSpawn Waves { get; } = World.Assets.Get<StageSpawn>("conf/tutorial/stage_spawn")!;

    protected override Modifier Buff => _heroModifier;

    /// <summary>Called by the skip button.</summary>
    public void OnClickSkipBtn() => TutorialManager.Instance.CompleteAllStep();

    public override void Restart() { }

    protected override void OnCreated()
    {
        ModeManager.Instance.CurrentMode = TypeMode.TutorialMode;
        BattleParameters.Map = GameAssetPaths.MapTutorial.Get<Template>();
        BattleParameters.PlayerTeam = new TeamData { Heroes = [PresetHeroes.ForMode(TypeMode.TutorialMode)!] };
        base.OnCreated();
        Mark.Transform.Position = Arenas[0].Object.Get<ArenaBarriers>()!.Barriers[0].Transform.Position;
        foreach (var arena in Arenas)
        {
            var waves = new TutorialWaves(arena.WavePlan!.Waves, CanEnd);
            (arena.WavePlan, arena.GetExtraWave, arena.WaveStarting) = (new ZoneSpawn([]), waves.GetWave, StartLessons);
        }
        Object.GetAllInChildren(_buttonLocks, includeInactive: true);
        foreach (var button in _buttonLocks) button.Lock();
    }

    protected override void StartFight()
    {
        base.StartFight();
        ShowLevel();
        ShowHud(false);
        Start(RunIntro());
        this.DetectQuality();
    }

    protected override void OnWon() => Start(FadeOutAndReturn());

    /// <summary>Ends the battle if the download is complete. Otherwise the hero revives and the battle continues.</summary>
    protected override void OnLost()
    {
        if (IsDownloadComplete) OnWon();
        else if (!OfferToWait(StandUp)) After(Wait.RealSeconds(ReviveDelaySeconds), StandUp);

        void StandUp()
        {
            ReviveHeroes(healthFraction: 1);
            ShowLevel();
        }
    }

    private bool CanEnd()
    {
        if (IsDownloadComplete) return true;
        OfferToWait(static () => { });
        return false;
    }

    private static bool IsDownloadComplete => !AssetBundleController.Instance.IsDownloading;

    /// <summary>Lets the player choose between waiting for the download and fighting on. Asks only once.</summary>
    /// <returns>Whether the player was asked by this call.</returns>
    private bool OfferToWait(Action onKeepPlaying)
    {
        if (_hasAskedToWait) return false;
        _hasAskedToWait = true;
        TutorialManager.CompleteStep(EndStep, usesAlternative: true);
        MainMenuCanvas.Open<ModuleUITutorialDownloadBoard>(PanelType.ContentDownloadProgress)!.SetCallbacks(() =>
        {
            if (IsFightInactive) OnWon();
            else Finish(isWin: true);
        }, onKeepPlaying);
        return true;
    }

    private IEnumerator<Wait> RunIntro()
    {
        var hero = PlayerTeam.CurrentHero;
        hero.Statuses.Request(this, UnitStatus.InputBlocked);
        yield return Wait.For(() => hero.State.IsControlled);
        TutorialManager.CompleteStep(EntranceStep);
        yield return Wait.For(() => TutorialManager.Instance.CurrentStep >= PlayerControlStep || !TutorialManager.HasNumberedTutorial);
        hero.Statuses.Release(this);
        SkipButton.ActiveSelf = true;
        ShowHud(true);
        StartLessons(BeforeFirstWave);
    }

    /// <summary>Starts the lessons of a wave and unlocks their buttons.</summary>
    private void StartLessons(int waveIndex)
    {
        Mark.ActiveSelf = waveIndex == BeforeFirstWave;
        if (waveIndex == LastLessonWave) EndEarlierLessons();
        var lessons = Lessons.AddLessons(waveIndex);
        foreach (var lesson in lessons)
            foreach (var button in _buttonLocks)
                if (button.Action == lesson.Action) Unlock(button);
        if (waveIndex >= 0 && lessons.Count > 0) Aura.Object.AnimateNumber(1, 0, AuraSeconds, SetAuraStrength);
    }

    private void Unlock(TutorialButtonLock button)
    {
        button.Unlock();
        _level = Math.Max(_level, button.UnlockLevel);
        ShowLevel();
    }

    private void ShowLevel() => LevelHero.Content = $"{_level}";

    /// <summary>Ends the lessons of the previous waves and removes all barriers.</summary>
    private void EndEarlierLessons()
    {
        Lessons.CompleteAll();
        foreach (var arena in Arenas) arena.Object.Get<ArenaBarriers>()!.Retract();
    }

    private void SetAuraStrength(float strength) => (Aura.Enabled, Aura.Color) = (strength > 0, Aura.Color with { A = strength });

    private IEnumerator<Wait> FadeOutAndReturn()
    {
        FadeScreen.Object.ActiveSelf = true;
        FadeScreen.Object.AnimateNumber(0, 1, EndFadeSeconds, alpha => FadeScreen.Color = Color.White with { A = alpha }).InRealTime();
        yield return Wait.RealSeconds(EndFadeSeconds);
        TutorialManager.CompleteStep(EndStep, usesAlternative: true);
        ReturnToHub();
    }
}
