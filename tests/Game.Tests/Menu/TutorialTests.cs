/*
 * Plays the tutorial in a simulated world, from single steps to a run through the whole sequence.
 * StartTutorial builds an account at a given step, loads the home scene and waits for the hub; a
 * test then changes the account or the step, posts events or presses keys, and lets frames pass.
 * The tutorial managers, panels and account are reached through static members, so anything that
 * StartTutorial sets must be altered after it. Many checks look at the blocking canvas, the
 * overlay that darkens the screen around the highlighted target.
 */
namespace Eightfold.Tests;

/// <summary>Plays through the tutorial by triggering only what each step waits for.</summary>
public sealed class TutorialTests : IDisposable
{
    /// <summary>20 seconds.</summary>
    private const int MaxFramesPerStep = 60 * 20;

    /// <summary>Enough to enhance a weapon.</summary>
    private const int Gold = 1000;

    /// <summary>Targets that the screens find by name instead of by path.</summary>
    private static readonly string[] NamedTargets = ["next", "fight", "team", "weapon", "enhance", "back"];

    private readonly GameWorld _world = new();

    /// <summary>
    /// Asks for the current canvas on each use, so no panel manager of an earlier test is kept.
    /// </summary>
    private static PanelManager Panels => MainMenuCanvas.Instance!.Panels;

    private static TutorialManager Tutorial => TutorialManager.Instance;

    /// <summary>
    /// The child exists even while nothing is highlighted, so tests look at IsActive before they
    /// rely on what it shows.
    /// </summary>
    private static SceneObject BlockingCanvas => Tutorial.Object.Child("blockingCanvas")!;

    /// <summary>Whether presses are blocked. The overlay still fades out afterwards.</summary>
    private static bool IsBlocking => BlockingCanvas.IsActive && BlockingCanvas.Get<UiGroup>()!.TakesPointer;

    private static List<TutorialStep> Steps => GameAssetPaths.TutorialData.Get()!.Steps;

    public void Dispose() => _world.Dispose();

    /// <summary>Each step ends by its own event, and leads to the last step in the end.</summary>
    [Fact]
    public void EveryTutorialStepLeadsToTheNext()
    {
        StartTutorial(step: 8);
        // A slow reader: the home screen has appeared in the meantime.
        _world.Step(60 * 6);
        var completedSteps = new HashSet<int>();
        // The budget covers the whole run, not each step: 1200 * 10 = 12000 frames. If it runs
        // out, the message names the step that is stuck.
        for (var framesLeft = MaxFramesPerStep * 10; !TutorialManager.IsCompleted; framesLeft--)
        {
            Assert.True(framesLeft > 0, $"lesson {Tutorial.CurrentStep} never ends");
            // Noted before the step is acted on, once per frame, with repeats dropped by the set.
            // A step that begins and ends between two frames isn't noted.
            completedSteps.Add(Tutorial.CurrentStep);
            CompleteStep(Tutorial.StepData!);
            _world.Step(1);
        }
        // Lists the steps from 8 to 107 that were never seen. Those in the fixed list are
        // accepted, and so are steps with the condition Pass. A number that is in none of these
        // groups and not in the tutorial data makes Find return null, and the test fails with an
        // exception.
        Assert.Equal([], Enumerable.Range(8, 100).Except(completedSteps).Except([19, 39, 55, 56, 60, 82, 83, 89])
            .Where(step => Steps.Find(lesson => lesson.StepId == step)!.Condition != LessonCondition.Pass));
        Assert.False(IsBlocking);
    }

    [Fact]
    public void DefeatInTutorialGivesFreeRevive()
    {
        StartTutorial(step: 22);
        // Sets the step directly instead of playing up to it. A defeat at 35 leads to step 39.
        Tutorial.CurrentStep = 35;
        TutorialManager.OnFightEnded(isWon: false);
        Assert.True(TutorialManager.IsStep(39));
        // At step 38 a defeat doesn't change the outcome of the step but makes revivals free,
        // which is why the flag is checked both before and after it.
        Tutorial.CurrentStep = 38;
        Assert.False(TutorialManager.AreRevivalsFree);
        TutorialManager.OnFightEnded(isWon: false);
        Assert.True(TutorialManager.AreRevivalsFree);
        TutorialManager.OnRevived();
        Assert.True(TutorialManager.IsStep(38));
        // A defeat followed by a victory, without a revival in between, must still lead on to step
        // 40.
        TutorialManager.OnFightEnded(isWon: false);
        TutorialManager.OnFightEnded(isWon: true);
        Assert.True(TutorialManager.IsStep(40));
    }

    /// <summary>Only one of the events completes a step, and it completes no further steps.</summary>
    [Fact]
    public void EachStepIsCompletedByItsOwnEventOnly()
    {
        StartTutorial(step: TutorialManagerNew.SecondStageStep);
        _world.Step(5);
        // The victory isn't recorded in the account yet.
        BattleParameters.Instance.PrepareCampaign(DifficultyLevel.Normal, mapId: 1, stageId: 2, battleId: 0);
        // The event for changed equipment carries only the hero index, so the weapon has to be in
        // the account before the event is posted.
        DataAccountPlayer.PlayerHeroes!.Heroes[0].SetEquipment((int)EquipmentType.Weapon, new EquipmentPiece { UId = 1, Id = 1001 });
        // The position in the array is the offset from SecondStageStep: the event at index 2
        // completes SecondStageStep + 2. A new event must be inserted at the place of its step.
        Action[] events =
        [
            () => TutorialManagerNew.Instance.CompleteStep(TutorialManagerNew.SecondStageStep),
            () => BagSignals.HeroEquipmentChanged.Post(0),
            BagSignals.GearEnhanced.Post,
            () => TutorialManagerNew.Instance.CompleteStep(TutorialManagerNew.NextStageStep),
        ];
        for (var step = 0; step < events.Length; step++)
        {
            // All the other events come first, those of past steps as well as later ones. At index
            // 1, for example, events 0, 2 and 3 are posted and the step must stay at
            // SecondStageStep + 1.
            for (var otherStep = 0; otherStep < events.Length; otherStep++)
                if (otherStep != step) events[otherStep]();
            Assert.Equal(TutorialManagerNew.SecondStageStep + step, TutorialManagerNew.CurrentStep);
            events[step]();
            // Exactly one step further: an event that also completed the following step would fail
            // here.
            Assert.Equal(TutorialManagerNew.SecondStageStep + step + 1, TutorialManagerNew.CurrentStep);
        }
        _world.Step(2);
        Assert.False(IsBlocking);
    }

    /// <summary>Otherwise the tutorial would never let the player leave the forge.</summary>
    [Theory]
    [InlineData(0, TutorialManagerNew.NextStageStep)]
    [InlineData(Gold, TutorialManagerNew.EnhanceStep)]
    public void EnhancingIsSkippedWithoutGold(int gold, int expected)
    {
        StartTutorial(step: TutorialManagerNew.EquipStep);
        // StartTutorial gives the account 1000 gold, so the amount of the row must be set
        // afterwards. With 0 the equipped weapon leads straight to NextStageStep, with 1000 to
        // EnhanceStep.
        DataAccountPlayer.PlayerBasicInfo!.Money[MoneyType.Gold] = gold;
        DataAccountPlayer.PlayerHeroes!.Heroes[0].SetEquipment((int)EquipmentType.Weapon, new EquipmentPiece { UId = 1, Id = 1001 });
        BagSignals.HeroEquipmentChanged.Post(0);
        Assert.Equal(expected, TutorialManagerNew.CurrentStep);
    }

    /// <summary>The back key closes a dialog, but doesn't leave a tutorial step on the home screen. In a battle it works as usual.</summary>
    [Fact]
    public void BackKeyDoesNotLeaveTutorial()
    {
        StartTutorial(step: TutorialManagerNew.SecondStageStep);
        Panels.OpenInPlace(PanelType.EquipmentScreen);
        PressBack();
        Assert.Equal(PanelType.EquipmentScreen, Panels.CurrentPanel);
        // Only the name of the current scene changes, no battle is loaded. This is enough to let
        // the back key through.
        SceneManager.Instance.CurrentScene = SceneName.gameplayPVEMode;
        Tutorial.ShowDialog(heroId: 0, "lesson_fight");
        PressBack();
        // One press closes the dialog and nothing else: the screen behind it stays open until the
        // next press without a dialog.
        Assert.Equal((false, PanelType.EquipmentScreen), (Tutorial.IsSpeaking, Panels.CurrentPanel));
        // Confirmation keys close a dialog too, even if the player tries the movement keys before.
        Tutorial.ShowDialog(heroId: 0, "lesson_fight");
        _world.Step(60);
        // Right and Down mustn't move the focus away from the dialog, so that Space still closes
        // it. The tutorial step stays the same, as closing a dialog doesn't complete it.
        foreach (var key in (ReadOnlySpan<Key>)[Key.Right, Key.Down, Key.Space]) Press(key);
        Assert.Equal((false, TutorialManagerNew.SecondStageStep), (Tutorial.IsSpeaking, TutorialManagerNew.CurrentStep));
        PressBack();
        Assert.Equal(PanelType.MainScreen, Panels.CurrentPanel);
    }

    /// <summary>The arrow keys first select the highlighted button, not the button that skips the tutorial.</summary>
    [Theory]
    [InlineData(Key.Enter)]
    [InlineData(Key.Right, Key.Enter)]
    public void KeysClickHighlightedButton(params Key[] keys)
    {
        StartTutorial(step: TutorialManagerNew.EquipStep);
        _world.StepUntil(() => BlockingCanvas.IsActive);
        // The canvas becomes active before it has faded in, so the keys wait for another second.
        _world.Step(60);
        foreach (var key in keys) Press(key);
        // The click opens the equipment screen, but the step stays, because it waits for a weapon
        // to be equipped and not for the screen.
        Assert.Equal((PanelType.EquipmentScreen, TutorialManagerNew.EquipStep), (Panels.CurrentPanel, TutorialManagerNew.CurrentStep));
    }

    /// <summary>The first chest asks for a wish list, when the player may not know any other heroes yet.</summary>
    [Fact]
    public void DefaultWishListIncludesOwnedHeroes()
    {
        StartTutorial(step: TutorialManagerNew.CompletedStep);
        // Replaces the heroes 0 and 1 from StartTutorial. Hero 3 is now owned and hero 1 isn't, so
        // the selection 0, 1, 3 consists of both owned heroes and one that fills the list.
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0), new PlayerHero(3)] };
        DataAccountPlayer.PlayerShop = new PlayerShop();
        var cards = MenuScene.FindActive<WishListCard>(Panels.OpenOver(PanelType.WishListScreen)!.Object);
        Assert.Equal([0, 1, 3], cards.Where(card => card.Object.Get<Toggle>()!.On).Select(card => card.HeroId));
    }

    /// <summary>The target has to exist on its screen, but may be inactive.</summary>
    [Fact]
    public void EveryTutorialTargetExists()
    {
        StartTutorial(step: TutorialManagerNew.CompletedStep);
        // Skips steps without a target and those with a named target, then looks up the rest on
        // their own panel, which is created if necessary. A path is cut before its first part that
        // starts with a digit: "bag/list/3/icon" is looked up as "bag/list". The query runs only
        // when the assertion below reads it.
        var missing = Steps.Where(lesson => lesson.TargetPath.Length > 0 && !NamedTargets.Contains(lesson.TargetPath))
            .Where(lesson => MenuPanel.Find(Panels.GetOrCreatePanel(lesson.Panel)!.Object, GetListPath(lesson.TargetPath)) == null)
            .Select(lesson => $"{lesson.StepId}: {lesson.Panel}/{lesson.TargetPath}");
        Assert.Equal([], missing);

        // List items are created later, so only the list itself is checked.
        static string GetListPath(string path) => string.Join('/', path.Split('/').TakeWhile(static part => !char.IsDigit(part[0])));
    }

    /// <summary>Each demonstration has a clip with valid animations, and can only be closed after it was shown.</summary>
    [Fact]
    public void EveryDemonstrationPlays()
    {
        StartTutorial(step: TutorialManagerNew.CompletedStep);
        // Gathers the lessons of three ids and keeps those that require at least one use.
        var demonstrations = new[] { CampaignConfig.FirstStageId, 110104, 6 }
            .SelectMany(GameAssetPaths.BattleLessons.Get()!.GetLessons).Where(demonstration => demonstration.RequiredUses > 0);
        foreach (var demonstration in demonstrations)
        {
            var clip = GameAssetPaths.LessonClips.Get()!.GetSteps(demonstration.Action);
            Assert.True(clip.Count > 0, demonstration.Action);
            var panel = MainMenuCanvas.Open<ControlDemonstration>(PanelType.ControlDemonstration)!;
            panel.Play(demonstration);
            // This first attempt to close comes too early. The panel has to stay open and the game
            // has to stay paused at time scale 0.
            panel.Close();
            Assert.Equal((PanelType.ControlDemonstration, 0), (Panels.CurrentPanel, World.Time.Scale.Value));
            // Waits until two seconds after the start of the last clip step, at 60 frames per
            // second. If that step starts at 3 seconds, 300 frames pass. Afterwards closing works
            // and time runs at scale 1 again.
            _world.Step((int)(60 * (clip[^1].StartSeconds + 2)));
            panel.Close();
            Assert.Equal((PanelType.MainScreen, 1), (Panels.CurrentPanel, World.Time.Scale.Value));
        }
        // Problems during playback are only logged, so they are checked here for all
        // demonstrations together.
        Assert.Equal([], _world.LoggedProblems);
    }

    /// <summary>The gap in the blocking canvas follows its target. Without the target, nothing is blocked.</summary>
    [Fact]
    public void HighlightFollowsItsTarget()
    {
        StartTutorial(step: TutorialManagerNew.SecondStageStep);
        var campaignButton = World.Scenes.Find<ModuleUIMain>()!.CampaignButton;
        var frame = (UiTransform)BlockingCanvas.Child("focusImageRect")!.Transform;
        for (var i = 0; i < 120; i++)
        {
            _world.Step(1);
            if (!BlockingCanvas.IsActive) continue;
            // Button and gap have different parents, so both centres are converted to the space of
            // the canvas before they are compared.
            var element = campaignButton.ConvertTo((UiTransform)BlockingCanvas.Transform, campaignButton.Area.Center);
            var gap = frame.ConvertTo((UiTransform)BlockingCanvas.Transform, frame.Area.Center);
            Assert.True((element - gap).Length() < 1, $"frame {i}: {element} and {gap}");
        }
        // The loop skips frames without an overlay. This makes sure that it was active in the end,
        // so the comparison has really taken place.
        Assert.True(BlockingCanvas.IsActive);
        campaignButton.Object.ActiveSelf = false;
        // Two frames are enough to stop blocking presses, though not for the fade, which is why
        // IsBlocking is asked instead of IsActive.
        _world.Step(2);
        Assert.False(IsBlocking);
    }

    /// <summary>In the forge, the text is about items in the bag.</summary>
    [Fact]
    public void TutorialTextDoesNotCoverItsSubject()
    {
        StartTutorial(step: 22);
        // The forge must be open before the step is set, because the step highlights something on
        // the screen that is shown.
        ForgeScreen.Open(ForgeMode.Enhance, DataAccountPlayer.PlayerInventory!.Equipments[0]);
        Tutorial.CurrentStep = 78;
        _world.StepUntil(() => BlockingCanvas.IsActive);
        _world.Step(60);
        var crystals = MenuScene.FindActive<InventoryCell>(Panels.GetCurrentPanel()!.Object).FindAll(static cell => cell.Entry != null);
        // Without any filled cell the last assertion would pass without having compared anything.
        Assert.NotEmpty(crystals);
        var textArea = GetArea(BlockingCanvas.Child("words")!);
        Assert.DoesNotContain(crystals, crystal => GetArea(crystal.Object).Overlaps(textArea));
    }

    [Fact]
    public void TutorialTextStaysInsideResizedWindow()
    {
        StartTutorial(step: 22);
        ((NullGraphics)World.Painter.Graphics).WindowSize = new(960, 1080);
        Panels.OpenInPlace(PanelType.BattleResultPopup);
        Tutorial.CurrentStep = 41;
        // The text is laid out completely in the narrow, tall window first. Only then does the
        // window change, so the test covers moving a text that is already visible.
        _world.StepUntil(() => BlockingCanvas.IsActive);
        _world.Step(60);
        ((NullGraphics)World.Painter.Graphics).WindowSize = new(1280, 720);
        _world.Step(60);
        var (textArea, window) = (GetArea(BlockingCanvas.Child("words")!), GetArea(BlockingCanvas));
        // An area equals its intersection with the window only if it lies completely inside.
        Assert.Equal(textArea, textArea.Intersect(window));
    }

    /// <summary>It ends the tutorial, and appears later than the dark screen around it.</summary>
    [Fact]
    public void SkipButtonCannotBePressedBeforeItAppears()
    {
        StartTutorial(step: 22);
        var skipButton = BlockingCanvas.Child("words")!.Child("skipButton")!.Get<Button>()!;
        // The condition is evaluated again and again while the world steps, so the assertion in it
        // watches the whole fade and not just its end.
        _world.StepUntil(() =>
        {
            Assert.False(skipButton.IsPressable && skipButton.Rect.Alpha == 0);
            return skipButton.IsActive && skipButton.Rect.Alpha == 1;
        });
        Assert.True(skipButton.IsPressable);
    }

    /// <summary>The step waits for the reward animation, however long that takes. The dark screen doesn't flash during a short wait.</summary>
    [Fact]
    public void TutorialWaitsForRewardAnimation()
    {
        StartTutorial(step: 22);
        _world.StepUntil(() => TutorialManager.IsStep(23) && BlockingCanvas.IsActive);
        _world.Step(60);
        // Stands in for a running reward animation.
        PopupManager.Instance.IsInputLocked = true;
        _world.Step(3);
        // After 3 frames the dark screen must still be almost opaque, as a short wait mustn't make
        // it flicker. After ten seconds it must let presses through.
        Assert.True(BlockingCanvas.IsActive && BlockingCanvas.Get<UiGroup>()!.Alpha > 0.9f);
        _world.Step(60 * 10);
        Assert.False(IsBlocking);
        PopupManager.Instance.IsInputLocked = false;
        _world.Step(2);
        // The same step continues within two frames: waiting neither completes nor restarts the
        // tutorial.
        Assert.True(TutorialManager.IsStep(23) && BlockingCanvas.IsActive);
    }

    /// <summary>The skip button appears with the controls, after the first dialogs.</summary>
    [Fact]
    public void FirstBattleCannotBeSkippedByAccident()
    {
        StartTutorial(step: 0);
        World.Scenes.Load(nameof(SceneName.gameplayTutorial));
        _world.StepUntil(() => ManagerModeBase.Instance is not null);
        var skipButton = ManagerModeBase.Instance!.Object.Child("leaving/skipButton")!.Get<Button>()!;
        _world.StepUntil(() =>
        {
            Assert.False(skipButton.IsPressable && skipButton.Rect.Alpha == 0);
            // Nobody presses anything here, so each dialog line is closed in code. Otherwise the
            // dialogs would stay open and the skip button would never appear.
            TutorialManager.CloseDialogLine();
            return skipButton.IsPressable && skipButton.Rect.Alpha == 1;
        });
    }

    [Fact]
    public void DefeatInFirstBattleContinuesTutorial()
    {
        StartTutorial(step: 0);
        World.Scenes.Load(nameof(SceneName.gameplayTutorial));
        // The pattern is also false while there is no instance, so this waits for the battle to
        // load and then for the fight to begin.
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false });
        Tutorial.CurrentStep = 6;
        // A lost first battle isn't repeated: from step 6 the tutorial goes on at step 8 in the
        // hub.
        ManagerModeBase.Instance!.Finish(isWin: false);
        _world.StepUntil(() => TutorialManager.IsStep(8) && HubScene.Instance is not null);
    }

    /// <summary>The last waves repeat until the battle ends. Without them, the waves run out.</summary>
    [Theory]
    [InlineData(9, new[] { 0, 1, 2, 3, 4, 5, 6, 7, 8, 6, 7, 8, 6 })]
    [InlineData(6, new[] { 0, 1, 2, 3, 4, 5 })]
    public void LastWavesOfFirstBattleRepeat(int waveCount, int[] expected)
    {
        // The waves are empty lists that can't be told apart by content, so they are recognised by
        // reference below.
        var allWaves = Enumerable.Range(0, waveCount).Select(_ => new List<EnemySpawn>()).ToList();
        var waveIndices = new List<int>();
        // The battle counts as over once 13 waves were taken. With 9 waves, requests 0 to 8 return
        // them in order, then 9, 10 and 11 return 6, 7 and 8 again, and 12 returns 6. With 6 waves
        // nothing repeats and request 6 already gives null.
        var spawner = new TutorialWaves(allWaves, () => waveIndices.Count == 13);
        while (spawner.GetWave(waveIndices.Count) is { } wave) waveIndices.Add(allWaves.FindIndex(candidate => ReferenceEquals(candidate, wave)));
        Assert.Equal(expected, waveIndices);
    }

    /// <summary>
    /// Builds the account before anything reads it: basic info, heroes, bag and campaign first,
    /// then the tutorial step, then the home scene. It returns only when the hub exists, so tests
    /// can open panels at once. The helper overwrites these parts of the account, so a test's own
    /// values belong after the call.
    /// </summary>
    private void StartTutorial(int step)
    {
        GameManager.SetServerTime(1_000_000);
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        var account = DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo { Name = "Emberwake", Level = 4, TutorialStep = step, Money = { [MoneyType.Gold] = Gold } };
        // Made from the finished basic info, so a test that replaces that object instead of
        // changing it would leave this one attached to the old object.
        account.ReactivePlayerInfo = new ReactivePlayerInfo(account);
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0), new PlayerHero(1)] };
        DataAccountPlayer.PlayerInventory = new PlayerInventory { EnhanceCrystals = { [1] = 2 }, Equipments = [new EquipmentPiece { UId = 2, Id = 1002 }] };
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign { QuestMasks = { [110101] = 7 } };
        Tutorial.LoadLastStep(step);
        World.Scenes.Load(nameof(SceneName.SceneDemo));
        // The scene name is set separately from loading, and the back key depends on it, as
        // BackKeyDoesNotLeaveTutorial shows.
        SceneManager.Instance.CurrentScene = SceneName.SceneDemo;
        _world.StepUntil(() => HubScene.Instance is not null);
    }

    /// <summary>
    /// Converts two opposite corners to the space of the blocking canvas, so that areas of objects
    /// with different parents can be compared or intersected.
    /// </summary>
    private static Area GetArea(SceneObject sceneObject)
    {
        var (element, space) = ((UiTransform)sceneObject.Transform, (UiTransform)BlockingCanvas.Transform);
        return Area.Between(element.ConvertTo(space, element.Area.Min), element.ConvertTo(space, element.Area.Max));
    }

    private void PressBack() => Press(Key.Escape);

    /// <summary>
    /// Holds the key for one frame and lets one more pass after the release, so the effect can be
    /// checked right after the call.
    /// </summary>
    private void Press(Key key) => _world.Press(key, 1, framesAfterRelease: 1);

    /// <summary>Performs the action that a step waits for, on the screen of that step.</summary>
    private static void CompleteStep(TutorialStep lesson)
    {
        // PanelType.None means that the step isn't tied to a screen. A panel that is already open
        // isn't opened again, since this method runs in each frame of the full playthrough.
        if (lesson.Panel != PanelType.None && Panels.CurrentPanel != lesson.Panel) Panels.OpenInPlace(lesson.Panel);
        // If a guard doesn't hold yet, nothing happens, and the caller tries again in the next
        // frame. A tap goes to an open dialog first and reaches the overlay only when nobody is
        // speaking. A press also needs a target that can be found on the current panel. Other
        // conditions need no action here.
        switch (lesson.Condition)
        {
            case LessonCondition.Home when Panels.CurrentPanel != PanelType.MainScreen:
                Panels.OpenInPlace(PanelType.MainScreen);
                break;
            case LessonCondition.Fight:
                TutorialManager.OnFightEnded(isWon: true);
                break;
            case LessonCondition.Tap when Tutorial.IsSpeaking:
                Tutorial.Object.Child("dialog")!.Get<Button>()!.Click();
                break;
            case LessonCondition.Tap when BlockingCanvas.IsActive:
                Tutorial.OnTouchAnyWhereOnScreen();
                break;
            case LessonCondition.Press when BlockingCanvas.IsActive && lesson.FindTarget(Panels.GetCurrentPanel()!).OrNull() is not null:
                Tutorial.Object.Child("blockingCanvas")!.Get<TutorialOverlay>()!.Pressed();
                break;
        }
    }
}
