using static Eightfold.MainMenuPanelType;

namespace Eightfold.Tests;

public class PopupTests
{
    [Fact]
    public void AnAnswerMayAskTheNextQuestion()
    {
        using var scene = new MenuScene();
        var said = new List<string>();
        var first = scene.Popups.OpenNotification("sure?", isYesNo: true, action: () =>
            scene.Popups.OpenNotification("really?", () => said.Add("yes"), isYesNo: true, actionClose: () => said.Add("no")))!;
        first.ClickBtnYes();
        scene.Step(60);
        Assert.True(first.IsActive && first.IsOpened);
        first.ClickBtnNo();
        first.ClickBtnNo();
        Assert.Equal(["no"], said);
        Assert.Equal(None, scene.Panels.CurrentWindow);
    }

    [Fact]
    public void TheOneButtonDoesWhatTheCallerGave()
    {
        using var scene = new MenuScene();
        var said = new List<string>();
        foreach (var (yes, no) in (ReadOnlySpan<(string?, string?)>)[("as yes", null), (null, "as no")])
        {
            scene.Popups.OpenNotification("read this", Record(yes), actionClose: Record(no))!.ClickBtnOk();
            scene.Popups.OpenNotification("read this", Record(yes), actionClose: Record(no), keepOnclickBg: true)!.ClickOnBackground();
        }
        Assert.Equal(["as yes", "as no"], said);

        // A question that can't be closed stays until it is answered, and the answer counts once.
        var stays = scene.Popups.OpenNotification("the end", Record("page"), isYesNo: true, actionClose: Record("quit"), canClose: false)!;
        scene.Panels.CloseCurrentPopupAndOpenOrigin();
        Assert.True(stays.IsOpened);
        stays.ClickBtnYes();
        stays.ClickBtnYes();
        Assert.False(stays.IsOpened);
        Assert.Equal(["as yes", "as no", "page"], said);

        Action? Record(string? what) => what is null ? null : () => said.Add(what);
    }

    /// <summary>Toasts and questions appear at the same position.</summary>
    [Fact]
    public void AQuestionIsNotCoveredByWhatWasSaidBefore()
    {
        using var scene = new MenuScene();
        scene.Popups.OpenToastOnTop("the server rests soon", 9);
        scene.Popups.OpenNotification("sure?", isYesNo: true)!.ClickBtnNo();
        Assert.True(IsToastVisible());
        scene.Popups.OpenToast("nothing more goes in", 9);
        Assert.True(IsToastVisible());
        scene.Popups.OpenNotification("sure?", isYesNo: true);
        Assert.False(IsToastVisible());

        bool IsToastVisible() => scene.Popups.Object.GetInChildren<ToastPopup>()!.Object.GetInChildren<Text>() is not null;
    }

    /// <summary>The question appears above panels that opened later, even if those can't be closed yet.</summary>
    [Fact]
    public void AQuestionCanBeAnsweredWhateverHasComeSince()
    {
        using var scene = new MenuScene();
        var question = scene.Popups.OpenNotification("sure?", isYesNo: true)!;
        scene.Prepare(ShopScreen).Refuses = true;
        scene.Panels.OpenPopupAndKeepParent(ShopScreen);
        question.ClickBtnNo();
        Assert.Equal("ShopScreen", scene.Opened);

        scene.Popups.OpenNotification("sure?", isYesNo: true);
        scene.Prepare(QuestScreen);
        scene.Panels.OpenPopupAndKeepParent(QuestScreen);
        scene.Panels.BackGlobalWindow();
        Assert.Equal("QuestScreen ShopScreen", scene.Opened);
    }

    /// <summary>A message that replaces an error also has to run the error's action, such as leaving a refused battle.</summary>
    [Fact]
    public void AMessageThatTakesThePlaceOfAnotherLeadsWhereThatOneLed()
    {
        using var scene = new MenuScene();
        var left = 0;
        scene.Popups.ShowLogicCode(LogicCode.SERVER_ERROR, () => left++);
        scene.Popups.OpenNotification("something else")!.ClickBtnOk();
        Assert.Equal(1, left);
        scene.Popups.OpenNotification("and more")!.ClickBtnOk();
        Assert.Equal(1, left);

        // If a retry is possible, only "no" leaves the battle.
        var tried = 0;
        scene.Popups.ShowLogicCode(LogicCode.SERVER_ERROR, () => left++, retry: () => tried++);
        scene.Popups.OpenNotification("something else")!.ClickBtnOk();
        Assert.Equal((1, 1), (left, tried));
        scene.Popups.ShowLogicCode(LogicCode.SERVER_ERROR, () => left++, retry: () => tried++);
        ((ModuleUINotification)scene.Panels.GetCurrentPanel()!).ClickBtnNo();
        Assert.Equal((2, 1), (left, tried));
    }

    /// <summary>A connection error may replace a question just as the player presses Enter.</summary>
    [Fact]
    public void AnAnswerIsNotForTheQuestionThatHasJustTakenThePlaceOfAnother()
    {
        using var scene = new MenuScene();
        var said = new List<string>();
        foreach (var question in (ReadOnlySpan<string>)["buy it?", "try again?"])
        {
            scene.Popups.OpenNotification(question, () => said.Add(question), isYesNo: true);
            scene.Press(Key.Enter);
            Assert.Empty(said);
            scene.Step(60);
        }
        scene.Press(Key.Enter);
        Assert.Equal(["try again?"], said);
    }

    [Fact]
    public void WhoGrowsTogetherIsCelebratedTogether()
    {
        using var scene = new MenuScene();
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0), new PlayerHero(1), new PlayerHero(2)] };
        // Hero 0 rises by two levels. A popup has room for two heroes and the account.
        foreach (var (hero, level) in (ReadOnlySpan<(int, int)>)[(0, 1), (0, 2), (1, 1), (2, 1)])
            ResourcesUtil.Instance.AddResource(TypeResources.HeroExp, hero, DataLevelConfig.Of(hero).GetDataLevel(level).NextExp);
        ResourcesUtil.Instance.AddResource(TypeResources.Money, (int)MoneyType.AccountExp, 1000);
        List<int> told = [];
        for (var i = 0; i < 8; i++)
        {
            scene.Step(60);
            if (scene.Panels.GetCurrentPanel() is not { } panel) continue;
            if (panel.OrNull() is ModuleUILevelUpHero or ModuleUILevelUpUser)
                told.Add(MenuScene.Seen<Text>(panel.Object).Count(text => text.Content.Contains(" 1 → ")));
            panel.Close();
        }
        Assert.Equal([3, 1], told);
    }

    [Fact]
    public void PopupsThatComeTogetherAreShownOneAfterAnother()
    {
        using var scene = new MenuScene();
        var shown = new List<string>();
        Queue(AutoUnlockFeature, "feature");
        Queue(LevelUpHero, "hero", () =>
        {
            Queue(AutoUnlockSkill, "skill");
            throw new InvalidOperationException("a popup that fails");
        });
        Queue(LevelUpHero, "second hero");
        scene.Popups.SetQueueEmptyCallback(() => shown.Add("end"));
        for (var i = 0; i < 10; i++)
        {
            scene.Step(30);
            scene.Panels.GetCurrentPanel()?.Close();
        }
        Assert.Equal(["hero", "second hero", "skill", "feature", "end"], shown);
        Assert.False(scene.Popups.HaveAnyQueuePopup());

        void Queue(MainMenuPanelType type, string name, Action? then = null) => scene.Popups.QueueShowPopup(type, () =>
        {
            Assert.NotEqual(type, scene.Panels.CurrentWindow);
            shown.Add(name);
            scene.Panels.OpenPopupAndKeepParent(type);
            then?.Invoke();
        });
    }

    /// <summary>A queued popup may lead to another screen, so it waits until the open popups are closed.</summary>
    [Fact]
    public void WhoLooksAtAGiftIsNotCalledAway()
    {
        using var scene = new MenuScene();
        scene.Panels.OpenPopupAndKeepParent(AccumulationPurchase);
        scene.Panels.OpenPopupAndKeepParent(ResourceDetail);
        scene.Popups.QueueShowPopup(LevelUpHero, () => scene.Panels.OpenPopupAndKeepParent(LevelUpHero));
        scene.Step(30);
        Assert.Equal(ResourceDetail, scene.Panels.CurrentWindow);
        foreach (var panel in (MainMenuPanelType[])[ResourceDetail, AccumulationPurchase]) scene.Panels.GetPanelPopup(panel)!.Close();
        scene.Step(30);
        Assert.Equal(LevelUpHero, scene.Panels.CurrentWindow);
    }

    /// <summary>
    /// An example is the popup for a lost connection. The text field has to regain the focus, not the button that was
    /// clicked before.
    /// </summary>
    [Fact]
    public void WhoTypesWhileSomethingClosesByItselfTypesOn()
    {
        using var scene = new MenuScene();
        var chat = scene.Prepare(ChatScreen);
        scene.Panels.OpenPopupAndKeepParent(ChatScreen);
        var name = Template.FromText("<object name='name' size='200 80'><Image /><Button /></object>", "name").Create(chat.Transform).Get<Button>()!;
        var line = World.Assets.Template("ui/common/input_field")!.Create(chat.Transform).Get<InputField>()!;
        scene.Step(30);
        foreach (var control in (Control[])[name, line])
        {
            control.Focus();
            scene.Panels.OpenPopupAndKeepParent(Reconnecting);
            scene.Step(30);
            scene.Panels.CloseCurrentPopupAndOpenOrigin();
            scene.Step(30);
        }
        Assert.True(line.IsTyping);
    }

    [Fact]
    public void AWaitThatEndsClosesNothingElse()
    {
        using var scene = new MenuScene();
        var told = new List<string>();
        var waiting = (ModuleUIWaiting)scene.Panels.OpenPopupAndKeepParent(Waiting)!;
        waiting.SetCallback(() => told.Add("done"), () => told.Add("refused"));
        scene.Popups.OpenNotification("something else");
        scene.Step(610);
        Assert.Equal("Notification", scene.Opened);
        waiting.OnCallBack(new LogicCodeInBound());
        Assert.Empty(told);

        scene.Panels.GetCurrentPanel()!.Close();
        Assert.Equal(None, scene.Panels.CurrentWindow);
        scene.Panels.OpenPopupAndKeepParent(Waiting);
        waiting.SetCallback(() => told.Add("done"), () => told.Add("refused"));
        waiting.OnCallBack(new LogicCodeInBound { LogicCode = LogicCode.NOT_ENOUGH_RESOURCES });
        Assert.Equal(["refused"], told);
        Assert.False(waiting.IsOpened);
    }

    [Fact]
    public void ALateAnswerLeadsNobodyOn()
    {
        using var scene = new MenuScene();
        var (answers, told) = (new List<Action<ResultInbound>>(), new List<string>());
        ModuleUIWaiting.WaitFor(answers.Add, () => told.Add("first"));
        scene.Panels.GetCurrentPanel()!.Close();
        answers[0](new LogicCodeInBound());
        ModuleUIWaiting.WaitFor(answers.Add, () => told.Add("second"));
        answers[0](new LogicCodeInBound());
        Assert.Empty(told);
        answers[1](new LogicCodeInBound());
        Assert.Equal(["second"], told);
    }

    /// <summary>A spinner appears after one second, an error with a retry button after ten. A late response still counts.</summary>
    [Fact]
    public void AScreenTellsWhyItStaysEmpty()
    {
        using var scene = new MenuScene();
        var part = World.Assets.Template("ui/common/waiting_data")!.Create(MainMenuCanvas.Instance!.Transform);
        var answers = new List<Action<ResultInbound>>();
        (bool Spinner, bool Words, bool Again) GetState() =>
            (part.Child("spinner")!.ActiveSelf, part.Child("notice")!.Get<Text>()!.Content.Length > 0, part.Child("tryAgain")!.ActiveSelf);

        part.Get<ModuleWaitingData>()!.ShowAndCall(answers.Add);
        Assert.Equal((false, false, false), GetState());
        scene.Step(90);
        Assert.Equal((true, false, false), GetState());
        scene.Step(600);
        Assert.Equal((false, true, true), GetState());
        part.Get<ModuleWaitingData>()!.TryAgainOnClick();
        Assert.Equal((true, false, false), GetState());
        answers[1](new LogicCodeInBound { LogicCode = LogicCode.INVALID_INPUT_DATA });
        scene.Step(700);
        Assert.Equal((false, true, true), GetState());
        answers[0](new LogicCodeInBound());
        Assert.False(part.ActiveSelf);

        // A response to an earlier request must not complete a new one.
        part.Get<ModuleWaitingData>()!.ShowAndCall(answered => answers.Add(answered));
        answers[1](new LogicCodeInBound());
        Assert.True(part.ActiveSelf);
    }
}
