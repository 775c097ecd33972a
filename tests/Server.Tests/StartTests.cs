using System.Net;
using System.Net.Sockets;
using Eightfold.Tests;

namespace Eightfold.Server.Tests;

/// <summary>Title screen, login, tutorial and reconnects, with a real server.</summary>
public sealed class StartTests : RealClient
{
    /// <summary>Frames to run at full speed while the server is silent, as there is no response to wait for.</summary>
    private const int MostPatience = 14 * 60;

    private static long Player => NetworkController.ConnectionHandler!.PlayerId;

    [Fact]
    public void AGuestWhoLogsOutComesBackToTheSameAccount()
    {
        using var server = Start();
        Play();
        var first = Player;
        var game = GameManager.Instance;
        game.IsActivedAutoAttack = game.IsActivedAutoSkill = true;

        SceneHelper.ToSceneLoading();
        Press("buttonLogout");
        Assert.False(IsThere("tabToPlayButton"));
        // The next player may be new, and shouldn't start with auto-play.
        Assert.Equal((false, false), (game.IsActivedAutoAttack, game.IsActivedAutoSkill));
        Press("loginByGuest");
        Play();
        Assert.Equal(first, Player);
    }

    /// <summary>Two accounts on one device share its sign-in. Players need a bound account for the arena.</summary>
    [Fact]
    public void BothWhoShareADeviceCanBindTheirAccounts()
    {
        using var server = Start();
        Play();
        var first = Player;
        LogInAs("loginByAccount");
        Assert.NotEqual(first, Player);
        LogInAs("loginByGuest");
        MainMenuCanvas.Open<ModuleUISettingMain>(MainMenuPanelType.SettingOnMain)!.Bind();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        SceneHelper.ToSceneLoading();
        Play();
        Assert.Equal((first, true), (Player, NetworkController.ConnectionHandler!.IsBoundToAny));
        // The warning has to name the guest login, as the game account belongs to the other player.
        MainMenuCanvas.Open<ModuleUISettingMain>(MainMenuPanelType.SettingOnMain)!.LogOut();
        Assert.Contains("guest".Localize(), World.Scenes.Find<ModuleUINotification>()!.Object.Child("board/contentText")!.Get<Text>()!.Content);

        void LogInAs(string who)
        {
            SceneHelper.ToSceneLoading();
            Press("buttonLogout");
            Press(who);
            // The title screen shows the current login.
            Assert.Equal(who == "loginByGuest" ? "guest" : "game_account", Find("buttonLogout")!.Object.Child("player")!.Get<Text>()!.Key);
            Play();
        }
    }

    [Fact]
    public void WhoPlaysOnAFriendsServerComesHomeToHisOwnAccount()
    {
        using var home = Start();
        using var folder = new TemporaryFolder();
        File.Copy(Path.Combine(Folder.Path, "secrets.json"), Path.Combine(folder.Path, "secrets.json"));
        using var friend = new GameServer(folder.Options());
        Play();
        var (first, news) = (Player, new PendingPopup(MainMenuPanelType.AutoUnlockFeature, (int)FeatureType.ARENA));
        PlayerLocalData.Instance.PendingPopups.Add(news);

        RestartOn($"127.0.0.1:{friend.ConfigurationPort}");
        Play();
        Assert.Empty(PlayerLocalData.Instance.PendingPopups);
        MainMenuCanvas.Open<ModuleUISettingMain>(MainMenuPanelType.SettingOnMain)!.Bind();
        Game.StepUntil(() => NetworkController.ConnectionHandler!.IsBoundToAny);
        PlayerLocalData.Instance.VolumeBGM.Value = 0.25f;

        RestartOn(null);
        Assert.Equal((news, 0.25f), (Assert.Single(PlayerLocalData.Instance.PendingPopups), PlayerLocalData.Instance.VolumeBGM.Value));
        Play();
        Assert.Equal((first, AuthProvider.DEVICE_INFO), (Player, PlayerLocalData.Instance.AuthProvider));
        RestartOn($"127.0.0.1:{friend.ConfigurationPort}");
        Assert.Equal(AuthProvider.FACEBOOK, PlayerLocalData.Instance.AuthProvider);

        // Simulates a restart of the program with another server.
        void RestartOn(string? server)
        {
            PlayerLocalData.Instance.Save();
            SceneHelper.ToSceneLoading();
            PlayerLocalData.Unload();
            GameApp.ServerOverride = server;
        }
    }

    [Fact]
    public void ANewPlayerFightsFirstAndKeepsTheSpoils()
    {
        using var server = Start();
        Press("tabToPlayButton");
        Game.StepUntil(() => ManagerModeBase.Instance is { IsFinishGame: false });
        Press("dialog");
        Press("dialog");
        for (var second = 0; second < 180 && !ManagerModeBase.Instance!.IsFinishGame; second++)
        {
            Game.Press(Key.D, 30);
            Game.Press(Key.J, 30);
            Game.Press(Key.A, 4);
            Game.Press(Key.J, 30);
        }
        Assert.True(ManagerModeBase.Instance!.IsWinGame,
            $"{ManagerModeBase.Instance.TotalTimePlay} s, lost: {ManagerModeBase.Instance.IsFinishGame}, health {ManagerModeBase.Instance.UserInGame.CurrentController.Stat.Health.Percent}, arenas {string.Join(" ", ManagerModeBase.Instance.Zones.Select(zone => zone.IsFinish))}");
        // The level-up popup comes before the results. Neither closes by accident if the player is still attacking.
        Game.StepUntil(() => World.Scenes.Find<ModuleUILevelUpHero>() is not null);
        Game.Step(60);
        Press("shade");
        Game.StepUntil(() => Find("nextButton").OrNull() is { IsUsable: true });
        Press("nextButton");
        Game.StepUntil(() => IsThere("fightButton"));
        Assert.Equal(TutorialManagerNew.STEP_CAMPAIGN12, TutorialManagerNew.Step);
        Assert.True(DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Gold) > 0);
        var held = DataAccountPlayer.PlayerBasicInfo!.Money;

        SceneHelper.ToSceneLoading();
        Game.StepUntil(() => Find("tabToPlayButton").OrNull() is { IsPressable: true });
        Game.Press(Key.Enter, 1);
        Game.StepUntil(() => IsInHub);
        Assert.Equal(held, DataAccountPlayer.PlayerBasicInfo!.Money);
    }

    /// <summary>The player leaves the game after each step, and can still complete the tutorial.</summary>
    [Fact]
    public void WhoOnlyDoesWhatHeIsShownLearnsAll()
    {
        using var server = Start();
        Press("tabToPlayButton");
        Game.StepUntil(() => DataAccountPlayer.PlayerBasicInfo is not null);
        var steps = new List<long>();
        while (!TutorialManager.IsAllTutorialCompleted)
        {
            steps.Add(TutorialManagerNew.Step);
            Game.StepUntil(() =>
            {
                DoWhatIsShown();
                Game.Step(10);
                return TutorialManagerNew.Step != steps[^1];
            });
            SceneHelper.ToSceneLoading();
            Press("tabToPlayButton");
            Game.StepUntil(() => IsInHub);
        }
        Assert.Equal([1000, 1001, 1002, 1003, 1004], steps);
    }

    [Fact]
    public void WhatArrivesAfterTheAccountDoesNotBeginTheFirstFightTwice()
    {
        using var server = Serve();
        PlayerDataInbound? account = null;
        AccountSignals.GetDataPlayer.Listen(GameManager.Instance, answer => account = answer);
        World.Scenes.Load(nameof(SceneName.loadingMenu));
        Press("tabToPlayButton");
        Game.StepUntil(() => account is not null);
        Game.Step();
        AccountSignals.GetDataPlayer.Post(account!);
        Game.StepUntil(() => ManagerModeBase.Instance is { IsFinishGame: false });
        Assert.Equal(1, DataSceneManager.Instance.BattleId);
    }

    [Fact]
    public void WhoComesKnowsHowHeStandsInTheEventsThatRunAndHearsOfHisProgress()
    {
        using var server = Start(new SetClock("2026-01-13"));
        Play();
        // The piggy bank's record follows that of the guild war, which is longer than others.
        Game.StepUntil(() => LiveEvents.Tavern.Player is { IsUpdate: false, QuestProgress.Count: > 0 } && LiveEvents.PiggyGold.Player is not null);
        server.Accounts.Change(() => server.CountAction(server.Accounts.Open(Player)!, QuestType.CAMPAIGN_WIN));
        Game.StepUntil(() => LiveEvents.Tavern.Player!.IsUpdate);
    }

    /// <summary>The server accepts connections but doesn't respond.</summary>
    [Fact]
    public void WhoWaitsForASilentServerReadsWhatFor()
    {
        using var silent = new TcpListener(IPAddress.Loopback, 0);
        silent.Start();
        NetworkConfig.ConfigurationServer = $"{silent.LocalEndpoint}";
        World.Scenes.Load(nameof(SceneName.loadingMenu));
        Game.StepUntil(silent.Pending);
        Assert.Contains(In<Text>(World.Scenes.Current.Roots[0]), text => text.Object.IsActive && text.Key == Keys.FIND_SERVER);
    }

    [Fact]
    public void TheStartWaitsForAServerThatIsSlowToAnswer()
    {
        using var server = Start();
        using var door = OpenSilentDoor();
        Game.StepUntil(door.Pending);
        Game.Step(5 * 60);
        Assert.False(IsThere("tabToPlayButton"));
        using var guest = door.AcceptTcpClient();
        using var host = new TcpClient("127.0.0.1", server.Port);
        _ = guest.GetStream().CopyToAsync(host.GetStream());
        _ = host.GetStream().CopyToAsync(guest.GetStream());
        Play();
    }

    [Fact]
    public void AServerThatNeverGreetsIsLeftAndThePlayerHearsOfIt()
    {
        using var server = Start();
        using var door = OpenSilentDoor();
        Game.StepUntil(door.Pending);
        using var silent = door.AcceptSocket();
        var firstConnector = NetworkController.Instance.Connector!;
        var panels = MainMenuCanvas.Instance!.ControllerPanel;
        Game.Step(MostPatience);
        Game.StepUntil(() => panels.CurrentWindow == MainMenuPanelType.Notification);
        Assert.False(firstConnector.IsConnected);
        // The next attempt reaches a working server.
        NetworkController.Instance.NetworkConfig.Server.GamePort = server.Port;
        ((ModuleUINotification)panels.GetCurrentPanel()!).ClickBtnYes();
        Play();
    }

    [Fact]
    public void WhoMeetsNobodyAtAFriendsAddressReadsWhichItIs()
    {
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        GameApp.ServerOverride = $"127.0.0.1:{OwnPort.Next()}";
        World.Scenes.Load(nameof(SceneName.loadingMenu));
        Assert.Contains(GameApp.ServerOverride, ReadQuestion());
    }

    /// <summary>A server needs two open ports. Its owner may have opened only the one in the address that friends get.</summary>
    [Fact]
    public void WhoIsKeptOutByAFirewallReadsWhichPortItCloses()
    {
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        using var server = Start();
        var closed = OwnPort.Next();
        SessionSignals.GetDefaultServerType.Listen(GameManager.Instance, () => NetworkController.Instance.NetworkConfig.Server.GamePort = closed);
        Assert.Contains($"{closed}", ReadQuestion());
    }

    /// <summary>The player gets a message and can retry, wherever the server stops responding.</summary>
    [Theory]
    [InlineData(OpCode.SERVER_GET_LIST)]
    [InlineData(OpCode.PLAYER_REGISTER_ENCRYPTED)]
    [InlineData(OpCode.PLAYER_GET_DATA)]
    public void AServerThatFallsSilentIsLeftToo(OpCode stalledRequest)
    {
        using var server = Serve();
        using var line = new Line(server.Port) { StallAt = stalledRequest };
        World.Scenes.Load(nameof(SceneName.loadingMenu));
        if (stalledRequest != OpCode.SERVER_GET_LIST) Press("tabToPlayButton");
        Game.StepUntil(() => line.IsStalled);
        Game.Step(MostPatience);
        Game.StepUntil(() => MainMenuCanvas.Instance?.ControllerPanel.CurrentWindow == MainMenuPanelType.Notification);
        Press("yesButton");
        (line.StallAt, line.IsStalled) = (null, false);
        if (stalledRequest == OpCode.SERVER_GET_LIST) Press("tabToPlayButton");
        Game.StepUntil(() => ManagerModeBase.Instance is not null);
    }

    [Fact]
    public async Task WhatIsKeptOfPlayersCanBeReadBeforeTheyPlay()
    {
        using var server = Start();
        Game.StepUntil(() => IsThere("buttonPolicy"));
        using var browser = new HttpClient();
        Assert.Contains("Privacy", await browser.GetStringAsync(NetworkConfig.GetPageURI("/policy")));
    }

    [Fact]
    public void ATapWhileTheServerIsAwayCanBeRepeated()
    {
        var server = Start();
        Game.StepUntil(() => IsThere("tabToPlayButton"));
        var port = server.Port;
        server.Dispose();
        Game.StepUntil(() => !NetworkController.Instance.Connector!.IsConnected);
        Press("tabToPlayButton");
        Assert.True(IsThere("tabToPlayButton"));

        using var next = Serve(port);
        Game.StepUntil(() => NetworkController.ConnectionHandler is { WasHandshake: true, ServerDict.Count: > 0 });
        Play();
    }

    [Fact]
    public void WithoutServersToChooseFromAPressAsksForThemAgain()
    {
        using var server = Start();
        Game.StepUntil(() => IsThere("tabToPlayButton"));
        NetworkController.ConnectionHandler!.ServerDict.Clear();
        SessionSignals.GetServerList.Post(LogicCode.SERVER_ERROR);
        Press("noButton");
        Press("tabToPlayButton");
        // A status text replaces the button, and the login continues without another click.
        Assert.False(IsThere("tabToPlayButton"));
        Game.StepUntil(() => NetworkController.ConnectionHandler!.ServerDict.Count > 0);
        Game.StepUntil(() => ManagerModeBase.Instance is not null);
    }

    [Fact]
    public void WhoseGameIsOlderThanItsServerIsNotLeftWithNothingToPress()
    {
        using var server = Start();
        Game.StepUntil(() => IsThere("tabToPlayButton"));
        SessionSignals.OnHandshakeResult.Post(LogicCode.HANDSHAKE_CLIENT_VERSION_OUTDATE);
        Assert.True(IsThere("noButton"));
        Press("yesButton");
        Play();
    }

    [Fact]
    public void AnotherEnvironmentIsEnteredFromTheStart()
    {
        using var server = Start();
        Game.StepUntil(() => IsThere("tabToPlayButton"));
        var before = NetworkController.ConnectionHandler;
        World.Scenes.Find<ServerConnector>()!.ChangeServer(RemoteServerType.Production);
        Assert.False(IsThere("tabToPlayButton"));
        SessionSignals.ConnectedSuccess.Post();
        Assert.True(IsThere("tabToPlayButton"));
        Game.StepUntil(() => NetworkController.ConnectionHandler is { ServerDict.Count: > 0 } now && now != before);
        Play();
    }

    [Fact]
    public void AnotherEnvironmentIsChosenFromTheListOfAllAndDevelopersNameTheHost()
    {
        using var server = Start();
        Game.StepUntil(() => IsThere("tabToPlayButton"));
        var network = NetworkController.Instance;
        var (balancer, port) = ($"127.0.0.1 : {server.ConfigurationPort}", server.Port);
        network.RemoteConfigHandler.SetServer(new RemoteDataSnapshot
        {
            ServerList = [Environment(RemoteServerType.Production), Environment(RemoteServerType.Sandbox)],
        });
        SessionSignals.GetRemoteDataWithCurrentServer.Post();
        var panel = World.Scenes.Find<ModuleUIRemoteServer>()!.Object;
        var environments = panel.GetInChildren<DropDown>()!;
        Assert.Equal([$"Production  {balancer}", $"Sandbox  {balancer}"], environments.Options);

        environments.Value = 1;
        Assert.Equal((true, false), (panel.Child("connectingPanel")!.IsActive, panel.Child("connectedPanel")!.IsActive));
        Game.StepUntil(() => panel.Child("connectedPanel")!.IsActive);
        Assert.Equal($"[Sandbox] {balancer}\n[Game] 127.0.0.1 : {port}", panel.Child("connectedPanel/info")!.Get<Text>()!.Content);

        panel.GetInChildren<InputField>()!.Submitted.Notify("localhost");
        Game.StepUntil(() => IsThere("tabToPlayButton"));
        Assert.Equal("localhost", network.NetworkConfig.HostName);
        network.RemoteConfigHandler.SetServer(RemoteServerType.Production);

        ServerInfo Environment(RemoteServerType type) => new()
        {
            Server = type,
            LoadBalancerHost = "127.0.0.1",
            LoadBalancerPort = $"{server.ConfigurationPort}",
            GamePort = port,
        };
    }

    [Fact]
    public void WhatIsDamagedIsDecidedAboutBeforeAnythingElse()
    {
        using var server = Serve();
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        var decided = 0;
        World.Device.Damaged.Add(new DamagedFile("/there/device.key", () => decided++));
        World.Device.Damaged.Add(new DamagedFile("/there/accounts.db", null, new DateTime(2026, 3, 9, 17, 5, 0)));
        World.Scenes.Load(nameof(SceneName.loadingMenu));
        Game.StepUntil(() => IsThere("yesButton"));
        Game.Step(60);
        Assert.Null(NetworkController.Instance.Connector);
        Assert.Contains("/there/device.key", Question());
        // The default button quits, so that the Enter key can't discard the damaged data.
        Assert.Equal(Keys.QUIT.Localize(), Find("yesButton")!.Object.Child("label")!.Get<Text>()!.Content);
        Press("noButton");
        Assert.Equal(1, decided);
        Game.Step(3);
        Assert.Contains("9 March, 17:05", Question());
        Press("okButton");
        Game.StepUntil(() => !IsThere("okButton"));
        Play();

        string Question() =>
            Find(decided == 0 ? "yesButton" : "okButton")!.Object.GetInParents<ModuleUINotification>()!.Object.Child("board/contentText")!.Get<Text>()!.Content;
    }

    [Fact]
    public void WhoIsNewPlaysUnderTheAccountOfHisDevice()
    {
        using var server = Serve();
        World.Device.Services.SignIn = new SignedInDevice();
        World.Scenes.Load(nameof(SceneName.loadingMenu));
        Play();
        Assert.Equal([AuthProvider.GOOGLE_PLAY_GAME], NetworkController.ConnectionHandler!.ListAuthProviderBound);
    }

    [Fact]
    public void TheGameBeginsWithoutTheServicesOfTheDevice()
    {
        using var server = Serve();
        World.Device.Services.SignIn = new SignedInDevice { IsBroken = true };
        World.Scenes.Load(nameof(SceneName.loadingMenu));
        Play();
    }

    [Fact]
    public void TheHubWaitsForAServerThatIsAwayAndAsksWhenItStaysAway()
    {
        var server = Start();
        Play();
        var (port, player, panels) = (server.Port, Player, MainMenuCanvas.Instance!.ControllerPanel);
        var returns = 0;
        SessionSignals.ConnectedSuccess.Listen(GameManager.Instance, () => returns++);
        server.Dispose();
        Game.StepUntil(() => panels.CurrentWindow == MainMenuPanelType.Reconnecting);
        using (var tunnel = new TcpListener(IPAddress.Loopback, port))
        {
            tunnel.Start();
            Game.StepUntil(() => NetworkController.Instance.Connector!.IsConnected);
            Game.Step(10);
            Assert.Equal(MainMenuPanelType.Reconnecting, panels.CurrentWindow);
        }
        var next = Serve(port);
        Game.StepUntil(() => panels.CurrentWindow == MainMenuPanelType.MainScreen && NetworkController.ConnectionHandler!.IsLogon);
        Assert.Equal((player, 1), (Player, returns));

        MainMenuCanvas.Instance!.OpenPopupWithTopBar(MainMenuPanelType.ShopScreen);
        next.Dispose();
        Game.StepUntil(() => panels.CurrentWindow == MainMenuPanelType.Reconnecting);
        Game.StepUntil(() => panels.CurrentWindow == MainMenuPanelType.Notification);
        using var last = Serve(port);
        Press("yesButton");
        Game.StepUntil(() => NetworkController.ConnectionHandler!.IsLogon);
        Assert.Equal((player, MainMenuPanelType.ShopScreen), (Player, panels.CurrentWindow));
    }

    /// <summary>Otherwise the player could send the same request again, and pay twice.</summary>
    [Fact]
    public void WhoWaitsForAnAnswerPressesNothingElseWhileTheServerIsAway()
    {
        var server = Start();
        Play();
        server.Dispose();
        AccountDataHandler.GetPlayerDataAndWait(PlayerDataType.BASIC_INFO);
        var panels = MainMenuCanvas.Instance!.ControllerPanel;
        Game.StepUntil(() => panels.CurrentWindow == MainMenuPanelType.Notification);
        Press("yesButton");
        Game.Step(60);
        Assert.True(panels.IsBlockedByRequest);
    }

    [Fact]
    public void AVictoryWhileTheServerIsAwayIsPaidForWhenItIsBack()
    {
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        var server = Start();
        Press("tabToPlayButton");
        Game.StepUntil(() => ManagerModeBase.Instance is { IsFinishGame: false });
        var (port, gold) = (server.Port, DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Gold));
        server.Dispose();
        Game.StepUntil(() => !NetworkController.Instance.Connector!.IsConnected);
        Assert.NotEqual(MainMenuPanelType.Reconnecting, MainMenuCanvas.Instance!.ControllerPanel.CurrentWindow);
        ManagerModeBase.Instance!.Finish(isWin: true);
        // Longer than the timeout of a request.
        Game.Step(20 * 60);
        using var next = Serve(port);
        Game.StepUntil(() => IsThere("nextButton") || IsThere("yesButton") || IsThere("okButton"));
        if (!IsThere("nextButton")) Press(IsThere("yesButton") ? "yesButton" : "okButton");
        Game.StepUntil(() => IsThere("nextButton"));
        Assert.True(DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Gold) > gold);
        Assert.Equal(TutorialManagerNew.STEP_CAMPAIGN12, TutorialManagerNew.Step);
    }

    /// <summary>The server ends before the battle does, and only starts again after the player has left the game.</summary>
    /// <param name="meanwhile">What happens before the reward arrives: nothing, a login as another player, or a second outage.</param>
    [Theory]
    [InlineData("")]
    [InlineData("somebody else")]
    [InlineData("away again")]
    public void AVictoryIsPaidForThoughHeLeavesBeforeTheServerIsBack(string meanwhile)
    {
        var server = Start();
        Press("tabToPlayButton");
        Game.StepUntil(() => ManagerModeBase.Instance is { IsFinishGame: false });
        var (port, gold) = (server.Port, DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Gold));
        server.Dispose();
        ManagerModeBase.Instance!.Finish(isWin: true);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsPending(OpCode.CAMPAIGN_STAGE_COMPLETE));
        PlayerLocalData.Unload();
        // The request has been saved to disk, in case the program is killed here.
        Assert.Contains(PlayerLocalData.Instance.UnconfirmedRequests, request => request.OpCode == OpCode.CAMPAIGN_STAGE_COMPLETE);
        NetworkController.Instance.DisconnectGracefully();
        PlayerLocalData.Unload();
        var next = Serve(port);
        using var line = new Line(port) { CutBefore = meanwhile == "away again" ? OpCode.CAMPAIGN_STAGE_COMPLETE : null };
        SceneHelper.ToSceneLoading();
        if (meanwhile == "somebody else")
        {
            Press("buttonLogout");
            Press("loginByGuest");
        }
        Press("tabToPlayButton");
        if (meanwhile == "away again")
        {
            Game.StepUntil(() => line.IsWhole);
            next.Dispose();
            Game.StepUntil(() => IsThere("yesButton"));
            next = new GameServer(Folder.Options() with { Port = port, ConfigurationPort = next.ConfigurationPort });
            Press("yesButton");
        }
        Game.StepUntil(() => IsInHub || ManagerModeBase.Instance is { IsFinishGame: false });
        Assert.True(DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Gold) > gold);
        Assert.True(DataAccountPlayer.PlayerCampaign!.IsPassStage(CampaignConfig.FirstStage));
        Assert.Empty(PlayerLocalData.Instance.UnconfirmedRequests);
        next.Dispose();
    }

    [Fact]
    public void ALateFarewellOfAnOldConnectionChangesNothing()
    {
        using var server = Start();
        Play();
        var old = NetworkController.Instance.Connector!;
        var farewell = old.OnDisconnected!;
        NetworkController.Instance.Disconnect();
        Game.StepUntil(() => NetworkController.Instance.Connector is { IsConnected: true } now
            && now != old
            && NetworkController.ConnectionHandler!.IsLogon
            && IsInHub);
        farewell();
        Game.Step(30);
        Assert.True(IsInHub && NetworkController.Instance.Connector!.IsConnected);
    }

    [Fact]
    public void TheConnectionIsKeptAliveWhileTheGameRuns()
    {
        using var server = Start();
        Play();
        var connector = NetworkController.Instance.Connector!;
        Game.StepUntil(() => connector.LatestLatency > 0);
        GameApp.PauseGame(SoundManager.Instance.Object);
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
    public void TheServerOfTheLastLoginIsChosen(int last, int expected)
    {
        using var server = Start();
        Game.StepUntil(() => IsThere("tabToPlayButton"));
        var servers = NetworkController.ConnectionHandler!.ServerDict;
        servers.Clear();
        (servers[5], servers[7], servers[9]) = (0, 0, 0);
        PlayerLocalData.Instance.LastLoginServer = last;
        var login = World.Scenes.Find<ModuleUILogin>()!;
        login.GuestOnClick();
        Assert.Equal("choose_server".Localize(), Find("selectServerButton")!.Object.Child("label")!.Get<Text>()!.Content);
        login.SelectServerOnclick();
        Press("okButton");
        Assert.Equal(expected, PlayerLocalData.Instance.Server);
        Assert.Equal($"cluster_{expected}".Localize(), Find("selectServerButton")!.Object.Child("label")!.Get<Text>()!.Content);
    }

    [Fact]
    public void ARefusedLoginCanBeTriedAgainAndAMaintenanceIsAnnounced()
    {
        using var server = Start();
        Game.StepUntil(() => IsThere("tabToPlayButton"));
        PlayerLocalData.Instance.AuthProvider = (AuthProvider)99;
        Press("tabToPlayButton");
        Game.StepUntil(() => IsThere("tabToPlayButton"));
        Assert.Null(DataAccountPlayer.PlayerBasicInfo);
        PlayerLocalData.Instance.AuthProvider = AuthProvider.DEVICE_INFO;
        Play();
        Game.StepUntil(() => PopupManager_uGUI.Instance.IsActive);

        LanguageManager.Instance.SetLanguage(LanguageType.English);
        NetworkController.Instance.Connector!.Send(OpCode.SERVER_PREPARE_MAINTAIN, new OutboundBuilder().PutInt(120));
        var toast = PopupManager_uGUI.Instance.Object.GetInChildren<ToastPopup>()!.Object.GetInChildren<Text>(includeInactive: true)!;
        Game.StepUntil(() => toast.Content == UtilityGame.Format(Keys.MAINTAIN_REMAIN_MINUTE.Localize(), 2));
    }

    /// <summary>The day changes at midnight, or when the server's clock is corrected.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(-4000)]
    public void ANewDayAsksOnceAndBeginsTheGameAnew(int days)
    {
        using var server = Start();
        Play();
        var panels = MainMenuCanvas.Instance!.ControllerPanel;
        Game.Step(70);
        server.SkipTime(days * TimeHelper.SecondsInDay);
        Game.StepUntil(() => panels.CurrentWindow == MainMenuPanelType.Notification);
        // Another message hides the one about the new day, which returns afterwards.
        var isAnswered = false;
        PopupManager_uGUI.Instance.OpenNotification("", () => isAnswered = true);
        Game.Step(130);
        Press("okButton");
        Assert.True(isAnswered);
        Game.StepUntil(() => panels.CurrentWindow == MainMenuPanelType.Notification);
        Press("okButton");
        Game.StepUntil(() => IsThere("tabToPlayButton"));
        Assert.Null(DataAccountPlayer.PlayerBasicInfo);
        Play();
        Game.Step(130);
        Assert.Equal(MainMenuPanelType.MainScreen, MainMenuCanvas.Instance!.ControllerPanel.CurrentWindow);
    }

    /// <summary>The game used to restart while drawn cards were still face down, so that players never saw their rewards.</summary>
    [Fact]
    public void ANewDayWaitsUntilThePlayerHasSeenWhatHeHasDrawn()
    {
        using var server = Start();
        Play();
        var panels = MainMenuCanvas.Instance!.ControllerPanel;
        Game.Step(70);
        ModuleUIGachaScreen.Open(Loaders.ShopGacha.Get()!.GetShopGachaPack(1)!, isSingle: true,
            new FullReward { Rewards = [new Resource(TypeResources.Money, (int)MoneyType.Gold, 5)] });
        var tomorrow = GameManager.GetCurrentTime() + TimeHelper.SecondsInDay;
        server.SkipTime(TimeHelper.SecondsInDay);
        Game.StepUntil(() => GameManager.GetCurrentTime() >= tomorrow);
        Game.Step(130);
        Assert.Equal(MainMenuPanelType.GachaScreen, panels.CurrentWindow);
        Press("turnAllButton");
        Press("done");
        Game.StepUntil(() => panels.CurrentWindow == MainMenuPanelType.Notification);
    }

    [Fact]
    public void WhoLooksAtTheTitleOverMidnightBeginsOnTheNewDay()
    {
        using var server = Start(new GameClock(new DateTimeOffset(2026, 1, 8, 23, 59, 50, TimeSpan.Zero)));
        Game.StepUntil(() => IsThere("tabToPlayButton"));
        Game.Step(30 * 60);
        Play();
        Game.Step(130);
        Assert.True(IsInHub);
    }

    [Fact]
    public void WhoseAccountIsGoneWhenTheServerIsBackReadsItAndBeginsAnew()
    {
        var server = Start();
        Play();
        var port = server.Port;
        server.Dispose();
        foreach (var file in Directory.GetFiles(Folder.Path, "accounts.*")) File.Delete(file);
        using var next = Serve(port);
        Press("okButton");
        Press("tabToPlayButton");
        Game.StepUntil(() => ManagerModeBase.Instance is not null);
    }

    /// <summary>The server was updated during the session.</summary>
    [Fact]
    public void WhoIsNotTakenBackReadsWhyAtTheTitle()
    {
        using var server = Start();
        Play();
        SessionSignals.OnHandshakeResult.Post(LogicCode.HANDSHAKE_CLIENT_VERSION_OUTDATE);
        Play();
    }

    /// <summary>Pressing other buttons during the request doesn't change its amount.</summary>
    [Fact]
    public void AsManyChestsAreOpenedAsWereAskedFor()
    {
        using var server = Start();
        Play();
        var chests = new Resource(TypeResources.ChestItem, 5, 9);
        server.Accounts.Change(() => server.Accounts.Open(Player)!.Get<PlayerInventory>().Change(chests.Type, chests.Id, chests.Value));
        DataAccountPlayer.PlayerInventory!.Change(chests.Type, chests.Id, chests.Value);
        RewardDetails.TryOpenConversion(chests);
        var panels = MainMenuCanvas.Instance!.ControllerPanel;
        var count = panels.GetCurrentPanel()!.Object.GetInChildren<CountSelector>()!;
        count.OnClickDecreaseMax();
        count.OnClickIncrease();
        Find("combineButton")!.Click();
        count.OnClickIncreaseMax();
        Find("combineButton").OrNull()?.Click();
        Game.StepUntil(() => DataAccountPlayer.PlayerInventory!.GetCount(chests.Type, chests.Id) < chests.Value);
        Game.Step(30);
        Assert.Equal(7, DataAccountPlayer.PlayerInventory!.GetCount(chests.Type, chests.Id));
        server.Accounts.Change(() => Assert.Equal(7, server.Accounts.Open(Player)!.Get<PlayerInventory>().GetCount(chests.Type, chests.Id)));
    }

    private sealed class SignedInDevice : ISignIn
    {
        public bool IsBroken { get; init; }

        public bool IsReady => true;

        public void SignIn(string provider, Action<SignedInUser> done, Action<string> refused) => refused("");

        public void SignInByDevice(Action<SignedInUser?> done) =>
            done(IsBroken ? throw new InvalidOperationException("as planned") : new SignedInUser("games", "owner-1", "Ava", ""));

        public void SignOut(string provider) { }

        public void PostScore(string provider, string leaderboard, long score) { }

        public void ShowLeaderboard(string provider, string leaderboard) { }

        public void ShowAchievements(string provider) { }

        public void ReportProgress(string provider, string achievement, double progress) { }
    }

    /// <summary>Starts a server, and opens the title screen.</summary>
    private GameServer Start(TimeProvider? clock = null)
    {
        var server = Serve(clock: clock);
        World.Scenes.Load(nameof(SceneName.loadingMenu));
        return server;
    }

    /// <summary>Redirects the client to a listener that accepts connections but never responds.</summary>
    private static TcpListener OpenSilentDoor()
    {
        var door = new TcpListener(IPAddress.Loopback, 0);
        door.Start();
        SessionSignals.GetDefaultServerType.Listen(GameManager.Instance, () =>
            NetworkController.Instance.NetworkConfig.Server.GamePort = ((IPEndPoint)door.LocalEndpoint).Port);
        return door;
    }

    private void Play()
    {
        Press("tabToPlayButton");
        Game.StepUntil(() => IsInHub || ManagerModeBase.Instance is not null);
        ManagerModeBase.Instance?.BackMenu();
        Game.StepUntil(() => IsInHub);
    }

    private static bool IsInHub => MainMenuCanvas.Instance?.ControllerPanel.CurrentWindow == MainMenuPanelType.MainScreen;

    private string ReadQuestion()
    {
        Game.StepUntil(() => World.Scenes.Find<ModuleUINotification>() is not null);
        return World.Scenes.Find<ModuleUINotification>()!.Object.Child("board/contentText")!.Get<Text>()!.Content;
    }

    private void Press(string name)
    {
        Game.StepUntil(() => IsThere(name));
        Find(name)!.Click();
        Game.Step(3);
    }

    private static void DoWhatIsShown()
    {
        var panel = MainMenuCanvas.Instance?.ControllerPanel.GetCurrentPanel();
        if (TutorialManager.Instance.IsSpeaking) Find("dialog")!.Click();
        else if (ManagerModeBase.Instance is { IsFinishGame: false } battle) battle.Finish(isWin: true);
        else if (TutorialManager.Instance.Object.Child("blockingCanvas")!.IsActive)
        {
            var lesson = GameLoaders.TutorialData.Get()!.FindHighlight((int)TutorialManagerNew.Step, panel!.WindowType)!;
            ((Button)TutorialStep.FindControl(lesson.FindTarget(panel)!.Object)!).Click();
        }
        else Find(IsThere("shade") ? "shade" : "nextButton").OrNull()?.Click();
    }

    private static bool IsThere(string name) => Find(name) != null;
}
