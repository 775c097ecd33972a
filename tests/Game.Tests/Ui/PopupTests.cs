/*
 * Tests how dialogs, toasts, queued popups and server waits behave when they replace, cover or
 * outlast one another. Each test builds its own MenuScene, opens something in it, and then answers
 * by calling a click method, pressing a key or closing the panel. Callbacks write to local lists
 * or counters, so an assertion shows both that an action ran and that it did not run twice.
 * Delays, timeouts and the popup queue need calls to scene.Step to make progress. A panel object
 * is used again when its type reopens, so a test can keep one reference across two openings.
 */
using static Eightfold.PanelType;

namespace Eightfold.Tests;

public class PopupTests
{
    /// <summary>
    /// Both questions share one ModuleUINotification object, so `first` also answers the second
    /// question. The yes callback opens that question while the first answer is still being
    /// handled, and finishing the first must not close the second.
    /// </summary>
    [Fact]
    public void AnswerCanOpenNextQuestion()
    {
        using var scene = new MenuScene();
        var selectedAnswers = new List<string>();
        var first = scene.Popups.OpenNotification("sure?", isYesNo: true, onYes: () =>
            scene.Popups.OpenNotification("really?", () => selectedAnswers.Add("yes"), isYesNo: true, onNo: () => selectedAnswers.Add("no")))!;
        first.ClickBtnYes();
        // Gives a close left over from the first answer time to take effect, which would make the
        // next assertion fail.
        scene.Step(60);
        Assert.True(first.IsActive && first.IsOpened);
        first.ClickBtnNo();
        // The question is already answered here, so this click must not add a second "no".
        first.ClickBtnNo();
        Assert.Equal(["no"], selectedAnswers);
        Assert.Equal(None, scene.Panels.CurrentPanel);
    }

    /// <summary>
    /// A message with one button runs whichever callback it was given, whether that was passed as
    /// yes or as no.
    /// </summary>
    [Fact]
    public void SingleButtonRunsGivenAction()
    {
        using var scene = new MenuScene();
        var selectedAnswers = new List<string>();
        foreach (var (yes, no) in (ReadOnlySpan<(string?, string?)>)[("as yes", null), (null, "as no")])
        {
            scene.Popups.OpenNotification("read this", Record(yes), onNo: Record(no))!.ClickBtnOk();
            // The background press is ignored, so this message stays open until the next
            // OpenNotification replaces it. Its action is dropped at that point, otherwise "as
            // yes" would be in the list twice.
            scene.Popups.OpenNotification("read this", Record(yes), onNo: Record(no), ignoresBackgroundPress: true)!.ClickOnBackground();
        }
        Assert.Equal(["as yes", "as no"], selectedAnswers);

        // A question that can't be closed stays until it is answered, and the answer counts once.
        var mandatoryQuestion = scene.Popups.OpenNotification("the end", Record("page"), isYesNo: true, onNo: Record("quit"), canClose: false)!;
        // Has no effect because of canClose: false. Only an answer closes this question.
        scene.Panels.CloseCurrent();
        Assert.True(mandatoryQuestion.IsOpened);
        mandatoryQuestion.ClickBtnYes();
        mandatoryQuestion.ClickBtnYes();
        Assert.False(mandatoryQuestion.IsOpened);
        Assert.Equal(["as yes", "as no", "page"], selectedAnswers);

        // Returns null for a missing answer instead of an empty action, so the popup really gets
        // just one callback.
        Action? Record(string? answer) => answer is null ? null : () => selectedAnswers.Add(answer);
    }

    /// <summary>A connection error on the title screen offers only to retry. Without that, the game never starts.</summary>
    [Fact]
    public void BackKeyConfirmsMessageButNotQuestion()
    {
        using var scene = new MenuScene();
        var confirmed = new List<string>();
        foreach (var isYesNo in (ReadOnlySpan<bool>)[false, true])
        {
            scene.Popups.OpenNotification("no server responds", () => confirmed.Add($"question: {isYesNo}"), isYesNo);
            // Going back counts as OK for the message with one button, but closes the question
            // without running its yes action. Both end with no open panel, so only the list tells
            // them apart.
            scene.Panels.GoBack();
            Assert.Equal(None, scene.Panels.CurrentPanel);
        }
        Assert.Equal(["question: False"], confirmed);
    }

    /// <summary>Toasts and questions appear at the same position.</summary>
    [Fact]
    public void QuestionHidesToast()
    {
        using var scene = new MenuScene();
        scene.Popups.OpenToastOnTop("the server rests soon", 9);
        scene.Popups.OpenNotification("sure?", isYesNo: true)!.ClickBtnNo();
        // A toast from OpenToastOnTop is still there after a question has opened and closed. The
        // toast from OpenToast below has to give way.
        Assert.True(IsToastVisible());
        scene.Popups.OpenToast("nothing more goes in", 9);
        Assert.True(IsToastVisible());
        scene.Popups.OpenNotification("sure?", isYesNo: true);
        // No step runs after the toast opens, so the question must have hidden it, not the end of
        // its display time.
        Assert.False(IsToastVisible());

        // Looks for a text below the toast popup. GetInChildren skips inactive objects unless told
        // otherwise, so a hidden toast yields null.
        bool IsToastVisible() => scene.Popups.Object.GetInChildren<ToastPopup>()!.Object.GetInChildren<Text>() is not null;
    }

    /// <summary>The rewards appear in front of buttons that the player may already press, such as the cards of the maze.</summary>
    [Fact]
    public void PressesPassThroughRewards()
    {
        using var scene = new MenuScene();
        scene.Popups.OpenToastRewards([new Resource(ResourceType.Money, (int)MoneyType.Gold, 9)], 9);
        scene.Step(30);
        // The middle of the window is where the rewards would catch a press. Null means that no
        // graphic there takes it.
        Assert.Null(World.Pointers.GraphicAt(World.Painter.WindowSize / 2));
    }

    /// <summary>The question appears above panels that opened later, even if those can't be closed yet.</summary>
    [Fact]
    public void QuestionCanBeAnsweredAfterOtherPanelsOpened()
    {
        using var scene = new MenuScene();
        var question = scene.Popups.OpenNotification("sure?", isYesNo: true)!;
        // The shop refuses to close, so the test fails if the answer is directed at the panel
        // opened last instead of at the question.
        scene.AddTestPanel(ShopScreen).BlocksClosing = true;
        scene.Panels.OpenOver(ShopScreen);
        question.ClickBtnNo();
        Assert.Equal("ShopScreen", scene.OpenPanels);

        scene.Popups.OpenNotification("sure?", isYesNo: true);
        scene.AddTestPanel(QuestScreen);
        scene.Panels.OpenOver(QuestScreen);
        // Going back also reaches the question first, although QuestScreen opened after it.
        // OpenPanels lists the panel opened last first.
        scene.Panels.GoBack();
        Assert.Equal("QuestScreen ShopScreen", scene.OpenPanels);
    }

    /// <summary>A message that replaces an error also has to run the error's action, such as leaving a refused battle.</summary>
    [Fact]
    public void ReplacementMessageRunsActionOfReplacedOne()
    {
        using var scene = new MenuScene();
        var leaveCount = 0;
        scene.Popups.ShowLogicCode(LogicCode.SERVER_ERROR, () => leaveCount++);
        // OK on the replacement runs the action taken over from the error, so leaveCount becomes
        // 1. The next message must not inherit it again, so the count stays at 1.
        scene.Popups.OpenNotification("something else")!.ClickBtnOk();
        Assert.Equal(1, leaveCount);
        scene.Popups.OpenNotification("and more")!.ClickBtnOk();
        Assert.Equal(1, leaveCount);

        // If a retry is possible, only "no" leaves the battle.
        var retryCount = 0;
        scene.Popups.ShowLogicCode(LogicCode.SERVER_ERROR, () => leaveCount++, retry: () => retryCount++);
        // With a retry, the action taken over by the OK button is the retry, not leaving: the
        // counts go from (1, 0) to (1, 1). The no button of the next error then makes them (2, 1).
        scene.Popups.OpenNotification("something else")!.ClickBtnOk();
        Assert.Equal((1, 1), (leaveCount, retryCount));
        scene.Popups.ShowLogicCode(LogicCode.SERVER_ERROR, () => leaveCount++, retry: () => retryCount++);
        ((ModuleUINotification)scene.Panels.GetCurrentPanel()!).ClickBtnNo();
        Assert.Equal((2, 1), (leaveCount, retryCount));
    }

    /// <summary>A connection error may replace a question just as the player presses Enter.</summary>
    [Fact]
    public void NewQuestionIgnoresAnswerToReplacedOne()
    {
        using var scene = new MenuScene();
        var selectedAnswers = new List<string>();
        foreach (var question in (ReadOnlySpan<string>)["buy it?", "try again?"])
        {
            scene.Popups.OpenNotification(question, () => selectedAnswers.Add(question), isYesNo: true);
            // Enter comes right after the question opened, so it may have been meant for what was
            // there before and is ignored. In the second round "try again?" replaces "buy it?",
            // which is still unanswered.
            scene.Press(Key.Enter);
            Assert.Empty(selectedAnswers);
            scene.Step(60);
        }
        // 60 steps have passed since "try again?" opened, so Enter counts now. The answer to "buy
        // it?" must not run with it.
        scene.Press(Key.Enter);
        Assert.Equal(["try again?"], selectedAnswers);
    }

    /// <summary>
    /// Level-ups gained before the next step are collected and then split over as few popups as
    /// their room allows.
    /// </summary>
    [Fact]
    public void SimultaneousLevelUpsShareOnePopup()
    {
        using var scene = new MenuScene();
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0), new PlayerHero(1), new PlayerHero(2)] };
        // Hero 0 rises by two levels. A popup has room for two heroes and the account.
        foreach (var (hero, level) in (ReadOnlySpan<(int, int)>)[(0, 1), (0, 2), (1, 1), (2, 1)])
            ResourcesUtil.Instance.AddResource(ResourceType.HeroExp, hero, HeroLevelConfig.Of(hero).GetLevelStats(level).ExpToNextLevel);
        ResourcesUtil.Instance.AddResource(ResourceType.Money, (int)MoneyType.AccountExp, 1000);
        List<int> results = [];
        // Closes whatever panel is open in each round so that the next popup can follow. Eight
        // rounds leave room for panels that are not about levels, which are closed but not
        // counted.
        for (var i = 0; i < 8; i++)
        {
            scene.Step(60);
            if (scene.Panels.GetCurrentPanel() is not { } panel) continue;
            if (panel.OrNull() is ModuleUILevelUpHero or ModuleUILevelUpUser)
                results.Add(MenuScene.FindActive<Text>(panel.Object).Count(text => text.Content.Contains(" 1 → ")));
            panel.Close();
        }
        // Counts the texts that start from level 1. The first popup has hero 0, hero 1 and the
        // account, which makes 3, and hero 2 is left for the second. Hero 0 counts once despite
        // rising twice.
        Assert.Equal([3, 1], results);
    }

    /// <summary>
    /// The queue is ordered by panel type, not by time of queuing: "feature" comes first but is
    /// shown last. Popups of the same type keep their order, as "hero" and "second hero" do.
    /// </summary>
    [Fact]
    public void QueuedPopupsAreShownOneAfterAnother()
    {
        using var scene = new MenuScene();
        var shown = new List<string>();
        Queue(FeatureUnlocked, "feature");
        Queue(HeroLevelUp, "hero", () =>
        {
            // Queued while another popup opens, yet "skill" still goes before the waiting
            // "feature". The exception that follows must not stop the queue.
            Queue(SkillUnlocked, "skill");
            throw new InvalidOperationException("a popup that fails");
        });
        Queue(HeroLevelUp, "second hero");
        // Runs once the queue is empty. "end" at the end of the list shows that it did not fire
        // between two popups.
        scene.Popups.SetQueueEmptyCallback(() => shown.Add("end"));
        for (var i = 0; i < 10; i++)
        {
            scene.Step(30);
            scene.Panels.GetCurrentPanel()?.Close();
        }
        Assert.Equal(["hero", "second hero", "skill", "feature", "end"], shown);
        Assert.False(scene.Popups.HasQueuedPopups());

        void Queue(PanelType type, string name, Action? afterOpening = null) => scene.Popups.QueuePopup(type, () =>
        {
            // Two popups of the same type share a panel, so the earlier one must be closed before
            // the next is opened.
            Assert.NotEqual(type, scene.Panels.CurrentPanel);
            shown.Add(name);
            scene.Panels.OpenOver(type);
            afterOpening?.Invoke();
        });
    }

    /// <summary>A queued popup may lead to another screen, so it waits until the open popups are closed.</summary>
    [Fact]
    public void QueuedPopupWaitsForOpenPopups()
    {
        using var scene = new MenuScene();
        scene.Panels.OpenOver(VipPointProgress);
        scene.Panels.OpenOver(ResourceDetail);
        scene.Popups.QueuePopup(HeroLevelUp, () => scene.Panels.OpenOver(HeroLevelUp));
        scene.Step(30);
        Assert.Equal(ResourceDetail, scene.Panels.CurrentPanel);
        // Closes the upper popup first. The queued one may open only after both are gone.
        foreach (var panel in (PanelType[])[ResourceDetail, VipPointProgress]) scene.Panels.GetOrCreatePanel(panel)!.Close();
        scene.Step(30);
        Assert.Equal(HeroLevelUp, scene.Panels.CurrentPanel);
    }

    /// <summary>
    /// An example is the popup for a lost connection. The text field has to regain the focus, not the button that was
    /// clicked before.
    /// </summary>
    [Fact]
    public void TextFieldRegainsFocusAfterPopupCloses()
    {
        using var scene = new MenuScene();
        var chat = scene.AddTestPanel(ChatScreen);
        scene.Panels.OpenOver(ChatScreen);
        var nameButton = Template.FromText("<object name='name' size='200 80'><Image /><Button /></object>", "name").Create(chat.Transform).Get<Button>()!;
        var textField = World.Assets.Template("ui/common/input_field")!.Create(chat.Transform).Get<InputField>()!;
        scene.Step(30);
        // The first round leaves the button as the control to return to. The second round must
        // replace it with the text field, or the focus would go back to the button.
        foreach (var control in (Control[])[nameButton, textField])
        {
            control.Focus();
            scene.Panels.OpenOver(Reconnecting);
            scene.Step(30);
            scene.Panels.CloseCurrent();
            scene.Step(30);
        }
        Assert.True(textField.IsTyping);
    }

    /// <summary>
    /// The waiting panel lies below a dialog when its time runs out. It must close itself, not the
    /// current panel, and a response after that runs neither callback.
    /// </summary>
    [Fact]
    public void ExpiredWaitClosesNoOtherPanel()
    {
        using var scene = new MenuScene();
        var results = new List<string>();
        var waiting = (ModuleUIWaiting)scene.Panels.OpenOver(WaitingForServer)!;
        waiting.SetCallbacks(() => results.Add("done"), () => results.Add("refused"));
        scene.Popups.OpenNotification("something else");
        scene.Step(610);
        Assert.Equal("Dialog", scene.OpenPanels);
        waiting.OnResponse(new LogicCodeInBound());
        Assert.Empty(results);

        scene.Panels.GetCurrentPanel()!.Close();
        Assert.Equal(None, scene.Panels.CurrentPanel);
        scene.Panels.OpenOver(WaitingForServer);
        // The same panel object serves the new wait, so its callbacks are set again. A response
        // with an error code runs the second callback and closes the panel.
        waiting.SetCallbacks(() => results.Add("done"), () => results.Add("refused"));
        waiting.OnResponse(new LogicCodeInBound { LogicCode = LogicCode.NOT_ENOUGH_RESOURCES });
        Assert.Equal(["refused"], results);
        Assert.False(waiting.IsOpened);
    }

    /// <summary>
    /// WaitFor passes a response handler to the function that sends the request. The test stores
    /// these handlers to respond whenever it wants: index 0 belongs to the first request, index 1
    /// to the second.
    /// </summary>
    [Fact]
    public void LateResponseIsIgnored()
    {
        using var scene = new MenuScene();
        var (responseHandlers, results) = (new List<Action<ResultInbound>>(), new List<string>());
        ModuleUIWaiting.WaitFor(responseHandlers.Add, () => results.Add("first"));
        scene.Panels.GetCurrentPanel()!.Close();
        responseHandlers[0](new LogicCodeInBound());
        ModuleUIWaiting.WaitFor(responseHandlers.Add, () => results.Add("second"));
        // The second wait is open now, so the old handler must neither run its own action nor
        // complete the new wait.
        responseHandlers[0](new LogicCodeInBound());
        Assert.Empty(results);
        responseHandlers[1](new LogicCodeInBound());
        Assert.Equal(["second"], results);
    }

    /// <summary>A spinner appears after one second, an error with a retry button after ten. A late response still counts.</summary>
    [Fact]
    public void WaitingIndicatorExplainsMissingData()
    {
        using var scene = new MenuScene();
        var indicator = World.Assets.Template("ui/common/waiting_data")!.Create(MainMenuCanvas.Instance!.Transform);
        var responseHandlers = new List<Action<ResultInbound>>();
        (bool Spinner, bool Words, bool Again) GetState() =>
            (indicator.Child("spinner")!.ActiveSelf, indicator.Child("notice")!.Get<Text>()!.Content.Length > 0, indicator.Child("tryAgain")!.ActiveSelf);

        indicator.Get<ModuleWaitingData>()!.ShowAndSend(responseHandlers.Add);
        Assert.Equal((false, false, false), GetState());
        // Long enough for the spinner but not for the error. The 600 steps after it pass the
        // second limit as well.
        scene.Step(90);
        Assert.Equal((true, false, false), GetState());
        scene.Step(600);
        Assert.Equal((false, true, true), GetState());
        indicator.Get<ModuleWaitingData>()!.TryAgainOnClick();
        // Trying again shows the spinner at once, without the initial delay, and sends a second
        // request whose handler has index 1.
        Assert.Equal((true, false, false), GetState());
        responseHandlers[1](new LogicCodeInBound { LogicCode = LogicCode.INVALID_INPUT_DATA });
        scene.Step(700);
        Assert.Equal((false, true, true), GetState());
        // The first attempt is answered after the second one failed. Both ask for the same data,
        // so this success still hides the indicator.
        responseHandlers[0](new LogicCodeInBound());
        Assert.False(indicator.ActiveSelf);

        // A response to an earlier request must not complete a new one.
        indicator.Get<ModuleWaitingData>()!.ShowAndSend(responseHandler => responseHandlers.Add(responseHandler));
        responseHandlers[1](new LogicCodeInBound());
        Assert.True(indicator.ActiveSelf);
    }
}
