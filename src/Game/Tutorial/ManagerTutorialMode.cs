namespace Eightfold;

/// <summary>
/// The first battle of the numbered lessons, fought while newer content comes. It teaches one thing after the other, goes on
/// until all is here, and nobody loses it.
/// </summary>
public sealed class ManagerTutorialMode : ManagerModeBase
{
    /// <summary>He gets up on his own.</summary>
    private const float SecondsToRise = 1;

    /// <summary>The dream ends in white.</summary>
    private const float SecondsToFade = 4;

    private const float SecondsOfFlare = 3.5f;

    /// <summary>The lessons by their numbers: he has come, he may move, it is over.</summary>
    private const int Entrance = 0, Free = 5, Over = 6;

    /// <summary>Before anybody comes, one has to get there. From the last turn that is new on, all is taught.</summary>
    private const int OnTheWay = -1, Taught = ManageTurnSpawnEnemyTutorial.NUMBER_TURN_LOOP_ENEMIES;

    private static readonly SerializePlayerHero Preset = World.Assets.Get<SerializePlayerHero>("conf/tutorial/tutorial_hero")!;

    private readonly List<ButtonActionTutorial> _buttons = [];
    private readonly Modifier _strength = Preset.BuffOpt.GetModifier();

    private int _level = 1;
    private bool _hasAskedToWait;

    [FromTemplate] private Image FadeScreen { get; set; } = null!;

    /// <summary>Burns at the edges of the dream whenever a power wakes in him.</summary>
    [FromTemplate] private VisionAura Aura { get; set; } = null!;

    [FromTemplate] private BattleLessons Lessons { get; set; } = null!;

    /// <summary>Shines where it begins.</summary>
    [FromTemplate] private SceneObject Mark { get; set; } = null!;

    /// <summary>Of the hero: he remembers more and more.</summary>
    [FromTemplate] private Text LevelHero { get; set; } = null!;

    protected override StageSpawn Waves { get; } = World.Assets.Get<StageSpawn>("conf/tutorial/stage_spawn")!;

    protected override Modifier Buff => _strength;

    /// <summary>Called by the button.</summary>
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

    /// <summary>Who dies in a dream wakes up, or goes on with it as long as there is nothing to wake up to.</summary>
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

    /// <summary>There is nothing left to learn. Whoever doesn't want to wait for the rest of the content fights on.</summary>
    /// <returns>Whether he was asked: that happens once.</returns>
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

    /// <summary>What belongs to a turn can be done from then on.</summary>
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

    /// <summary>He has the whole wood to fight in, and nobody tells him how.</summary>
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
