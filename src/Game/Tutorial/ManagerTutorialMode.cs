namespace Eightfold;

/// <summary>
/// Tutorial battle of the numbered tutorial, fought while content is downloaded. It teaches one control after another,
/// lasts until the download is complete, and can't be lost.
/// </summary>
public sealed class ManagerTutorialMode : ManagerModeBase
{
    /// <summary>Delay until a dead hero revives automatically.</summary>
    private const float SecondsToRise = 1;

    /// <summary>Duration of the fade to white at the end.</summary>
    private const float SecondsToFade = 4;

    private const float SecondsOfFlare = 3.5f;

    /// <summary>Numbers of the tutorial steps that wait for the hero's appearance, give control to the player, and end the battle.</summary>
    private const int Entrance = 0, Free = 5, Over = 6;

    /// <summary>Wave indices for lessons: before the first wave, and the first wave after all lessons.</summary>
    private const int OnTheWay = -1, Taught = ManageTurnSpawnEnemyTutorial.NUMBER_TURN_LOOP_ENEMIES;

    private static readonly SerializePlayerHero Preset = World.Assets.Get<SerializePlayerHero>("conf/tutorial/tutorial_hero")!;

    private readonly List<ButtonActionTutorial> _buttons = [];
    private readonly Modifier _strength = Preset.BuffOpt.GetModifier();

    private int _level = 1;
    private bool _hasAskedToWait;

    [FromTemplate] private Image FadeScreen { get; set; } = null!;

    /// <summary>Light effect at the edges of the screen, shown when a control is unlocked.</summary>
    [FromTemplate] private VisionAura Aura { get; set; } = null!;

    [FromTemplate] private BattleLessons Lessons { get; set; } = null!;

    /// <summary>Marks where the first fight begins.</summary>
    [FromTemplate] private SceneObject Mark { get; set; } = null!;

    /// <summary>Displayed hero level. It rises with each unlocked control.</summary>
    [FromTemplate] private Text LevelHero { get; set; } = null!;

    protected override StageSpawn Waves { get; } = World.Assets.Get<StageSpawn>("conf/tutorial/stage_spawn")!;

    protected override Modifier Buff => _strength;

    /// <summary>Called by the skip button.</summary>
    public void OnClickSkipBtn() => TutorialManager.Instance.CompleteAllStep();

    public override void ReplayGame() { }

    protected override void OnCreated()
    {
        ModeManager.Instance.CurrentModePlay = TypeMode.TutorialMode;
        HandOver.Map = GameLoaders.MapTutorial.Get<Template>();
        HandOver.UserPlayData = new DataUserPlay { ListPlayerHero = [GivenHeroes.Of(TypeMode.TutorialMode)!] };
        base.OnCreated();
        Mark.Transform.Position = Zones[0].Object.Get<BlockageManager>()!.Blockages[0].Transform.Position;
        foreach (var zone in Zones)
        {
            var waves = new ManageTurnSpawnEnemyTutorial(zone.ListTurnEnemy!.Waves, IsOver, Teach);
            (zone.ListTurnEnemy, zone.MoreTurns) = (new SpawnPointEnemy([]), waves.NextTurn);
        }
        Object.GetAllInChildren(_buttons, includeInactive: true);
        foreach (var button in _buttons) button.LockAction();
    }

    protected override void BeginPlay()
    {
        base.BeginPlay();
        ShowLevel();
        ShowAids(false);
        Start(TellStory());
        this.ChooseQuality();
    }

    protected override void WinGame() => Start(WakeUp());

    /// <summary>Ends the battle if the download is complete. Otherwise the hero revives and the battle continues.</summary>
    protected override void LoseGame()
    {
        if (IsContentHere) WinGame();
        else if (!AskToWait(StandUp)) After(Wait.RealSeconds(SecondsToRise), StandUp);

        void StandUp()
        {
            RevivePlayer(hpPercent: 1);
            ShowLevel();
        }
    }

    private bool IsOver()
    {
        if (IsContentHere) return true;
        AskToWait(static () => { });
        return false;
    }

    private static bool IsContentHere => !AssetBundleController.Instance.IsDownloadingAsset;

    /// <summary>Lets the player choose between waiting for the download and fighting on. Asks only once.</summary>
    /// <returns>Whether the player was asked by this call.</returns>
    private bool AskToWait(Action keepPlaying)
    {
        if (_hasAskedToWait) return false;
        _hasAskedToWait = true;
        TutorialManager.CompleteStep(Over, customNextStepCondition: true);
        MainMenuCanvas.Open<ModuleUITutorialDownloadBoard>(MainMenuPanelType.TutorialDownloadBoard)!.InitData(() =>
        {
            if (IsFinishGame) WinGame();
            else Finish(isWin: true);
        }, keepPlaying);
        return true;
    }

    private IEnumerator<Wait> TellStory()
    {
        var hero = UserInGame.CurrentController;
        hero.Holds.Request(this, Hold.Deaf);
        yield return Wait.For(() => hero.State.IsControl);
        TutorialManager.CompleteStep(Entrance);
        yield return Wait.For(() => TutorialManager.Instance.CurrentStep >= Free || !TutorialManager.IsInThisVariant);
        hero.Holds.Release(this);
        ShowAids(true);
        Teach(OnTheWay);
    }

    /// <summary>Starts the lessons of a wave and unlocks their buttons.</summary>
    private void Teach(int turn)
    {
        Mark.ActiveSelf = turn == OnTheWay;
        if (turn == Taught) LetGo();
        var lessons = Lessons.Teach(turn);
        foreach (var lesson in lessons)
            foreach (var button in _buttons)
                if (button.Action == lesson.Action) Unlock(button);
        if (turn >= 0 && lessons.Count > 0) Aura.Object.Count(1, 0, SecondsOfFlare, Flare);
    }

    private void Unlock(ButtonActionTutorial button)
    {
        button.UnlockAction();
        _level = Math.Max(_level, button.LevelUnlock);
        ShowLevel();
    }

    private void ShowLevel() => LevelHero.Content = $"{_level}";

    /// <summary>Ends the lessons and removes all barriers.</summary>
    private void LetGo()
    {
        Lessons.End();
        foreach (var zone in Zones) zone.Object.Get<BlockageManager>()!.HideBlockages();
    }

    private void Flare(float strength) => (Aura.Enabled, Aura.Color) = (strength > 0, Aura.Color with { A = strength });

    private IEnumerator<Wait> WakeUp()
    {
        FadeScreen.Object.ActiveSelf = true;
        FadeScreen.Object.Count(0, 1, SecondsToFade, alpha => FadeScreen.Color = Color.White with { A = alpha }).InRealTime();
        yield return Wait.RealSeconds(SecondsToFade);
        TutorialManager.CompleteStep(Over, customNextStepCondition: true);
        BackMenu();
    }
}
