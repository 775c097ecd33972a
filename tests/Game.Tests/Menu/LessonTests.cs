/*
 * Runs the tutorial inside a simulated game world and checks how its steps advance, what blocks
 * the screen meanwhile, and how defeats, keys and battle waves behave. Most tests call Begin,
 * which fills a small account, sets the tutorial step and loads the menu scene. They then trigger
 * events or jump to a step, advance the world frame by frame, and inspect the tutorial manager,
 * the current panel and the blocking canvas. The game keeps its state in static members, so the
 * account, step and scene set by a test are what the game code reads.
 */
namespace Eightfold.Tests;

/// <summary>Plays through the tutorial by triggering only what each step waits for.</summary>
public sealed class LessonTests : IDisposable
{
    /// <summary>20 seconds.</summary>
    private const int Patience = 60 * 20;

    /// <summary>Targets that the screens find by name instead of by path.</summary>
    private static readonly string[] Words = ["next", "fight", "team", "weapon", "enhance", "back"];

    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so each one gets its own
    /// world, which Dispose ends afterwards.
    /// </summary>
    private readonly GameWorld _world = new();

    /// <summary>
    /// Looked up again on each use, like the properties below, so no test holds on to an object of
    /// a scene that has since been replaced. The canvas must exist by then, which is why Begin
    /// waits for the menu.
    /// </summary>
    private static PanelUGUIControl Panels => MainMenuCanvas.Instance!.ControllerPanel;

    private static TutorialManager Teacher => TutorialManager.Instance;

    private static SceneObject Cover => Teacher.Object.Child("blockingCanvas")!;

    private static List<TutorialStep> Lessons => GameLoaders.TutorialData.Get()!.ListTutorialStep;

    public void Dispose() => _world.Dispose();

    /// <summary>Each step ends by its own event, and leads to the last step in the end.</summary>
    [Fact]
    public void EveryNumberedLessonLeadsToTheNext()
    {
        Begin(step: 8);
        // A slow reader: the home screen has appeared in the meantime.
        _world.Step(60 * 6);
        // Holds the steps seen at the start of a frame. A step that begins and ends within one
        // frame never gets in.
        var completedSteps = new HashSet<int>();
        // The limit is 12,000 frames, or 200 seconds of game time for the whole run. A step that
        // never ends fails with its number instead of hanging the test.
        for (var left = Patience * 10; !TutorialManager.IsAllTutorialCompleted; left--)
        {
            Assert.True(left > 0, $"lesson {Teacher.CurrentStep} never ends");
            completedSteps.Add(Teacher.CurrentStep);
            // Do may find nothing to act on yet, for example while the blocking canvas is still
            // hidden. It is simply called again in the next frame.
            Do(Teacher.StepData!);
            _world.Step(1);
        }
        // Covers steps 8 to 107. A step that was not seen is accepted if it is listed here or has
        // the Pass condition. Step 39, for example, follows a lost fight, and this run wins all of
        // its fights. Any other number needs an entry in the lesson data, or the lookup fails on
        // null.
        Assert.Equal([], Enumerable.Range(8, 100).Except(completedSteps).Except([19, 39, 55, 56, 60, 82, 83, 89])
            .Where(step => Lessons.Find(lesson => lesson.StepId == step)!.Condition != LessonCondition.Pass));
        Assert.False(Cover.IsActive);
    }

    /// <summary>
    /// Defeat leads from step 35 to 39. From step 38 it also makes the revival free, and reviving
    /// returns to step 38. Winning after a defeat goes on to step 40, even without a revival in
    /// between.
    /// </summary>
    [Fact]
    public void WhoFallsInALessonStandsUpForNothingAndGoesOnWithIt()
    {
        Begin(step: 22);
        Teacher.CurrentStep = 35;
        TutorialManager.OnFightEnded(isWon: false);
        Assert.True(TutorialManager.IsStep(39));
        Teacher.CurrentStep = 38;
        Assert.False(TutorialManager.IsReviveFree);
        TutorialManager.OnFightEnded(isWon: false);
        Assert.True(TutorialManager.IsReviveFree);
        TutorialManager.OnRevived();
        Assert.True(TutorialManager.IsStep(38));
        TutorialManager.OnFightEnded(isWon: false);
        TutorialManager.OnFightEnded(isWon: true);
        Assert.True(TutorialManager.IsStep(40));
    }

    /// <summary>Only one of the events completes a step, and it completes no further steps.</summary>
    [Fact]
    public void EachNewStepAdvancesByItsOwnEventAlone()
    {
        Begin(step: TutorialManagerNew.STEP_CAMPAIGN12);
        _world.Step(5);
        // The victory isn't recorded in the account yet.
        DataSceneManager.Instance.SaveDataPVE(DifficultLevel.Normal, mapId: 1, stageId: 2, battleId: 0);
        DataAccountPlayer.PlayerHeroes!.Heroes[0].ReplaceEquip((int)EquipmentType.Weapon, new PlayerEquipment { UId = 1, Id = 1001 });
        Action[] events =
        [
            () => TutorialManagerNew.Instance.CompleteStep(TutorialManagerNew.STEP_CAMPAIGN12),
            () => BagSignals.ChangeAccessoryEquipped.Post(0),
            BagSignals.EnhanceEquipment.Post,
            () => TutorialManagerNew.Instance.CompleteStep(TutorialManagerNew.STEP_CAMPAIGN_FOCUS_LAST_STEP),
        ];
        // The order of the events has to match the consecutive step numbers. For step 1, events 0,
        // 2 and 3 are fired first and must leave the number at STEP_CAMPAIGN12 + 1. Only then does
        // event 1 raise it to STEP_CAMPAIGN12 + 2. Events of steps already completed are thus
        // fired again too.
        for (var step = 0; step < events.Length; step++)
        {
            for (var other = 0; other < events.Length; other++)
                if (other != step) events[other]();
            Assert.Equal(TutorialManagerNew.STEP_CAMPAIGN12 + step, TutorialManagerNew.Step);
            events[step]();
            Assert.Equal(TutorialManagerNew.STEP_CAMPAIGN12 + step + 1, TutorialManagerNew.Step);
        }
        _world.Step(2);
        Assert.False(Cover.IsActive);
    }

    /// <summary>The back key closes a dialog, but doesn't leave a tutorial step on the home screen. In a battle it works as usual.</summary>
    [Fact]
    public void TheBackKeyLeavesNoLesson()
    {
        Begin(step: TutorialManagerNew.STEP_CAMPAIGN12);
        Panels.OpenPopupAndCloseParent(MainMenuPanelType.EquipmentScreen);
        PressBack();
        Assert.Equal(MainMenuPanelType.EquipmentScreen, Panels.CurrentWindow);
        // Only the current scene's name changes. The menu panels stay, so the test can still see
        // whether the back key reaches them.
        SceneManager.Instance.CurrentScene = SceneName.gameplayPVEMode;
        Teacher.ShowDialog(heroId: 0, "lesson_fight");
        PressBack();
        // One press closes the dialog and nothing else. The window below it stays open until the
        // next press.
        Assert.Equal((false, MainMenuPanelType.EquipmentScreen), (Teacher.IsSpeaking, Panels.CurrentWindow));
        // Confirmation keys close a dialog too, even if the player tries the movement keys before.
        Teacher.ShowDialog(heroId: 0, "lesson_fight");
        _world.Step(60);
        foreach (var key in (ReadOnlySpan<Key>)[Key.Right, Key.Down, Key.Space]) Press(key);
        Assert.Equal((false, TutorialManagerNew.STEP_CAMPAIGN12), (Teacher.IsSpeaking, TutorialManagerNew.Step));
        PressBack();
        Assert.Equal(MainMenuPanelType.MainScreen, Panels.CurrentWindow);
    }

    /// <summary>The arrow keys first select the highlighted button, not the button that skips the tutorial.</summary>
    [Theory]
    [InlineData(Key.Enter)]
    [InlineData(Key.Right, Key.Enter)]
    public void KeysPressWhatALessonPointsAt(params Key[] keys)
    {
        Begin(step: TutorialManagerNew.STEP_EQUIP);
        _world.StepUntil(() => Cover.IsActive);
        _world.Step(60);
        foreach (var key in keys) Press(key);
        // The step number stays the same, because opening the screen is only the way to the
        // equipment and doesn't complete the step.
        Assert.Equal((MainMenuPanelType.EquipmentScreen, TutorialManagerNew.STEP_EQUIP), (Panels.CurrentWindow, TutorialManagerNew.Step));
    }

    /// <summary>The first chest asks for a wish list, when the player may not know any other heroes yet.</summary>
    [Fact]
    public void WhoHasNeverWishedIsProposedHisOwnHeroes()
    {
        Begin(step: TutorialManagerNew.STEP_COMPLETE);
        // Replaces the heroes from Begin before the screen opens. Only 0 and 3 are owned now, so
        // hero 1 in the expected result has to come from somewhere other than this list.
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0), new PlayerHero(3)] };
        DataAccountPlayer.PlayerShop = new PlayerShop();
        var wishes = MenuScene.Seen<WishListCard>(Panels.OpenPopupAndKeepParent(MainMenuPanelType.WishListScreen)!.Object);
        Assert.Equal([0, 1, 3], wishes.Where(card => card.Object.Get<Toggle>()!.On).Select(card => card.HeroId));
    }

    /// <summary>The target has to exist on its screen, but may be inactive.</summary>
    [Fact]
    public void EveryWayIsOnItsScreen()
    {
        Begin(step: TutorialManagerNew.STEP_COMPLETE);
        // A path is cut at its first part that starts with a digit, so "list/0/icon" is looked up
        // as "list". Paths must not contain empty parts, because the first character of each part
        // is read.
        var missing = Lessons.Where(lesson => lesson.TargetPath.Length > 0 && !Words.Contains(lesson.TargetPath))
            .Where(lesson => MainMenuUGUIBase.Find(Panels.GetPanelPopup(lesson.Panel)!.Object, GetListPath(lesson.TargetPath)) == null)
            .Select(lesson => $"{lesson.StepId}: {lesson.Panel}/{lesson.TargetPath}");
        Assert.Equal([], missing);

        // List items are created later, so only the list itself is checked.
        static string GetListPath(string path) => string.Join('/', path.Split('/').TakeWhile(static part => !char.IsDigit(part[0])));
    }

    /// <summary>Each demonstration has a clip with valid animations, and can only be closed after it was shown.</summary>
    [Fact]
    public void EveryBoardShowsHowItIsDone()
    {
        Begin(step: TutorialManagerNew.STEP_COMPLETE);
        var boards = new[] { CampaignConfig.FirstStage, 110104,
            6 }.SelectMany(GameLoaders.BattleLessons.Get()!.GetLessons).Where(board => board.RequiredUses > 0);
        foreach (var board in boards)
        {
            var clip = GameLoaders.LessonClips.Get()!.GetSteps(board.Action);
            Assert.True(clip.Count > 0, board.Action);
            var panel = MainMenuCanvas.Open<ActionVideoTutorial>(MainMenuPanelType.VideosTutorial)!;
            panel.PlayVideo(board);
            // Closing too early must have no effect: the window stays open and the time scale
            // stays 0.
            panel.Close();
            Assert.Equal((MainMenuPanelType.VideosTutorial, 0), (Panels.CurrentWindow, World.Time.Scale.Value));
            // Waits until two seconds after the last clip step starts. If that is at 3 seconds,
            // 300 frames pass. The demonstration has to progress although the time scale is 0.
            _world.Step((int)(60 * (clip[^1].StartSeconds + 2)));
            panel.Close();
            Assert.Equal((MainMenuPanelType.MainScreen, 1), (Panels.CurrentWindow, World.Time.Scale.Value));
        }
        Assert.Equal([], _world.Complaints);
    }

    /// <summary>The gap in the blocking canvas follows its target. Without the target, nothing is blocked.</summary>
    [Fact]
    public void TheHoleFollowsItsElement()
    {
        Begin(step: TutorialManagerNew.STEP_CAMPAIGN12);
        var way = World.Scenes.Find<ModuleUIMain>()!.Campaign;
        var frame = (UiTransform)Cover.Child("focusImageRect")!.Transform;
        for (var i = 0; i < 120; i++)
        {
            _world.Step(1);
            if (!Cover.IsActive) continue;
            // The two elements have different parents, so both centers are converted to the space
            // of the blocking canvas before they are compared.
            var (element, hole) = (way.ConvertTo((UiTransform)Cover.Transform, way.Area.Center),
                frame.ConvertTo((UiTransform)Cover.Transform, frame.Area.Center));
            Assert.True((element - hole).Length() < 1, $"frame {i}: {element} and {hole}");
        }
        // Frames without the canvas were skipped above. This ensures that at least the last frame
        // was really compared.
        Assert.True(Cover.IsActive);
        way.Object.ActiveSelf = false;
        _world.Step(2);
        Assert.False(Cover.IsActive);
    }

    /// <summary>In the forge, the text is about items in the bag.</summary>
    [Fact]
    public void WordsCoverNothingTheySpeakOf()
    {
        Begin(step: 22);
        ForgeScreen.Open(ForgeMode.Enhance, DataAccountPlayer.PlayerInventory!.Equipments[0]);
        Teacher.CurrentStep = 78;
        _world.StepUntil(() => Cover.IsActive);
        _world.Step(60);
        var crystals = MenuScene.Seen<ModuleItemAccessory>(Panels.GetCurrentPanel()!.Object).FindAll(static cell => cell.DataOfView != null);
        // Without any filled cells, the check below would pass without comparing anything.
        Assert.NotEmpty(crystals);
        var words = AreaOf(Cover.Child("words")!);
        Assert.DoesNotContain(crystals, crystal => AreaOf(crystal.Object).Overlaps(words));
    }

    /// <summary>
    /// The window shrinks from 1080 to 720 in height while the text is shown, so its position must
    /// be worked out again.
    /// </summary>
    [Fact]
    public void WordsStayInAWindowThatGetsLower()
    {
        Begin(step: 22);
        ((NullGraphics)World.Painter.Graphics).Size = new(960, 1080);
        Panels.OpenPopupAndCloseParent(MainMenuPanelType.BattleResultPopup);
        Teacher.CurrentStep = 41;
        _world.StepUntil(() => Cover.IsActive);
        _world.Step(60);
        ((NullGraphics)World.Painter.Graphics).Size = new(1280, 720);
        _world.Step(60);
        var (words, window) = (AreaOf(Cover.Child("words")!), AreaOf(Cover));
        // An area equals its intersection with the window only if it lies completely inside.
        Assert.Equal(words, words.Intersect(window));
    }

    /// <summary>The step waits for the reward animation, however long that takes.</summary>
    [Fact]
    public void WhatWasWonIsSeenFirst()
    {
        Begin(step: 22);
        // Step 22 has to lead to 23 without any input from the test.
        _world.StepUntil(() => TutorialManager.IsStep(23) && Cover.IsActive);
        PopupManager_uGUI.Instance.MustWaitAnim = true;
        _world.Step(60 * 10);
        Assert.False(Cover.IsActive);
        PopupManager_uGUI.Instance.MustWaitAnim = false;
        _world.Step(2);
        Assert.True(TutorialManager.IsStep(23) && Cover.IsActive);
    }

    [Fact]
    public void WhoFallsInTheDreamWakesUp()
    {
        Begin(step: 0);
        World.Scenes.Load(nameof(SceneName.gameplayTutorial));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFinishGame: false });
        Teacher.CurrentStep = 6;
        ManagerModeBase.Instance!.Finish(isWin: false);
        // The expectation is the wait itself: defeat in step 6 must lead to step 8 and back to the
        // menu scene.
        _world.StepUntil(() => TutorialManager.IsStep(8) && SceneDemo.Instance is not null);
    }

    /// <summary>The last waves repeat until the battle ends. Without them, the waves run out.</summary>
    [Theory]
    [InlineData(9, new[] { 0, 1, 2, 3, 4, 5, 6, 7, 8, 6, 7, 8, 6 })]
    [InlineData(6, new[] { 0, 1, 2, 3, 4, 5 })]
    public void TheFirstBattleGoesOnAsLongAsItHasTo(int turns, int[] expected)
    {
        var all = Enumerable.Range(0, turns).Select(_ => new List<EnemySpawn>()).ToList();
        var begun = new List<int>();
        // The battle counts as over once 13 waves have begun. With 9 turns, waves 9 and 12 both go
        // back to turn 6. With 6 turns, the count never reaches 13, so the sequence ends because
        // the turns run out.
        var waves = new ManageTurnSpawnEnemyTutorial(all, () => begun.Count == 13, begun.Add);
        // Its count is also the index of the next wave to request. The turns are all empty lists,
        // so only their references tell them apart.
        var sent = new List<int>();
        while (waves.GetWave(sent.Count) is { } turn) sent.Add(all.FindIndex(known => ReferenceEquals(known, turn)));
        Assert.Equal(expected, sent);
    }

    /// <summary>
    /// The account has to be complete and the step loaded before the menu scene starts. Tests that
    /// need different data replace it after this call. The method returns only once the menu
    /// exists.
    /// </summary>
    private void Begin(int step)
    {
        GameManager.SetServerTime(1_000_000);
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        var account = DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo { Name = "Emberwake", Level = 4, TutorialStep = step };
        account.ReactivePlayerInfo = new ReactivePlayerInfo(account);
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0), new PlayerHero(1)] };
        DataAccountPlayer.PlayerInventory = new PlayerInventory { EnhanceCrystal = { [1] = 2 }, Equipments = [new PlayerEquipment { UId = 2, Id = 1002 }] };
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign { QuestMasks = { [110101] = 7 } };
        Teacher.LoadLastStep(step);
        World.Scenes.Load(nameof(SceneName.SceneDemo));
        SceneManager.Instance.CurrentScene = SceneName.SceneDemo;
        _world.StepUntil(() => SceneDemo.Instance is not null);
    }

    /// <summary>
    /// Converts both corners to the space of the blocking canvas, so that areas of elements with
    /// different parents can be compared.
    /// </summary>
    private static Area AreaOf(SceneObject found)
    {
        var (element, space) = ((UiTransform)found.Transform, (UiTransform)Cover.Transform);
        return Area.Between(element.ConvertTo(space, element.Area.Min), element.ConvertTo(space, element.Area.Max));
    }

    private void PressBack() => Press(Key.Escape);

    private void Press(Key key) => _world.Press(key, 1, then: 1);

    /// <summary>Performs the action that a step waits for, on the screen of that step.</summary>
    private static void Do(TutorialStep lesson)
    {
        if (lesson.Panel != MainMenuPanelType.None && Panels.CurrentWindow != lesson.Panel) Panels.OpenPopupAndCloseParent(lesson.Panel);
        // Conditions without a case, or whose guard isn't met yet, do nothing in this frame. An
        // open dialog takes precedence over a tap on the screen.
        switch (lesson.Condition)
        {
            case LessonCondition.Home when Panels.CurrentWindow != MainMenuPanelType.MainScreen:
                Panels.OpenPopupAndCloseParent(MainMenuPanelType.MainScreen);
                break;
            case LessonCondition.Fight:
                TutorialManager.OnFightEnded(isWon: true);
                break;
            case LessonCondition.Tap when Teacher.IsSpeaking:
                Teacher.Object.Child("dialog")!.Get<Button>()!.Click();
                break;
            case LessonCondition.Tap when Cover.IsActive:
                Teacher.OnTouchAnyWhereOnScreen();
                break;
            // The target only has to be found on the current panel. The press itself goes through
            // the blocking canvas, as it would for a player.
            case LessonCondition.Press when Cover.IsActive && lesson.FindTarget(Panels.GetCurrentPanel()!).OrNull() is { } target:
                Teacher.Object.Child("blockingCanvas")!.Get<BlockingCanvasHandler>()!.Pressed();
                break;
        }
    }
}
