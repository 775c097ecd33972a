/*
 * Runs the guild screens of the game client against a server while a second client, the master of
 * the guild "Closed", acts from outside. A test opens a panel, presses its controls and steps the
 * game until the server's answer shows in the labels or in DataAccountPlayer. Preconditions are
 * written into the player's account on the server with ChangeAccount; FetchAccount has to follow
 * where the client should know of them, and is left out where the client should be out of date.
 * AskAsMaster returns only after the server has accepted the master's command.
 */
namespace Eightfold.Server.Tests;

/// <summary>Guild screens while the guild's master and other members act.</summary>
public sealed class GuildScreenTests : HubTestBase
{
    /// <summary>
    /// A second player on the same server, connected for the whole test. It founds the guild
    /// "Closed" and decides who belongs to it.
    /// </summary>
    private readonly TestClient _master;

    public GuildScreenTests()
    {
        _master = new TestClient(Server.GamePort, Folder.Path, "master");
        _master.Connect();
        // The id is above zero only once the login has been answered, and the account below is
        // opened by this id.
        Game.StepUntil(() => _master.Login.PlayerId > 0);
        Server.Accounts.RunAndSave(() =>
        {
            var account = Server.Accounts.Open(_master.Login.PlayerId)!;
            FeatureUnlocker.UnlockAll(Server, account);
            // Gems and features must be in place before GUILD_CREATE is sent below, because
            // AskAsMaster fails the constructor on any answer but SUCCESS.
            account.Info.Money[MoneyType.Gem] = 200;
        });
        ChangeAccount(account => FeatureUnlocker.UnlockAll(Server, account));
        // The first flag makes the guild private: a request to join becomes an application that
        // waits for the master's decision.
        AskAsMaster(OpCode.GUILD_CREATE, new OutboundBuilder().PutString("Closed").PutInt(2).PutBool(false).PutBool(false));
        FetchAccount();
        // The tests compare toasts and dialogs with English sentences.
        LanguageManager.Instance.SetLanguage(LanguageType.English);
    }

    /// <summary>
    /// If no toast is open, the fallback text is returned instead of an exception, so that the
    /// assertion reports a plain mismatch.
    /// </summary>
    private static string ToastText => PopupManager.Instance.Object.GetInChildren<ToastPopup>()?.Object.GetInChildren<Text>()?.Content ?? "";

    /// <summary>
    /// The player of the game client under test, not the master. Requires an existing connection.
    /// </summary>
    private static long PlayerId => NetworkController.ConnectionHandler!.PlayerId;

    public override void Dispose()
    {
        // The master's client is closed first, as it is connected to the server that the base
        // class provides.
        _master.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// Follows an applicant through refusal, acceptance and removal. The label's key tells the
    /// state of the application: guild_apply if there is none, guild_applied while it is pending.
    /// </summary>
    [Fact]
    public void RefusalAndRemovalAreShownToPlayer()
    {
        var screen = MainMenuCanvas.Open<ModuleUIGuildScene>(PanelType.GuildScreen)!.Object;
        var (apply, label) = (screen.Child("hall/applyButton")!.Get<Button>()!, screen.Child("hall/applyButton/label")!.Get<Text>()!);
        screen.Child("hall/search/field")!.Get<InputField>()!.Value = "Closed";
        screen.Get<ModuleUIGuildScene>()!.OnClickSearch();
        Game.StepUntil(() => label.Key == "guild_apply");
        apply.Click();
        Game.StepUntil(() => label.Key == "guild_applied");
        DecideApplication(isAccepted: false);
        // The key changes back only when the refusal has reached the client, so the toast is read
        // after this wait.
        Game.StepUntil(() => label.Key == "guild_apply");
        Assert.Equal("Closed has turned you down.", ToastText);

        apply.Click();
        Game.StepUntil(() => label.Key == "guild_applied");
        DecideApplication(isAccepted: true);
        Game.StepUntil(() => DataAccountPlayer.PlayerGuild!.GuildDetail is not null);
        // The guild screen is closed, as in a battle.
        screen.Get<ModuleUIGuildScene>()!.Close();
        AskAsMaster(OpCode.GUILD_MEMBER_KICK, new OutboundBuilder().PutLong(PlayerId));
        // The kick has been confirmed by now. Reloading must clear GuildDetail and raise the toast
        // without an open guild screen.
        GuildHandler.Reload();
        Game.StepUntil(() => DataAccountPlayer.PlayerGuild!.GuildDetail is null);
        Assert.Equal("You no longer belong to Closed.", ToastText);
    }

    /// <summary>A second click would only report that the player is already in a guild.</summary>
    [Fact]
    public void JoinButtonIsDisabledUntilGuildIsLoaded()
    {
        // The player left the previous guild while the clock was years ahead.
        ChangeAccount(account => account.Get<PlayerGuild>().LastLeaveTime = int.MaxValue);
        FetchAccount();
        var join = MainMenuCanvas.Open<ModuleUIGuildScene>(PanelType.GuildScreen)!.Object.Child("hall/search/anyButton")!.Get<Button>()!;
        Game.StepUntil(() => join.IsPressable);
        join.Click();
        // Ends when the guild is loaded or the button can be pressed again, whichever comes first.
        // A button released too early would end the wait without a guild, and the assertion fails.
        Game.StepUntil(() => DataAccountPlayer.PlayerGuild!.GuildDetail is not null || join.IsPressable);
        Assert.NotNull(DataAccountPlayer.PlayerGuild!.GuildDetail);
    }

    [Fact]
    public void GuildDescriptionSupportsOtherScripts()
    {
        // The constructor gives gems only to the master, but here the player founds a guild.
        ChangeAccount(account => account.Info.Money[MoneyType.Gem] = 200);
        FetchAccount();
        var popup = MainMenuCanvas.Open<ModuleUICreateGuildPopup>(PanelType.CreateGuildPopup)!;
        popup.InitData(null);
        // The popup's first input field holds the name and the second the description. The test
        // depends on this order.
        FindIn<InputField>(popup.Object)[0].Value = "山と川";
        var description = FindIn<InputField>(popup.Object)[1];
        description.Focus();
        // Typed as keyboard input instead of being assigned to Value, so the text passes through
        // the field's own handling.
        Game.Input.Type(new string('山', 200));
        Game.Step();
        FindButton("createButton")!.Click();
        // Compares with what the field has kept, which may be less than the 200 characters typed.
        Game.StepUntil(() => DataAccountPlayer.PlayerGuild!.GuildDetail is { } guild && guild.GuildDescription == description.Value);
    }

    /// <summary>Neither a visit to the shop nor a notification resets the search, even if the player has begun to type another name.</summary>
    [Fact]
    public void SearchResultsAreKeptUntilScreenIsClosed()
    {
        var screen = MainMenuCanvas.Open<ModuleUIGuildScene>(PanelType.GuildScreen)!;
        // Several results mean the unfiltered list, a single one the search for "Closed". The
        // counts below tell the two apart.
        Game.StepUntil(() => CountResults() > 1);
        screen.Object.Child("hall/search/field")!.Get<InputField>()!.Value = "Closed";
        screen.OnClickSearch();
        Game.StepUntil(() => CountResults() == 1);
        ModuleUIShop.Open(ShopTab.CURRENCY_GEM);
        MainMenuCanvas.Instance!.Panels.CloseCurrent();
        Assert.Equal(1, CountResults());
        // Only the text changes, no search is started. The result must stay although it no longer
        // matches the field.
        screen.Object.Child("hall/search/field")!.Get<InputField>()!.Value = "Clothes";
        FindButton("applyButton")!.Click();
        Game.StepUntil(() => FindIn<Text>(screen.Object).Exists(text => text.Key == "guild_applied"));
        DecideApplication(isAccepted: false);
        Game.StepUntil(() => !FindIn<Text>(screen.Object).Exists(text => text.Key == "guild_applied"));
        Assert.Equal(1, CountResults());
        screen.Close();
        MainMenuCanvas.Open(PanelType.GuildScreen);
        Game.StepUntil(() => CountResults() > 1);

        // Also counts after the screen is closed and reopened, so it depends on the panel keeping
        // the same object.
        int CountResults() => FindIn<GuildElement>(screen.Object.Child("hall/search")!).Count;
    }

    /// <summary>Other members have beaten the stage while the player was looking at it.</summary>
    [Fact]
    public void AttackOnBeatenStageShowsNextStage()
    {
        ChangeAccount(account => Server.Feature<LiveEventFeature>().StartForDeveloper(account, LiveEvents.GuildWar, day: 3));
        FetchAccount();
        var screen = MainMenuCanvas.Open<ModuleUIGuildScene>(PanelType.GuildScreen)!;
        GuildHandler.JoinAny();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        screen.OpenWar();
        // Stage ids start at 1, the list of islands at 0. If stage 1 is current, the loop presses
        // island 1 for stage 2, then island 0 for stage 1.
        var (title, stage) = (screen.Object.Child("war/panel/title")!.Get<Text>()!, LiveEvents.GuildWar.TypedProgress!.War.CurrentStageId);
        // Selects another stage first, then this one again.
        foreach (var selectedStage in (int[])[stage + 1, stage]) FindIn<GuildWarStageIsland>(screen.Object)[selectedStage - 1].Pressed!(selectedStage);
        Assert.Equal($"STAGE {stage}", title.Content);
        // Advances the war on the server only. Without a fetch, the client still offers the beaten
        // stage.
        ChangeAccount(account => Server.Feature<GuildFeature>().GuildOf(account)!.War.CurrentStageId++);
        FindButton("fightButton")!.Click();
        Game.StepUntil(() => MainMenuCanvas.Instance!.Panels.CurrentPanel == PanelType.Dialog);
        var message = World.Scenes.Find<ModuleUINotification>()!;
        Assert.Equal("This stage has fallen already.", message.Object.Child("board/contentText")!.Get<Text>()!.Content);
        message.Close();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.Equal($"STAGE {stage + 1}", title.Content);
    }

    [Fact]
    public void ArrowLeadsBackToCurrentStageOfWar()
    {
        ChangeAccount(account => Server.Feature<LiveEventFeature>().StartForDeveloper(account, LiveEvents.GuildWar, day: 3));
        FetchAccount();
        var screen = MainMenuCanvas.Open<ModuleUIGuildScene>(PanelType.GuildScreen)!;
        GuildHandler.JoinAny();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        // The joined guild may have got further already. Stage 1 lies at position 0 of the map,
        // where the arrow has to lead.
        ChangeAccount(account => Server.Feature<GuildFeature>().GuildOf(account)!.War.CurrentStageId = 1);
        GuildHandler.Reload();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        screen.OpenWar();
        Game.Step(5);
        var (map, arrow) = (screen.Object.Child("war/isles")!.Get<ScrollView>()!, screen.Object.Child("war/previous")!.Get<Button>()!);
        Assert.False(arrow.Object.ActiveSelf);
        map.ScrollTo(map.MaxPosition);
        Assert.True(arrow.Object.ActiveSelf);
        arrow.Click();
        Game.StepUntil(() => map.Position.X == 0);
        Assert.False(arrow.Object.ActiveSelf);
    }

    /// <summary>The button is pressed before the screen is notified.</summary>
    [Theory]
    [InlineData("fightButton")]
    [InlineData("leaveButton")]
    public void RemovedMemberIsToldOnNextAction(string button)
    {
        ChangeAccount(account => Server.Feature<LiveEventFeature>().StartForDeveloper(account, LiveEvents.GuildWar, day: 3));
        FetchAccount();
        var screen = MainMenuCanvas.Open<ModuleUIGuildScene>(PanelType.GuildScreen)!;
        GuildHandler.JoinAny();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        // Remembered now, because the client loses GuildDetail with the membership.
        var guild = DataAccountPlayer.PlayerGuild!.GuildDetail!.GuildName;
        if (button == "fightButton") screen.OpenWar();
        // Removes the entry directly instead of by GUILD_MEMBER_KICK, so the client still shows
        // the guild when the button is pressed.
        ChangeAccount(account => Server.Feature<GuildFeature>().GuildOf(account)!.Members.Remove(account.Id));
        FindButton(button)!.Click();
        // Confirms a question if the button has raised one, and does nothing otherwise.
        World.Scenes.Find<ModuleUINotification>().OrNull()?.ClickBtnYes();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.Equal($"You no longer belong to {guild}.", ToastText);
        Assert.Equal(PanelType.GuildScreen, MainMenuCanvas.Instance!.Panels.CurrentPanel);
        Assert.True(FindButton("applyButton")!.Object.IsActive);
    }

    [Fact]
    public void WarTimePopupClosesAtDeadline()
    {
        var popup = MainMenuCanvas.Open<ModuleUIGuildWarSetupTime>(PanelType.GuildWarStartTimeSelect)!;
        var deadline = AssetPaths.GuildWarStartTimeConfig.Get(1)!.SetupSeconds;
        // Puts the deadline, StartTime plus SetupSeconds, three seconds ahead. With 100 setup
        // seconds, the event would have begun 97 seconds ago.
        popup.InitData(new EventRun { DataId = 1, StartTime = GameManager.GetCurrentTime() + 3 - deadline });
        Game.Step(30);
        Assert.True(popup.IsOpened);
        Game.StepUntil(() => !popup.IsOpened);
    }

    /// <summary>
    /// Callers wait for guild_applied first, so that there is an application to decide.
    /// </summary>
    private void DecideApplication(bool isAccepted) =>
        AskAsMaster(OpCode.GUILD_APPLICATION_MANAGE, new OutboundBuilder().PutLong(PlayerId).PutBool(isAccepted));

    /// <summary>
    /// Steps the game until the reply has arrived. A refused command fails here rather than in a
    /// later wait that would never end.
    /// </summary>
    private void AskAsMaster(OpCode opCode, Outbound body)
    {
        LogicCode? response = null;
        _master.Ask<LogicCodeInBound>(opCode, body, received => response = received.LogicCode);
        Game.StepUntil(() => response is not null);
        Assert.Equal(LogicCode.SUCCESS, response);
    }
}
