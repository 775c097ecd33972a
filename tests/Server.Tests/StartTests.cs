using Eightfold.Tests;

namespace Eightfold.Server.Tests;

/// <summary>From the first frame to the hub, against a real server.</summary>
public sealed class StartTests : IDisposable
{
    private readonly GameWorld _world = new();
    private readonly TemporaryFolder _folder = new();

    public StartTests()
    {
        Directory.CreateDirectory(World.Device.Folders.Settings);
        SharedSecrets.Of(_folder.Path);
        File.Copy(Path.Combine(_folder.Path, "secrets.json"), Path.Combine(World.Device.Folders.Settings, "secrets.json"));
    }

    private static long Player => NetworkController.ConnectionHandler!.PlayerId;

    public void Dispose()
    {
        NetworkConfig.ConfigurationServer = null;
        _world.Dispose();
        _folder.Dispose();
    }

    [Fact]
    public void AGuestWhoLogsOutComesBackToTheSameAccount()
    {
        using var server = Serve();
        World.Scenes.Load(nameof(NameScene.loadingMenu));
        Play();
        var first = Player;

        SceneHelper.ToSceneLoading();
        Press("buttonLogout");
        Assert.False(IsThere("tabToPlayButton"));
        Press("loginByGuest");
        Play();
        Assert.Equal(first, Player);
    }

    [Fact]
    public void ATapWhileTheServerIsAwayCanBeRepeated()
    {
        var server = Serve();
        World.Scenes.Load(nameof(NameScene.loadingMenu));
        _world.StepUntil(() => IsThere("tabToPlayButton"));
        var port = server.Port;
        server.Dispose();
        _world.StepUntil(() => !NetworkController.Instance.Connector!.IsConnected);
        Press("tabToPlayButton");
        Assert.True(IsThere("tabToPlayButton"));

        using var next = Serve(port);
        _world.StepUntil(() => NetworkController.ConnectionHandler!.WasHandshake);
        Play();
    }

    [Fact]
    public void TheHubWaitsForAServerThatIsAwayAndAsksWhenItStaysAway()
    {
        var server = Serve();
        World.Scenes.Load(nameof(NameScene.loadingMenu));
        Play();
        var (port, player, panels) = (server.Port, Player, MainMenuCanvas.Instance!.ControllerPanel);
        server.Dispose();
        _world.StepUntil(() => panels.CurrentWindow == MainMenuPanelType.Reconnecting);
        var next = Serve(port);
        _world.StepUntil(() => panels.CurrentWindow == MainMenuPanelType.MainScreen && NetworkController.ConnectionHandler!.IsLogon);
        Assert.Equal(player, Player);

        MainMenuCanvas.Instance!.OpenPopupWithTopBar(MainMenuPanelType.ShopScreen);
        next.Dispose();
        _world.StepUntil(() => panels.CurrentWindow == MainMenuPanelType.Reconnecting);
        _world.StepUntil(() => panels.CurrentWindow == MainMenuPanelType.Notification);
        using var last = Serve(port);
        Press("yesButton");
        _world.StepUntil(() => NetworkController.ConnectionHandler!.IsLogon);
        Assert.Equal((player, MainMenuPanelType.ShopScreen), (Player, panels.CurrentWindow));
    }

    [Fact]
    public void ARefusedLoginCanBeTriedAgainAndAMaintenanceIsAnnounced()
    {
        using var server = Serve();
        World.Scenes.Load(nameof(NameScene.loadingMenu));
        _world.StepUntil(() => IsThere("tabToPlayButton"));
        DataAccountPlayer.PlayerLocalData.AuthProvider = (AuthProvider)99;
        Press("tabToPlayButton");
        _world.StepUntil(() => IsThere("tabToPlayButton"));
        Assert.Null(DataAccountPlayer.PlayerBasicInfo);
        DataAccountPlayer.PlayerLocalData.AuthProvider = AuthProvider.DEVICE_INFO;
        Play();
        _world.StepUntil(() => PopupManager_uGUI.Instance.IsActive);

        LanguageManager.Instance.SetLanguage(LanguageType.English);
        NetworkController.Instance.Connector!.Send(OpCode.SERVER_PREPARE_MAINTAIN, new UnknownOutbound().PutInt(120));
        var toast = PopupManager_uGUI.Instance.Object.GetInChildren<ToastPopup>()!.Object.GetInChildren<Text>(includeInactive: true)!;
        _world.StepUntil(() => toast.Content == UtilityGame.Format(Keys.MAINTAIN_REMAIN_MINUTE.Localize(), 2));
    }

    [Fact]
    public void ANewDayAsksOnceAndBeginsTheGameAnew()
    {
        using var server = Serve();
        World.Scenes.Load(nameof(NameScene.loadingMenu));
        Play();
        var panels = MainMenuCanvas.Instance!.ControllerPanel;
        _world.Step(70);
        GameManager.SetServerTime(GameManager.GetCurrentTime() + 86400);
        _world.StepUntil(() => panels.CurrentWindow == MainMenuPanelType.Notification);
        Press("okButton");
        _world.StepUntil(() => IsThere("tabToPlayButton"));
        Assert.Null(DataAccountPlayer.PlayerBasicInfo);
        Play();
        _world.Step(130);
        Assert.Equal(MainMenuPanelType.MainScreen, MainMenuCanvas.Instance!.ControllerPanel.CurrentWindow);
    }

    private GameServer Serve(int port = 0)
    {
        var server = new GameServer(new ServerOptions(_folder.Path, TestWorld.ContentFolder) { Port = port });
        NetworkConfig.ConfigurationServer = $"127.0.0.1:{server.ConfigurationPort}";
        return server;
    }

    private void Play()
    {
        Press("tabToPlayButton");
        _world.StepUntil(() => MainMenuCanvas.Instance?.ControllerPanel.CurrentWindow == MainMenuPanelType.MainScreen);
    }

    private void Press(string name)
    {
        _world.StepUntil(() => IsThere(name));
        Find(name)!.Click();
        _world.Step(3);
    }

    private static bool IsThere(string name) => Find(name) != null;

    private static Button? Find(string name)
    {
        var found = new List<Button>();
        foreach (var root in World.Scenes.Current.Roots) root.GetAllInChildren(found);
        return found.Find(button => button.Name == name);
    }
}
