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

    private static readonly SerializePlayerHero Preset = World.Assets.Get<SerializePlayerHero>("conf/tutorial/tutorial_hero")!;

    private readonly List<ButtonActionTutorial> _buttons = [];
    private readonly Modifier _strength = Preset.BuffOpt.GetModifier();

    private bool _hasAskedToWait;

    [FromTemplate] private Image FadeScreen { get; set; } = null!;

    /// <summary>Burns at the edges of the dream whenever a power wakes in him.</summary>
    [FromTemplate] private VisionAura Aura { get; set; } = null!;

    [FromTemplate] private BattleLessons Lessons { get; set; } = null!;

    protected override StageSpawn Waves { get; } = World.Assets.Get<StageSpawn>("conf/tutorial/stage_spawn")!;

    protected override Modifier Buff => _strength;

    /// <summary>Called by the button.</summary>
    public void OnClickSkipBtn() => TutorialManager.Instance.CompleteAllStep();

    public override void ReplayGame() { }

    protected override void OnCreated()
    {
        ModeManager.Instance.CurrentModePlay = TypeMode.TutorialMode;
        HandOver.Map = Loaders.MapTutorial.Get<Template>();
        HandOver.UserPlayData = new DataUserPlay { ListPlayerHero = [GivenHeroes.Of(TypeMode.TutorialMode)!] };
        base.OnCreated();
        foreach (var zone in Zones)
        {
            var waves = new ManageTurnSpawnEnemyTutorial(zone.ListTurnEnemy!.TurnEnemy, IsOver, Teach);
            (zone.ListTurnEnemy, zone.MoreTurns) = (new SpawnPointEnemy([]), waves.NextTurn);
        }
        Object.GetAllInChildren(_buttons, includeInactive: true);
        foreach (var button in _buttons) button.LockAction();
    }

    protected override void BeginPlay()
    {
        base.BeginPlay();
        Start(TellStory());
    }

    protected override void WinGame() => Start(WakeUp());

    /// <summary>In a dream one can't die.</summary>
    protected override void LoseGame()
    {
        if (IsContentHere || !AskToWait(StandUp)) After(Wait.RealSeconds(SecondsToRise), StandUp);

        void StandUp() => RevivePlayer(hpPercent: 1);
    }

    private bool IsOver()
    {
        if (IsContentHere) return true;
        AskToWait(UtilityGame.UnPauseGame);
        return false;
    }

    private static bool IsContentHere => !AssetBundleController.Instance.IsDownloadingAsset;

    /// <summary>There is nothing left to learn. Whoever doesn't want to wait for the rest of the content fights on.</summary>
    /// <returns>Whether he was asked: that happens once.</returns>
    private bool AskToWait(Action keepPlaying)
    {
        if (_hasAskedToWait) return false;
        _hasAskedToWait = true;
        UtilityGame.PauseGame();
        TutorialManager.CompleteStep(Over, customNextStepCondition: true);
        MainMenuCanvas.Open<ModuleUITutorialDownloadBoard>(MainMenuPanelType.TutorialDownloadBoard)!.InitData(() =>
        {
            UtilityGame.UnPauseGame();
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
    }

    /// <summary>What belongs to a turn can be done from then on.</summary>
    private void Teach(int turn)
    {
        var lessons = Lessons.Teach(turn);
        foreach (var lesson in lessons)
            foreach (var button in _buttons)
                if (button.Action == lesson.Action) button.UnlockAction();
        if (lessons.Count > 0) Aura.Object.Count(1, 0, SecondsOfFlare, Flare);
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
