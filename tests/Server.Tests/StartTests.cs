/*
 * Runs the client frame by frame against a real server, from the title screen through login,
 * tutorial and hub, and through outages at many points. StartServerAndTitle opens the title, and
 * StartAndEnterHub goes on from there to the main screen, leaving the first battle if one starts.
 * Frames pass in Step, StepUntil and Press, so a listener or redirection set up before the next of
 * these calls is in place in time. Outages come from disposing the server, from listeners that
 * never answer, from a proxy that stalls or breaks at a chosen request, or from signals that a
 * test posts itself.
 */
using System.Net;
using System.Net.Sockets;

namespace Eightfold.Server.Tests;

/// <summary>Title screen, login, tutorial and reconnects, with a real server.</summary>
public sealed class StartTests : ClientServerTestBase
{
    /// <summary>Frames to run at full speed while the server is silent, as there is no response to wait for.</summary>
    private const int SilentFrames = 14 * 60;

    /// <summary>
    /// Reads the id from the current connection, so it changes with each login. Tests copy it to a
    /// local variable before they log out or reconnect.
    /// </summary>
    private static long Player => NetworkController.ConnectionHandler!.PlayerId;

    /// <summary>
    /// A guest who logs out and chooses the guest login again gets the same player id. Auto-play is
    /// switched on first, to show that the logout resets it.
    /// </summary>
    [Fact]
    public void GuestKeepsTheAccountAfterALogout()
    {
        using var server = StartServerAndTitle();
        StartAndEnterHub();
        var firstPlayer = Player;
        var game = GameManager.Instance;
        game.IsAutoAttackOn = game.IsAutoSkillOn = true;

        SceneHelper.ReturnToTitle();
        WaitAndClick("buttonLogout");
        // After a logout there is no start button until a login has been chosen.
        Assert.False(HasButton("tabToPlayButton"));
        // The next player may be new, and shouldn't start with auto-play.
        Assert.Equal((false, false), (game.IsAutoAttackOn, game.IsAutoSkillOn));
        WaitAndClick("loginByGuest");
        StartAndEnterHub();
        Assert.Equal(firstPlayer, Player);
    }

    /// <summary>Two accounts on one device share its sign-in. Players need a bound account for the arena.</summary>
    [Fact]
    public void TwoPlayersOfOneDeviceCanBindTheirAccounts()
    {
        using var server = StartServerAndTitle();
        StartAndEnterHub();
        var firstPlayer = Player;
        // The second login leads to another player on the same device. The guest login then
        // returns to the first one, whose account is bound next.
        LogInAs("loginByAccount");
        Assert.NotEqual(firstPlayer, Player);
        LogInAs("loginByGuest");
        MainMenuCanvas.Open<ModuleUISettingMain>(PanelType.HubSettings)!.Bind();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        // A new login shows that the binding is stored with the account, and that the device still
        // leads to the first player although a second account exists.
        SceneHelper.ReturnToTitle();
        StartAndEnterHub();
        Assert.Equal((firstPlayer, true), (Player, NetworkController.ConnectionHandler!.IsLinkedToAnyProvider));
        // The warning has to name the guest login, as the game account belongs to the other player.
        MainMenuCanvas.Open<ModuleUISettingMain>(PanelType.HubSettings)!.LogOut();
        Assert.Contains("guest".Localize(), World.Scenes.Find<ModuleUINotification>()!.Object.Child("board/contentText")!.Get<Text>()!.Content);

        // Starts from the hub and goes through the title, as the login can only be changed there,
        // and ends in the hub again as the chosen player.
        void LogInAs(string loginButton)
        {
            SceneHelper.ReturnToTitle();
            WaitAndClick("buttonLogout");
            WaitAndClick(loginButton);
            // The title screen shows the current login.
            Assert.Equal(loginButton == "loginByGuest" ? "guest" : "game_account", FindButton("buttonLogout")!.Object.Child("player")!.Get<Text>()!.Key);
            StartAndEnterHub();
        }
    }

    /// <summary>
    /// Switches one device between two servers. Pending popups and the login provider are kept for
    /// each server, while the music volume is shared by both.
    /// </summary>
    [Fact]
    public void EachServerHasItsOwnAccountAndLocalData()
    {
        using var homeServer = StartServerAndTitle();
        using var folder = new TemporaryFolder();
        // The second server has its own folder and so its own accounts. Only this file is the same
        // on both.
        File.Copy(Path.Combine(Folder.Path, "secrets.json"), Path.Combine(folder.Path, "secrets.json"));
        using var friendServer = new GameServer(folder.Options());
        StartAndEnterHub();
        var (firstPlayer, pendingPopup) = (Player, new PendingPopup(PanelType.FeatureUnlocked, (int)FeatureType.ARENA));
        // The popup marks the local data of the first server. It must be missing on the second one
        // and be back after the return.
        PlayerLocalData.Instance.PendingPopups.Add(pendingPopup);

        RestartOn($"127.0.0.1:{friendServer.ConfigurationPort}");
        StartAndEnterHub();
        Assert.Empty(PlayerLocalData.Instance.PendingPopups);
        MainMenuCanvas.Open<ModuleUISettingMain>(PanelType.HubSettings)!.Bind();
        Game.StepUntil(() => NetworkController.ConnectionHandler!.IsLinkedToAnyProvider);
        // Set while the client uses the second server, and expected on the first one after the
        // switch.
        PlayerLocalData.Instance.MusicVolume.Value = 0.25f;

        RestartOn(null);
        Assert.Equal((pendingPopup, 0.25f), (Assert.Single(PlayerLocalData.Instance.PendingPopups), PlayerLocalData.Instance.MusicVolume.Value));
        StartAndEnterHub();
        // The binding was made on the second server only, so the first one still uses the login by
        // device.
        Assert.Equal((firstPlayer, AuthProvider.DEVICE_INFO), (Player, PlayerLocalData.Instance.AuthProvider));
        RestartOn($"127.0.0.1:{friendServer.ConfigurationPort}");
        Assert.Equal(AuthProvider.FACEBOOK, PlayerLocalData.Instance.AuthProvider);

        // Simulates a restart of the program with another server.
        void RestartOn(string? server)
        {
            // Saving has to come before Unload, which drops the data in memory. The override is
            // set last, so that the next access loads the data for the new server. Null selects
            // the default server.
            PlayerLocalData.Instance.Save();
            SceneHelper.ReturnToTitle();
            PlayerLocalData.Unload();
            GameApp.ServerOverride = server;
        }
    }

    /// <summary>
    /// Wins the first battle with key presses alone, then logs in again to see that the rewards
    /// were stored on the server.
    /// </summary>
    [Fact]
    public void NewPlayerFightsFirstAndKeepsTheRewards()
    {
        using var server = StartServerAndTitle();
        WaitAndClick("tabToPlayButton");
        // The pattern is also false while no battle exists, so this waits for the scene to load
        // and for the fight to begin.
        Game.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false });
        WaitAndClick("dialog");
        WaitAndClick("dialog");
        // Each round holds four keys for 30 + 30 + 4 + 30 = 94 frames. After 180 rounds, or 16920
        // frames, the loop gives up, and the check below reports how far the fight got.
        for (var second = 0; second < 180 && !ManagerModeBase.Instance!.IsFightInactive; second++)
        {
            Game.Press(Key.D, 30);
            Game.Press(Key.J, 30);
            Game.Press(Key.A, 4);
            Game.Press(Key.J, 30);
        }
        Assert.True(ManagerModeBase.Instance!.HasWon,
            $"{ManagerModeBase.Instance.FightSeconds} s, lost: {ManagerModeBase.Instance.IsFightInactive}, health "
                + $"{ManagerModeBase.Instance.PlayerTeam.CurrentHero.Stats.Health.Fraction}, arenas "
                + $"{string.Join(" ", ManagerModeBase.Instance.Arenas.Select(zone => zone.IsCleared))}");
        // The level-up popup comes before the results. Neither closes by accident if the player is still attacking.
        Game.StepUntil(() => World.Scenes.Find<ModuleUILevelUpHero>() is not null);
        // The attack may still be going on when the popup opens. It must survive these 60 frames,
        // or there is no shade left to click.
        Game.Step(60);
        WaitAndClick("shade");
        Game.StepUntil(() => FindButton("nextButton").OrNull() is { IsUsable: true });
        WaitAndClick("nextButton");
        Game.StepUntil(() => HasButton("fightButton"));
        Assert.Equal(TutorialManagerNew.SecondStageStep, TutorialManagerNew.CurrentStep);
        Assert.True(DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Gold) > 0);
        // All balances are compared after the next login, so a reward that only the client had
        // counted would be noticed.
        var balances = DataAccountPlayer.PlayerBasicInfo!.Money;

        SceneHelper.ReturnToTitle();
        // Waits for a button that can be pressed, not just for one that exists, because the Enter
        // key is sent straight away for a single frame.
        Game.StepUntil(() => FindButton("tabToPlayButton").OrNull() is { IsPressable: true });
        Game.Press(Key.Enter, 1);
        Game.StepUntil(() => IsInHub);
        Assert.Equal(balances, DataAccountPlayer.PlayerBasicInfo!.Money);
    }

    /// <summary>The player leaves the game after each step, and can still complete the tutorial.</summary>
    [Fact]
    public void FollowingTheHighlightsCompletesTheTutorial()
    {
        using var server = StartServerAndTitle();
        WaitAndClick("tabToPlayButton");
        // The loop below asks whether the tutorial is completed, which needs the account to be
        // loaded.
        Game.StepUntil(() => DataAccountPlayer.PlayerBasicInfo is not null);
        var steps = new List<long>();
        while (!TutorialManager.IsCompleted)
        {
            steps.Add(TutorialManagerNew.CurrentStep);
            // The condition does the work here: each check performs one tutorial action and lets
            // 10 frames pass, until the step differs from the one just recorded.
            Game.StepUntil(() =>
            {
                FollowTutorial();
                Game.Step(10);
                return TutorialManagerNew.CurrentStep != steps[^1];
            });
            SceneHelper.ReturnToTitle();
            WaitAndClick("tabToPlayButton");
            Game.StepUntil(() => IsInHub);
        }
        // Each step appears once and in order. If leaving the game lost a step, its number would
        // be recorded twice.
        Assert.Equal([1000, 1001, 1002, 1003, 1004], steps);
    }

    /// <summary>
    /// Delivers the same account data twice, as the client may receive it more than once, and
    /// expects that only one battle is started.
    /// </summary>
    [Fact]
    public void RepeatedAccountDataStartsTheFirstBattleOnce()
    {
        using var server = StartServer();
        PlayerDataInbound? account = null;
        // Keeps the real answer, so that exactly the same data can be posted again below.
        AccountSignals.PartsRequestAnswered.Listen(GameManager.Instance, answer => account = answer);
        World.Scenes.Load(nameof(SceneName.loadingMenu));
        WaitAndClick("tabToPlayButton");
        Game.StepUntil(() => account is not null);
        // Lets the client act on the first answer before the second one comes.
        Game.Step();
        AccountSignals.PartsRequestAnswered.Post(account!);
        Game.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false });
        Assert.Equal(1, BattleParameters.Instance.BattleId);
    }

    /// <summary>
    /// Waits until the progress of two events has loaded, then lets the server count an action and
    /// expects the client to hear of it without asking.
    /// </summary>
    [Fact]
    public void LoginLoadsEventProgressAndReceivesUpdates()
    {
        using var server = StartServerAndTitle(new ManualClock("2026-01-13"));
        StartAndEnterHub();
        // The piggy bank's record follows that of the guild war, which is longer than others.
        Game.StepUntil(() =>
            LiveEvents.Tavern.TypedProgress is { HasNewProgress: false, QuestProgress.Count: > 0 } && LiveEvents.PiggyGold.TypedProgress is not null);
        // The earlier wait required HasNewProgress to be false, so when it turns true this must
        // come from the action counted here.
        server.Accounts.RunAndSave(() => server.CountAction(server.Accounts.Open(Player)!, QuestType.CAMPAIGN_WIN));
        Game.StepUntil(() => LiveEvents.Tavern.TypedProgress!.HasNewProgress);
    }

    /// <summary>The server accepts connections but doesn't respond.</summary>
    [Fact]
    public void TitleShowsThatTheClientSearchesForTheServer()
    {
        // Port 0 lets the system pick a free port, which LocalEndpoint then reports.
        using var silent = new TcpListener(IPAddress.Loopback, 0);
        silent.Start();
        NetworkConfig.ConfigurationServer = $"{silent.LocalEndpoint}";
        World.Scenes.Load(nameof(SceneName.loadingMenu));
        Game.StepUntil(silent.Pending);
        Assert.Contains(FindIn<Text>(World.Scenes.Current.Roots[0]), text => text.Object.IsActive && text.Key == TextKeys.FIND_SERVER);
    }

    /// <summary>
    /// Holds back the first connection for a while and then joins it to the real server. The login
    /// has to work on that same connection.
    /// </summary>
    [Fact]
    public void TitleWaitsForASlowServer()
    {
        using var server = StartServerAndTitle();
        using var silentListener = RedirectToSilentListener();
        Game.StepUntil(silentListener.Pending);
        // These 300 frames are fewer than SilentFrames, so the client should still be waiting,
        // without a start button.
        Game.Step(5 * 60);
        Assert.False(HasButton("tabToPlayButton"));
        using var clientSide = silentListener.AcceptTcpClient();
        using var serverSide = new TcpClient("127.0.0.1", server.GamePort);
        // The two copies forward both directions in the background. What the client sent before
        // this point is still in the socket's buffer and reaches the server first. The tasks
        // aren't awaited, as they run as long as the connection does.
        _ = clientSide.GetStream().CopyToAsync(serverSide.GetStream());
        _ = serverSide.GetStream().CopyToAsync(clientSide.GetStream());
        StartAndEnterHub();
    }

    /// <summary>
    /// A connection that opens but brings no handshake must be closed by the client, which then
    /// offers a retry.
    /// </summary>
    [Fact]
    public void MissingHandshakeEndsTheConnectionWithAMessage()
    {
        using var server = StartServerAndTitle();
        using var silentListener = RedirectToSilentListener();
        Game.StepUntil(silentListener.Pending);
        using var silent = silentListener.AcceptSocket();
        // The retry creates another connector, so the first one is kept to check that it was
        // really closed.
        var firstConnector = NetworkController.Instance.Connector!;
        var panels = MainMenuCanvas.Instance!.Panels;
        // Runs the waiting time without pauses. StepUntil then covers the rest until the message
        // opens.
        Game.Step(SilentFrames);
        Game.StepUntil(() => panels.CurrentPanel == PanelType.Dialog);
        Assert.False(firstConnector.IsConnected);
        // The next attempt reaches a working server.
        NetworkController.Instance.NetworkConfig.Environment.GamePort = server.GamePort;
        ((ModuleUINotification)panels.GetCurrentPanel()!).ClickBtnYes();
        StartAndEnterHub();
    }

    /// <summary>
    /// Nothing in this test listens on the port, so the first connection fails, and the message
    /// must name the address the player entered.
    /// </summary>
    [Fact]
    public void ErrorMessageNamesTheUnreachableServer()
    {
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        GameApp.ServerOverride = $"127.0.0.1:{PortAllocator.Next()}";
        World.Scenes.Load(nameof(SceneName.loadingMenu));
        Assert.Contains(GameApp.ServerOverride, WaitForMessage());
    }

    /// <summary>A server needs two open ports. Its owner may have opened only the one in the address that friends get.</summary>
    [Fact]
    public void ErrorMessageNamesTheBlockedPort()
    {
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        using var server = StartServerAndTitle();
        var blockedPort = PortAllocator.Next();
        // The configuration still arrives through the open port. Only the game port that it
        // contains is replaced, so the second connection is the one that fails.
        SessionSignals.EnvironmentsLoaded.Listen(GameManager.Instance, () => NetworkController.Instance.NetworkConfig.Environment.GamePort = blockedPort);
        Assert.Contains($"{blockedPort}", WaitForMessage());
    }

    /// <summary>The player gets a message and can retry, wherever the server stops responding.</summary>
    [Theory]
    [InlineData(OpCode.SERVER_GET_LIST)]
    [InlineData(OpCode.PLAYER_REGISTER_ENCRYPTED)]
    [InlineData(OpCode.PLAYER_GET_DATA)]
    public void SilentServerCanBeRetriedAtAnyStep(OpCode stalledRequest)
    {
        using var server = StartServer();
        using var proxy = new ConnectionProxy(server.GamePort) { StallAtRequest = stalledRequest };
        World.Scenes.Load(nameof(SceneName.loadingMenu));
        // The server list is requested before the start button appears, so in that case the click
        // has to wait until after the retry. The other two requests follow the click.
        if (stalledRequest != OpCode.SERVER_GET_LIST) WaitAndClick("tabToPlayButton");
        Game.StepUntil(() => proxy.IsStalled);
        Game.Step(SilentFrames);
        Game.StepUntil(() => MainMenuCanvas.Instance?.Panels.CurrentPanel == PanelType.Dialog);
        WaitAndClick("yesButton");
        (proxy.StallAtRequest, proxy.IsStalled) = (null, false);
        if (stalledRequest == OpCode.SERVER_GET_LIST) WaitAndClick("tabToPlayButton");
        // The player is new, so a successful login leads to the first battle.
        Game.StepUntil(() => ManagerModeBase.Instance is not null);
    }

    /// <summary>
    /// Fetches the policy page over HTTP while the client is still on the title, where no account
    /// exists yet.
    /// </summary>
    [Fact]
    public async Task PrivacyPolicyIsAvailableBeforeTheLogin()
    {
        using var server = StartServerAndTitle();
        Game.StepUntil(() => HasButton("buttonPolicy"));
        using var browser = new HttpClient();
        Assert.Contains("Privacy", await browser.GetStringAsync(NetworkConfig.GetPageURI("/policy")));
    }

    /// <summary>
    /// Clicking the start button without a connection must not use it up: it stays, and works once
    /// the server is back.
    /// </summary>
    [Fact]
    public void StartButtonWorksAgainAfterAnOutage()
    {
        var server = StartServerAndTitle();
        Game.StepUntil(() => HasButton("tabToPlayButton"));
        var port = server.GamePort;
        server.Dispose();
        Game.StepUntil(() => !NetworkController.Instance.Connector!.IsConnected);
        WaitAndClick("tabToPlayButton");
        Assert.True(HasButton("tabToPlayButton"));

        // The same port is needed, as the client reconnects to the address it already knows.
        using var restartedServer = StartServer(port);
        // The new connection needs its own handshake and server list before a login is possible.
        Game.StepUntil(() => NetworkController.ConnectionHandler is { IsHandshakeDone: true, Servers.Count: > 0 });
        StartAndEnterHub();
    }

    /// <summary>The button and the text have the same position.</summary>
    [Fact]
    public void ReconnectShowsNoTextOverTheStartButton()
    {
        using var server = StartServerAndTitle();
        Game.StepUntil(() => HasButton("tabToPlayButton"));
        using var proxy = new ConnectionProxy(server.GamePort) { StallAtRequest = OpCode.SERVER_GET_LIST };
        // Ends the working connection, so that the next one stalls at the server list.
        NetworkController.Instance.Connector!.Disconnect();
        Game.StepUntil(() => proxy.IsStalled);
        Game.Step(10);
        Assert.Equal((true, false), (HasButton("tabToPlayButton"), IsStateVisible()));
        // After the timeout and a retry the roles are swapped: the text is shown and the button is
        // gone. The two are never expected together.
        Game.Step(SilentFrames);
        WaitAndClick("yesButton");
        Assert.Equal((false, true), (HasButton("tabToPlayButton"), IsStateVisible()));

        static bool IsStateVisible() => World.Scenes.Find<StartScene>()!.Object.Child("screen/labelState")!.IsActive;
    }

    /// <summary>
    /// The reason given by the server must not be replaced by the timeout message that the stalled
    /// request would bring later.
    /// </summary>
    [Fact]
    public void DisconnectReasonStaysVisibleOnTheTitle()
    {
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        using var server = StartServer();
        using var proxy = new ConnectionProxy(server.GamePort) { StallAtRequest = OpCode.PLAYER_REGISTER_ENCRYPTED };
        World.Scenes.Load(nameof(SceneName.loadingMenu));
        WaitAndClick("tabToPlayButton");
        Game.StepUntil(() => proxy.IsStalled);
        SessionSignals.DisconnectedByServer.Post(DisconnectReason.MAINTAINANCE);
        // Runs 840 + 120 = 960 frames, so that the timeout is certainly over when the message is
        // read.
        Game.Step(SilentFrames + 120);
        Assert.Equal("maintainance".Localize(), WaitForMessage());
    }

    /// <summary>
    /// Empties the server list and reports an error, then expects the start button to load the list
    /// again by itself.
    /// </summary>
    [Fact]
    public void StartButtonReloadsAMissingServerList()
    {
        using var server = StartServerAndTitle();
        Game.StepUntil(() => HasButton("tabToPlayButton"));
        NetworkController.ConnectionHandler!.Servers.Clear();
        // Stands in for a failed answer of the server. It opens a message, which the next line
        // closes.
        SessionSignals.ServerListReceived.Post(LogicCode.SERVER_ERROR);
        WaitAndClick("noButton");
        WaitAndClick("tabToPlayButton");
        // A status text replaces the button, and the login continues without another click.
        Assert.False(HasButton("tabToPlayButton"));
        Game.StepUntil(() => NetworkController.ConnectionHandler!.Servers.Count > 0);
        Game.StepUntil(() => ManagerModeBase.Instance is not null);
    }

    /// <summary>
    /// The message about an outdated client has two buttons. The second one leads back to a working
    /// login.
    /// </summary>
    [Fact]
    public void OutdatedClientCanQuitOrRetry()
    {
        using var server = StartServerAndTitle();
        Game.StepUntil(() => HasButton("tabToPlayButton"));
        SessionSignals.HandshakeAnswered.Post(LogicCode.HANDSHAKE_CLIENT_VERSION_OUTDATE);
        // No frame has passed since the signal, so the message must open while the signal is being
        // handled.
        Assert.True(HasButton("noButton"));
        WaitAndClick("yesButton");
        StartAndEnterHub();
    }

    /// <summary>
    /// Choosing another environment hides the start button until the client is connected again.
    /// </summary>
    [Fact]
    public void EnvironmentCanBeChangedOnTheTitle()
    {
        using var server = StartServerAndTitle();
        Game.StepUntil(() => HasButton("tabToPlayButton"));
        var previousConnection = NetworkController.ConnectionHandler;
        World.Scenes.Find<ServerConnector>()!.ChangeEnvironment(EnvironmentType.Production);
        Assert.False(HasButton("tabToPlayButton"));
        SessionSignals.Reconnected.Post();
        Assert.True(HasButton("tabToPlayButton"));
        // The old connection also had servers, so the wait asks for another connection object as
        // well.
        Game.StepUntil(() => NetworkController.ConnectionHandler is { Servers.Count: > 0 } now && now != previousConnection);
        StartAndEnterHub();
    }

    /// <summary>
    /// Goes through the developer panel: choosing an environment from the list, connecting to it,
    /// and entering a host name.
    /// </summary>
    [Fact]
    public void DevelopersCanChooseEnvironmentAndHost()
    {
        using var server = StartServerAndTitle();
        Game.StepUntil(() => HasButton("tabToPlayButton"));
        var network = NetworkController.Instance;
        // The text is written as the panel shows it, with spaces around the colon, so the same
        // string serves all checks.
        var (balancer, port) = ($"127.0.0.1 : {server.ConfigurationPort}", server.GamePort);
        network.RemoteConfigHandler.SetEnvironments(new ServerEnvironmentList
        {
            Environments = [Environment(EnvironmentType.Production), Environment(EnvironmentType.Sandbox)],
        });
        SessionSignals.ServerResponded.Post();
        var panel = World.Scenes.Find<ModuleUIRemoteServer>()!.Object;
        var environments = panel.GetInChildren<DropDown>()!;
        Assert.Equal([$"Production  {balancer}", $"Sandbox  {balancer}"], environments.Options);

        // Selecting an entry connects at once. The panel shows that it is connecting in the same
        // frame, and the addresses once it is done.
        environments.SelectedIndex = 1;
        Assert.Equal((true, false), (panel.Child("connectingPanel")!.IsActive, panel.Child("connectedPanel")!.IsActive));
        Game.StepUntil(() => panel.Child("connectedPanel")!.IsActive);
        Assert.Equal($"[Sandbox] {balancer}\n[Game] 127.0.0.1 : {port}", panel.Child("connectedPanel/info")!.Get<Text>()!.Content);

        panel.GetInChildren<InputField>()!.Submitted.Notify("localhost");
        Game.StepUntil(() => HasButton("tabToPlayButton"));
        Assert.Equal("localhost", network.NetworkConfig.HostName);
        network.RemoteConfigHandler.SetEnvironment(EnvironmentType.Production);

        // Both environments lead to the same server, so either choice can connect, and only the
        // type tells them apart.
        ServerEnvironment Environment(EnvironmentType type) => new()
        {
            Environment = type,
            LoadBalancerHost = "127.0.0.1",
            LoadBalancerPort = $"{server.ConfigurationPort}",
            GamePort = port,
        };
    }

    /// <summary>
    /// The client asks about each damaged file in turn before it opens a connection. The first can
    /// be discarded, the second is only reported.
    /// </summary>
    [Fact]
    public void DamagedFilesAreResolvedBeforeTheLogin()
    {
        using var server = StartServer();
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        // Counts how often the discard action runs. Question uses it too, to know which of the two
        // messages is open.
        var decisionCount = 0;
        // This file has an action, so its message offers a choice. The next one has none, only a
        // time, and just an OK button.
        World.Device.DamagedFiles.Add(new DamagedFile("/there/device.key", () => decisionCount++));
        World.Device.DamagedFiles.Add(new DamagedFile("/there/accounts.db", null, new DateTime(2026, 3, 9, 17, 5, 0)));
        World.Scenes.Load(nameof(SceneName.loadingMenu));
        Game.StepUntil(() => HasButton("yesButton"));
        Game.Step(60);
        // Even after 60 frames there is no connector, so the login really waits for the answer.
        Assert.Null(NetworkController.Instance.Connector);
        Assert.Contains("/there/device.key", Question());
        // The default button quits, so that the Enter key can't discard the damaged data.
        Assert.Equal(TextKeys.QUIT.Localize(), FindButton("yesButton")!.Object.Child("label")!.Get<Text>()!.Content);
        WaitAndClick("noButton");
        Assert.Equal(1, decisionCount);
        Game.Step(3);
        Assert.Contains("9 March, 17:05", Question());
        WaitAndClick("okButton");
        Game.StepUntil(() => !HasButton("okButton"));
        StartAndEnterHub();

        // Finds the message through its button: yesButton while nothing is decided, okButton
        // afterwards. From there it goes up to the notification and down to its text.
        string Question() =>
            FindButton(decisionCount == 0 ? "yesButton" : "okButton")!
                .Object.GetInParents<ModuleUINotification>()!.Object.Child("board/contentText")!.Get<Text>()!.Content;
    }

    /// <summary>
    /// A player who is already signed in on the device gets an account linked to that sign-in,
    /// without choosing a login.
    /// </summary>
    [Fact]
    public void NewPlayerUsesTheAccountOfTheDevice()
    {
        using var server = StartServer();
        World.Device.Services.SignIn = new SignedInDevice();
        World.Scenes.Load(nameof(SceneName.loadingMenu));
        StartAndEnterHub();
        Assert.Equal([AuthProvider.GOOGLE_PLAY_GAME], NetworkController.ConnectionHandler!.LinkedProviders);
    }

    /// <summary>
    /// The sign-in of the device throws an exception here, and the game has to start as if there
    /// were none.
    /// </summary>
    [Fact]
    public void GameStartsWithoutDeviceServices()
    {
        using var server = StartServer();
        World.Device.Services.SignIn = new SignedInDevice { IsBroken = true };
        World.Scenes.Load(nameof(SceneName.loadingMenu));
        StartAndEnterHub();
    }

    /// <summary>
    /// Covers two outages in the hub. After the short one the client returns by itself, after the
    /// long one it asks first.
    /// </summary>
    [Fact]
    public void HubReconnectsAndAsksAfterALongOutage()
    {
        var server = StartServerAndTitle();
        StartAndEnterHub();
        var (port, player, panels) = (server.GamePort, Player, MainMenuCanvas.Instance!.Panels);
        var reconnectCount = 0;
        SessionSignals.Reconnected.Listen(GameManager.Instance, () => reconnectCount++);
        server.Dispose();
        Game.StepUntil(() => panels.CurrentPanel == PanelType.Reconnecting);
        // The connection succeeds here but no handshake follows, so the panel must stay. The block
        // releases the port before the real server needs it.
        using (var silentListener = new TcpListener(IPAddress.Loopback, port))
        {
            silentListener.Start();
            Game.StepUntil(() => NetworkController.Instance.Connector!.IsConnected);
            Game.Step(10);
            Assert.Equal(PanelType.Reconnecting, panels.CurrentPanel);
        }
        var restartedServer = StartServer(port);
        Game.StepUntil(() => panels.CurrentPanel == PanelType.MainScreen && NetworkController.ConnectionHandler!.IsLoggedIn);
        // The count is 1, so the silent connection wasn't taken for a successful reconnect.
        Assert.Equal((player, 1), (Player, reconnectCount));

        // Another screen than the main one shows that the player returns to where the outage
        // began.
        MainMenuCanvas.Instance!.OpenInPlaceWithTopBar(PanelType.ShopScreen);
        restartedServer.Dispose();
        Game.StepUntil(() => panels.CurrentPanel == PanelType.Reconnecting);
        Game.StepUntil(() => panels.CurrentPanel == PanelType.Dialog);
        // The server has to be up before the click, as the click starts the next attempt.
        using var lastServer = StartServer(port);
        WaitAndClick("yesButton");
        Game.StepUntil(() => NetworkController.ConnectionHandler!.IsLoggedIn);
        Assert.Equal((player, PanelType.ShopScreen), (Player, panels.CurrentPanel));
    }

    /// <summary>Otherwise the player could send the same request again, and pay twice.</summary>
    [Fact]
    public void InputStaysBlockedDuringAPendingRequest()
    {
        var server = StartServerAndTitle();
        StartAndEnterHub();
        // The request below can no longer be answered, so it is still pending after the dialog has
        // been closed.
        server.Dispose();
        AccountDataHandler.RequestPartsAndBlockInput(PlayerDataType.BASIC_INFO);
        var panels = MainMenuCanvas.Instance!.Panels;
        Game.StepUntil(() => panels.CurrentPanel == PanelType.Dialog);
        WaitAndClick("yesButton");
        Game.Step(60);
        Assert.True(panels.IsBlockedByRequest);
    }

    /// <summary>
    /// The battle goes on during the outage. Its result is sent once the server is back, in the
    /// same session.
    /// </summary>
    [Fact]
    public void VictoryDuringAnOutageIsRewardedLater()
    {
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        var server = StartServerAndTitle();
        WaitAndClick("tabToPlayButton");
        Game.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false });
        var (port, gold) = (server.GamePort, DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Gold));
        server.Dispose();
        Game.StepUntil(() => !NetworkController.Instance.Connector!.IsConnected);
        // A battle isn't covered by the reconnect panel, unlike the hub.
        Assert.NotEqual(PanelType.Reconnecting, MainMenuCanvas.Instance!.Panels.CurrentPanel);
        ManagerModeBase.Instance!.Finish(isWin: true);
        // Longer than the timeout of a request.
        Game.Step(20 * 60);
        using var restartedServer = StartServer(port);
        // Depending on the timing, the results or a message with either button may come first. A
        // message is answered, and then the results must follow.
        Game.StepUntil(() => HasButton("nextButton") || HasButton("yesButton") || HasButton("okButton"));
        if (!HasButton("nextButton")) WaitAndClick(HasButton("yesButton") ? "yesButton" : "okButton");
        Game.StepUntil(() => HasButton("nextButton"));
        Assert.True(DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Gold) > gold);
        Assert.Equal(TutorialManagerNew.SecondStageStep, TutorialManagerNew.CurrentStep);
    }

    /// <summary>The server ends before the battle does, and only starts again after the player has left the game.</summary>
    /// <param name="interruption">What happens before the reward arrives: nothing, a login as another player, or a second outage.</param>
    [Theory]
    [InlineData("")]
    [InlineData("somebody else")]
    [InlineData("away again")]
    public void VictoryDuringAnOutageIsRewardedAfterARestart(string interruption)
    {
        var server = StartServerAndTitle();
        WaitAndClick("tabToPlayButton");
        Game.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false });
        // The amount before the victory, which the reward has to raise.
        var (port, gold) = (server.GamePort, DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Gold));
        server.Dispose();
        ManagerModeBase.Instance!.Finish(isWin: true);
        // The server is gone, so the request stays pending and can be looked up on disk.
        Game.StepUntil(() => NetworkController.Instance.Requests.IsPending(OpCode.CAMPAIGN_STAGE_COMPLETE));
        // Drops the data in memory, so the next access reads what was saved.
        PlayerLocalData.Unload();
        // The request has been saved to disk, in case the program is killed here.
        Assert.Contains(PlayerLocalData.Instance.UnconfirmedRequests, request => request.OpCode == OpCode.CAMPAIGN_STAGE_COMPLETE);
        NetworkController.Instance.DisconnectGracefully();
        PlayerLocalData.Unload();
        // This variable is assigned again further down, which a using declaration doesn't allow,
        // so the server is disposed by hand at the end.
        var restartedServer = StartServer(port);
        // Only the last case breaks the connection at the request for the reward. Null means no
        // break.
        using var proxy = new ConnectionProxy(port) { BreakAtRequest = interruption == "away again" ? OpCode.CAMPAIGN_STAGE_COMPLETE : null };
        SceneHelper.ReturnToTitle();
        // The saved request has to outlast the logout and the login by guest. The checks at the
        // end are the same for all cases.
        if (interruption == "somebody else")
        {
            WaitAndClick("buttonLogout");
            WaitAndClick("loginByGuest");
        }
        WaitAndClick("tabToPlayButton");
        if (interruption == "away again")
        {
            Game.StepUntil(() => proxy.IsBreakDone);
            restartedServer.Dispose();
            Game.StepUntil(() => HasButton("yesButton"));
            // Both ports are kept, as the client needs the configuration port as well as the game
            // port to find this server again.
            restartedServer = new GameServer(Folder.Options() with { GamePort = port, ConfigurationPort = restartedServer.ConfigurationPort });
            WaitAndClick("yesButton");
        }
        Game.StepUntil(() => IsInHub || ManagerModeBase.Instance is { IsFightInactive: false });
        Assert.True(DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Gold) > gold);
        Assert.True(DataAccountPlayer.PlayerCampaign!.HasClearedStage(CampaignConfig.FirstStageId));
        // A request left here would count as unconfirmed and could be sent again.
        Assert.Empty(PlayerLocalData.Instance.UnconfirmedRequests);
        restartedServer.Dispose();
    }

    /// <summary>
    /// A callback of a replaced connection may arrive late. It must not end the connection that is
    /// in use by then.
    /// </summary>
    [Fact]
    public void LateDisconnectOfAnOldConnectionIsIgnored()
    {
        using var server = StartServerAndTitle();
        StartAndEnterHub();
        var previousConnector = NetworkController.Instance.Connector!;
        // The callback is taken from the old connector now and called below, after the new
        // connection has logged in.
        var onDisconnected = previousConnector.OnDisconnected!;
        NetworkController.Instance.Disconnect();
        Game.StepUntil(() => NetworkController.Instance.Connector is { IsConnected: true } now
            && now != previousConnector
            && NetworkController.ConnectionHandler!.IsLoggedIn
            && IsInHub);
        onDisconnected();
        Game.Step(30);
        Assert.True(IsInHub && NetworkController.Instance.Connector!.IsConnected);
    }

    /// <summary>
    /// The latency changes with each ping, so a value that stays the same shows that no pings are
    /// sent during the pause.
    /// </summary>
    [Fact]
    public void PingsPauseWithTheGame()
    {
        using var server = StartServerAndTitle();
        StartAndEnterHub();
        var connector = NetworkController.Instance.Connector!;
        Game.StepUntil(() => connector.LatestLatency > 0);
        GameApp.PauseGame(SoundManager.Instance.Object);
        // The first 3600 frames, a minute at 60 frames per second, let a ping that was already on
        // its way finish. Only the second minute is measured.
        Game.Step(60 * 60);
        var lastLatency = connector.LatestLatency;
        Game.Step(60 * 60);
        Assert.Equal(lastLatency, connector.LatestLatency);
        GameApp.UnPauseGame(SoundManager.Instance.Object);
        Game.StepUntil(() => connector.LatestLatency != lastLatency);
    }

    /// <summary>Server numbers needn't start at 1. If the last server no longer exists, the newest one is selected.</summary>
    [Theory]
    [InlineData(5, 5)]
    [InlineData(3, 9)]
    public void LastUsedServerIsSelected(int lastServer, int expected)
    {
        using var server = StartServerAndTitle();
        Game.StepUntil(() => HasButton("tabToPlayButton"));
        var servers = NetworkController.ConnectionHandler!.Servers;
        // With servers 5, 7 and 9, a last login on 5 selects 5. Server 3 doesn't exist, so 9, the
        // highest number, is selected instead.
        servers.Clear();
        (servers[5], servers[7], servers[9]) = (0, 0, 0);
        PlayerLocalData.Instance.LastLoginServerId = lastServer;
        var login = World.Scenes.Find<ModuleUILogin>()!;
        login.GuestOnClick();
        Assert.Equal("choose_server".Localize(), FindButton("selectServerButton")!.Object.Child("label")!.Get<Text>()!.Content);
        // The list opens with a server already selected, and the OK button accepts it unchanged.
        login.SelectServerOnclick();
        WaitAndClick("okButton");
        Assert.Equal(expected, PlayerLocalData.Instance.ServerId);
        Assert.Equal($"cluster_{expected}".Localize(), FindButton("selectServerButton")!.Object.Child("label")!.Get<Text>()!.Content);

        // A server that the player has chosen since then comes first.
        PlayerLocalData.Instance.ServerId = 7;
        login.SelectServerOnclick();
        WaitAndClick("okButton");
        Assert.Equal(7, PlayerLocalData.Instance.ServerId);
    }

    /// <summary>
    /// An unknown login provider is refused and brings back the start button. After a proper login,
    /// the announcement of maintenance is shown as a toast.
    /// </summary>
    [Fact]
    public void RefusedLoginCanBeRetriedAndMaintenanceIsAnnounced()
    {
        using var server = StartServerAndTitle();
        Game.StepUntil(() => HasButton("tabToPlayButton"));
        // No provider is expected to have this number, so the login fails without any change to
        // the server.
        PlayerLocalData.Instance.AuthProvider = (AuthProvider)99;
        WaitAndClick("tabToPlayButton");
        Game.StepUntil(() => HasButton("tabToPlayButton"));
        Assert.Null(DataAccountPlayer.PlayerBasicInfo);
        PlayerLocalData.Instance.AuthProvider = AuthProvider.DEVICE_INFO;
        StartAndEnterHub();
        Game.StepUntil(() => PopupManager.Instance.IsActive);

        LanguageManager.Instance.SetLanguage(LanguageType.English);
        // The client asks the server to announce maintenance in 120 seconds, which the toast must
        // show as 2 minutes.
        NetworkController.Instance.Connector!.Send(OpCode.SERVER_PREPARE_MAINTAIN, new OutboundBuilder().PutInt(120));
        // The toast isn't visible yet, so its text has to be searched among inactive objects too.
        var toast = PopupManager.Instance.Object.GetInChildren<ToastPopup>()!.Object.GetInChildren<Text>(includeInactive: true)!;
        Game.StepUntil(() => toast.Content == UtilityGame.Format(TextKeys.MAINTENANCE_IN_MINUTES_FORMAT.Localize(), 2));
    }

    /// <summary>The day changes at midnight, or when the server's clock is corrected.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(-4000)]
    public void NewDayRestartsTheGameAfterAMessage(int days)
    {
        using var server = StartServerAndTitle();
        StartAndEnterHub();
        var panels = MainMenuCanvas.Instance!.Panels;
        Game.Step(70);
        // One day forward or 4000 days back: a different day counts, not just a later one.
        server.SkipTime(days * TimeHelper.SecondsInDay);
        Game.StepUntil(() => panels.CurrentPanel == PanelType.Dialog);
        // Another message hides the one about the new day, which returns afterwards.
        var isAnswered = false;
        // Opens on top of the message about the new day. The first OK click must therefore answer
        // this one, which isAnswered confirms.
        PopupManager.Instance.OpenNotification("", () => isAnswered = true);
        Game.Step(130);
        WaitAndClick("okButton");
        Assert.True(isAnswered);
        Game.StepUntil(() => panels.CurrentPanel == PanelType.Dialog);
        WaitAndClick("okButton");
        Game.StepUntil(() => HasButton("tabToPlayButton"));
        Assert.Null(DataAccountPlayer.PlayerBasicInfo);
        StartAndEnterHub();
        // After the new login the day is current, so the message must not appear again.
        Game.Step(130);
        Assert.Equal(PanelType.MainScreen, MainMenuCanvas.Instance!.Panels.CurrentPanel);
    }

    /// <summary>The game used to restart while drawn cards were still face down, so that players never saw their rewards.</summary>
    [Fact]
    public void NewDayWaitsUntilDrawnCardsAreRevealed()
    {
        using var server = StartServerAndTitle();
        StartAndEnterHub();
        var panels = MainMenuCanvas.Instance!.Panels;
        Game.Step(70);
        ModuleUIDrawResult.Open(AssetPaths.ShopChests.Get()!.GetChest(1)!, isSingle: true,
            new FullReward { Resources = [new Resource(ResourceType.Money, (int)MoneyType.Gold, 5)] });
        // The client has to notice the new day before the check makes sense, so the test waits for
        // the client's own time to pass this point.
        var tomorrow = GameManager.GetCurrentTime() + TimeHelper.SecondsInDay;
        server.SkipTime(TimeHelper.SecondsInDay);
        Game.StepUntil(() => GameManager.GetCurrentTime() >= tomorrow);
        // Time enough for the message to appear if the drawn cards didn't hold it back.
        Game.Step(130);
        Assert.Equal(PanelType.GachaScreen, panels.CurrentPanel);
        WaitAndClick("turnAllButton");
        WaitAndClick("done");
        Game.StepUntil(() => panels.CurrentPanel == PanelType.Dialog);
    }

    /// <summary>
    /// The clock starts 10 seconds before midnight, and 1800 frames pass on the title, which is 30
    /// seconds at 60 frames per second. Nobody is logged in, so the day may change without a
    /// message.
    /// </summary>
    [Fact]
    public void MidnightOnTheTitleScreenNeedsNoRestart()
    {
        using var server = StartServerAndTitle(new GameClock(new DateTimeOffset(2026, 1, 8, 23, 59, 50, TimeSpan.Zero)));
        Game.StepUntil(() => HasButton("tabToPlayButton"));
        Game.Step(30 * 60);
        StartAndEnterHub();
        Game.Step(130);
        Assert.True(IsInHub);
    }

    /// <summary>
    /// The server returns without its accounts. The client reports this, and the next start creates
    /// a new player, who begins with the first battle.
    /// </summary>
    [Fact]
    public void LostAccountIsReportedAndReplaced()
    {
        var server = StartServerAndTitle();
        StartAndEnterHub();
        var port = server.GamePort;
        server.Dispose();
        // The files can only be removed after the server has been disposed, as it works with them
        // until then.
        foreach (var file in Directory.GetFiles(Folder.Path, "accounts.*")) File.Delete(file);
        using var restartedServer = StartServer(port);
        WaitAndClick("okButton");
        WaitAndClick("tabToPlayButton");
        Game.StepUntil(() => ManagerModeBase.Instance is not null);
    }

    /// <summary>The server was updated during the session.</summary>
    [Fact]
    public void OutdatedClientReturnsToTheTitle()
    {
        using var server = StartServerAndTitle();
        StartAndEnterHub();
        SessionSignals.HandshakeAnswered.Post(LogicCode.HANDSHAKE_CLIENT_VERSION_OUTDATE);
        // This waits for the start button, so it also proves that the client went back to the
        // title.
        StartAndEnterHub();
    }

    /// <summary>Pressing other buttons during the request doesn't change its amount.</summary>
    [Fact]
    public void OpenedChestsMatchTheRequest()
    {
        using var server = StartServerAndTitle();
        StartAndEnterHub();
        var chests = new Resource(ResourceType.ChestItem, 5, 9);
        // The chests are added on the server and then in the client's copy, so both begin with 9
        // and no fetch is needed.
        server.Accounts.RunAndSave(() => server.Accounts.Open(Player)!.Get<PlayerInventory>().Change(chests.Type, chests.Id, chests.Value));
        DataAccountPlayer.PlayerInventory!.Change(chests.Type, chests.Id, chests.Value);
        RewardDetails.TryOpenConversion(chests);
        var panels = MainMenuCanvas.Instance!.Panels;
        var count = panels.GetCurrentPanel()!.Object.GetInChildren<CountSelector>()!;
        // Goes down to 1 and then up by one, so the request is for 2 chests. The maximum chosen
        // after the click must not count, and 9 - 2 = 7 remain.
        count.OnClickDecreaseMax();
        count.OnClickIncrease();
        FindButton("combineButton")!.Click();
        count.OnClickIncreaseMax();
        FindButton("combineButton").OrNull()?.Click();
        Game.StepUntil(() => DataAccountPlayer.PlayerInventory!.GetCount(chests.Type, chests.Id) < chests.Value);
        // Gives a second request, if one was sent by mistake, time to change the count.
        Game.Step(30);
        Assert.Equal(7, DataAccountPlayer.PlayerInventory!.GetCount(chests.Type, chests.Id));
        server.Accounts.RunAndSave(() => Assert.Equal(7, server.Accounts.Open(Player)!.Get<PlayerInventory>().GetCount(chests.Type, chests.Id)));
    }

    /// <summary>
    /// A device whose player is already signed in. Only SignInByDevice brings a user; a sign-in by
    /// provider is refused, and scores and achievements are ignored.
    /// </summary>
    private sealed class SignedInDevice : ISignIn
    {
        public bool IsBroken { get; init; }

        /// <summary>
        /// True even for a broken device, so that callers get as far as the sign-in that throws.
        /// </summary>
        public bool IsReady => true;

        public void SignIn(string provider, Action<SignedInUser> done, Action<string> refused) => refused("");

        /// <summary>
        /// The argument is evaluated first, so on a broken device the exception reaches the caller
        /// and done is never called.
        /// </summary>
        public void SignInByDevice(Action<SignedInUser?> done) =>
            done(IsBroken ? throw new InvalidOperationException("as planned") : new SignedInUser("games", "owner-1", "Ava", ""));

        public void SignOut(string provider) { }

        public void PostScore(string provider, string leaderboard, long score) { }

        public void ShowLeaderboard(string provider, string leaderboard) { }

        public void ShowAchievements(string provider) { }

        public void ReportProgress(string provider, string achievement, double progress) { }
    }

    /// <summary>Starts a server, and opens the title screen.</summary>
    private GameServer StartServerAndTitle(TimeProvider? clock = null)
    {
        // The server comes first, so that the title finds it at once. The caller owns the server
        // and has to dispose it.
        var server = StartServer(clock: clock);
        World.Scenes.Load(nameof(SceneName.loadingMenu));
        return server;
    }

    /// <summary>Redirects the client to a listener that accepts connections but never responds.</summary>
    private static TcpListener RedirectToSilentListener()
    {
        var silentListener = new TcpListener(IPAddress.Loopback, 0);
        silentListener.Start();
        // The port is replaced when the configuration arrives, so this method must be called
        // before any frame lets the client connect. The caller disposes the listener.
        SessionSignals.EnvironmentsLoaded.Listen(GameManager.Instance, () =>
            NetworkController.Instance.NetworkConfig.Environment.GamePort = ((IPEndPoint)silentListener.LocalEndpoint).Port);
        return silentListener;
    }

    /// <summary>
    /// Works for new and returning players. A new one lands in the first battle, which is left
    /// early, while for others there is no battle to leave.
    /// </summary>
    private void StartAndEnterHub()
    {
        WaitAndClick("tabToPlayButton");
        Game.StepUntil(() => IsInHub || ManagerModeBase.Instance is not null);
        ManagerModeBase.Instance?.ReturnToHub();
        Game.StepUntil(() => IsInHub);
    }

    /// <summary>
    /// False as well while no main menu exists, so it can be polled during scene changes.
    /// </summary>
    private static bool IsInHub => MainMenuCanvas.Instance?.Panels.CurrentPanel == PanelType.MainScreen;

    /// <summary>
    /// Returns the text of whichever notification is open first, so an unexpected message shows up
    /// in the failed comparison.
    /// </summary>
    private string WaitForMessage()
    {
        Game.StepUntil(() => World.Scenes.Find<ModuleUINotification>() is not null);
        return World.Scenes.Find<ModuleUINotification>()!.Object.Child("board/contentText")!.Get<Text>()!.Content;
    }

    /// <summary>
    /// Waits only until the button exists, not until it can be pressed. The 3 frames afterwards let
    /// the click take effect before the next check.
    /// </summary>
    private void WaitAndClick(string name)
    {
        Game.StepUntil(() => HasButton(name));
        FindButton(name)!.Click();
        Game.Step(3);
    }

    /// <summary>
    /// Performs at most one action per call, so the caller repeats it. The order matters: speech is
    /// clicked away first, then a running battle is won, then the highlighted control is pressed,
    /// and otherwise a popup or the results are closed.
    /// </summary>
    private static void FollowTutorial()
    {
        var panel = MainMenuCanvas.Instance?.Panels.GetCurrentPanel();
        if (TutorialManager.Instance.IsSpeaking) FindButton("dialog")!.Click();
        else if (ManagerModeBase.Instance is { IsFightInactive: false } battle) battle.Finish(isWin: true);
        else if (TutorialManager.Instance.Object.Child("blockingCanvas") is { IsActive: true } overlay && overlay.Get<UiGroup>()!.TakesPointer)
        {
            // The lesson depends on the current step and on the open window. Its target is looked
            // up inside that panel, and the control belonging to it is clicked.
            var lesson = GameAssetPaths.TutorialData.Get()!.FindHighlight((int)TutorialManagerNew.CurrentStep, panel!.WindowType)!;
            ((Button)TutorialStep.FindControl(lesson.FindTarget(panel)!.Object)!).Click();
        }
        else FindButton(HasButton("shade") ? "shade" : "nextButton").OrNull()?.Click();
    }

    private static bool HasButton(string name) => FindButton(name) != null;
}
