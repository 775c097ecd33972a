namespace Eightfold.Server.Tests;

/// <summary>Guild screens while the guild's master and other members act.</summary>
public sealed class GuildScreenTests : PlayerInHub
{
    private readonly TestClient _master;

    public GuildScreenTests()
    {
        _master = new TestClient(Server.Port, Folder.Path, "master");
        _master.Connect();
        Game.StepUntil(() => _master.Login.PlayerId > 0);
        Server.Accounts.Change(() =>
        {
            var account = Server.Accounts.Open(_master.Login.PlayerId)!;
            Gates.Open(Server, account);
            account.Info.Money[MoneyType.Gem] = 200;
        });
        Change(account => Gates.Open(Server, account));
        Ask(OpCode.GUILD_CREATE, new OutboundBuilder().PutString("Closed").PutInt(2).PutBool(false).PutBool(false));
        Fetch();
        LanguageManager.Instance.SetLanguage(LanguageType.English);
    }

    private static string Toast => PopupManager_uGUI.Instance.Object.GetInChildren<ToastPopup>()?.Object.GetInChildren<Text>()?.Content ?? "";

    private static long Player => NetworkController.ConnectionHandler!.PlayerId;

    public override void Dispose()
    {
        _master.Dispose();
        base.Dispose();
    }

    [Fact]
    public void WhoIsRefusedMayAskAgainAndWhoIsSentAwayIsToldSo()
    {
        var screen = MainMenuCanvas.Open<ModuleUIGuildScene>(MainMenuPanelType.GuildScene)!.Object;
        var (apply, label) = (screen.Child("hall/applyButton")!.Get<Button>()!, screen.Child("hall/applyButton/label")!.Get<Text>()!);
        screen.Child("hall/search/field")!.Get<InputField>()!.Value = "Closed";
        screen.Get<ModuleUIGuildScene>()!.OnClickSearch();
        Game.StepUntil(() => label.Key == "guild_apply");
        apply.Click();
        Game.StepUntil(() => label.Key == "guild_applied");
        Decide(isAccepted: false);
        Game.StepUntil(() => label.Key == "guild_apply");
        Assert.Equal("Closed has turned you down.", Toast);

        apply.Click();
        Game.StepUntil(() => label.Key == "guild_applied");
        Decide(isAccepted: true);
        Game.StepUntil(() => DataAccountPlayer.PlayerGuild!.GuildDetail is not null);
        // The guild screen is closed, as in a battle.
        screen.Get<ModuleUIGuildScene>()!.Close();
        Ask(OpCode.GUILD_MEMBER_KICK, new OutboundBuilder().PutLong(Player));
        GuildHandler.Reload();
        Game.StepUntil(() => DataAccountPlayer.PlayerGuild!.GuildDetail is null);
        Assert.Equal("You no longer belong to Closed.", Toast);
    }

    /// <summary>A second click would only report that the player is already in a guild.</summary>
    [Fact]
    public void WhoHasJoinedWaitsUntilHeSeesHisGuild()
    {
        // The player left the previous guild while the clock was years ahead.
        Change(account => account.Get<PlayerGuild>().LastLeaveTime = int.MaxValue);
        Fetch();
        var join = MainMenuCanvas.Open<ModuleUIGuildScene>(MainMenuPanelType.GuildScene)!.Object.Child("hall/search/anyButton")!.Get<Button>()!;
        Game.StepUntil(() => join.IsPressable);
        join.Click();
        Game.StepUntil(() => DataAccountPlayer.PlayerGuild!.GuildDetail is not null || join.IsPressable);
        Assert.NotNull(DataAccountPlayer.PlayerGuild!.GuildDetail);
    }

    [Fact]
    public void WhatAGuildSaysOfItselfArrivesInEveryScript()
    {
        Change(account => account.Info.Money[MoneyType.Gem] = 200);
        Fetch();
        var popup = MainMenuCanvas.Open<ModuleUICreateGuildPopup>(MainMenuPanelType.CreateGuildPopup)!;
        popup.InitData(null);
        In<InputField>(popup.Object)[0].Value = "山と川";
        var description = In<InputField>(popup.Object)[1];
        description.Focus();
        Game.Input.Type(new string('山', 200));
        Game.Step();
        Find("createButton")!.Click();
        Game.StepUntil(() => DataAccountPlayer.PlayerGuild!.GuildDetail is { } guild && guild.GuildDescription == description.Value);
    }

    /// <summary>Visiting the shop in between doesn't reset the search.</summary>
    [Fact]
    public void WhatWasSearchedForIsForgottenWithTheVisit()
    {
        var screen = MainMenuCanvas.Open<ModuleUIGuildScene>(MainMenuPanelType.GuildScene)!;
        Game.StepUntil(() => CountResults() > 1);
        screen.Object.Child("hall/search/field")!.Get<InputField>()!.Value = "Closed";
        screen.OnClickSearch();
        Game.StepUntil(() => CountResults() == 1);
        ModuleUIShop.Open(ShopTab.CURRENCY_GEM);
        MainMenuCanvas.Instance!.ControllerPanel.CloseCurrentPopupAndOpenOrigin();
        Assert.Equal(1, CountResults());
        screen.Close();
        MainMenuCanvas.Open(MainMenuPanelType.GuildScene);
        Game.StepUntil(() => CountResults() > 1);

        int CountResults() => In<GuildElement>(screen.Object.Child("hall/search")!).Count;
    }

    /// <summary>Other members have beaten the stage while the player was looking at it.</summary>
    [Fact]
    public void WhoComesTooLateToAStageIsToldThatItHasFallen()
    {
        Change(account => Server.Feature<LiveEventFeature>().StartForDeveloper(account, LiveEvents.GuildWar, day: 3));
        Fetch();
        var screen = MainMenuCanvas.Open<ModuleUIGuildScene>(MainMenuPanelType.GuildScene)!;
        GuildHandler.JoinAny();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        screen.OpenWar();
        var (title, stage) = (screen.Object.Child("war/panel/title")!.Get<Text>()!, LiveEvents.GuildWar.Player!.War.CurrentGuildStageId);
        // Selects another stage first, then this one again.
        foreach (var selectedStage in (int[])[stage + 1, stage]) In<GuildWarStageIsland>(screen.Object)[selectedStage - 1].Pressed!(selectedStage);
        Assert.Equal($"STAGE {stage}", title.Content);
        Change(account => Server.Feature<GuildFeature>().GuildOf(account)!.War.CurrentGuildStageId++);
        Find("fightButton")!.Click();
        Game.StepUntil(() => MainMenuCanvas.Instance!.ControllerPanel.CurrentWindow == MainMenuPanelType.Notification);
        var message = World.Scenes.Find<ModuleUINotification>()!;
        Assert.Equal("This stage has fallen already.", message.Object.Child("board/contentText")!.Get<Text>()!.Content);
        message.Close();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.Equal($"STAGE {stage + 1}", title.Content);
    }

    /// <summary>The button is pressed before the screen is notified.</summary>
    [Theory]
    [InlineData("fightButton")]
    [InlineData("leaveButton")]
    public void WhoWasSentAwayReadsThatWhateverHePresses(string button)
    {
        Change(account => Server.Feature<LiveEventFeature>().StartForDeveloper(account, LiveEvents.GuildWar, day: 3));
        Fetch();
        var screen = MainMenuCanvas.Open<ModuleUIGuildScene>(MainMenuPanelType.GuildScene)!;
        GuildHandler.JoinAny();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        var guild = DataAccountPlayer.PlayerGuild!.GuildDetail!.GuildName;
        if (button == "fightButton") screen.OpenWar();
        Change(account => Server.Feature<GuildFeature>().GuildOf(account)!.Members.Remove(account.Id));
        Find(button)!.Click();
        World.Scenes.Find<ModuleUINotification>().OrNull()?.ClickBtnYes();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.Equal($"You no longer belong to {guild}.", Toast);
        Assert.Equal(MainMenuPanelType.GuildScene, MainMenuCanvas.Instance!.ControllerPanel.CurrentWindow);
        Assert.True(Find("applyButton")!.Object.IsActive);
    }

    [Fact]
    public void TheHourIsChosenBeforeItIsSettled()
    {
        var popup = MainMenuCanvas.Open<ModuleUIGuildWarSetupTime>(MainMenuPanelType.GuildWarSetupTime)!;
        var deadline = Loaders.GuildWarStartTimeConfig.Get(1)!.SetupTimeDeadLine;
        popup.InitData(new EventTime { DataId = 1, StartTime = GameManager.GetCurrentTime() + 3 - deadline });
        Game.Step(30);
        Assert.True(popup.IsOpened);
        Game.StepUntil(() => !popup.IsOpened);
    }

    private void Decide(bool isAccepted) => Ask(OpCode.GUILD_APPLICATION_MANAGE, new OutboundBuilder().PutLong(Player).PutBool(isAccepted));

    private void Ask(OpCode opCode, Outbound body)
    {
        LogicCode? answer = null;
        _master.Ask<LogicCodeInBound>(opCode, body, given => answer = given.LogicCode);
        Game.StepUntil(() => answer is not null);
        Assert.Equal(LogicCode.SUCCESS, answer);
    }
}
