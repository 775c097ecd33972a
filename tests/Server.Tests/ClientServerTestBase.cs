using Eightfold.Tests;
using Microsoft.Data.Sqlite;

namespace Eightfold.Server.Tests;

/// <summary>Base of tests in which the game's own client plays on a real server.</summary>
public abstract class ClientServerTestBase : IDisposable
{
    private static readonly PlayerDataType[] InitialData = [PlayerDataType.BASIC_INFO, PlayerDataType.HERO_COLLECTION, PlayerDataType.INVENTORY];

    /// <summary>Number of frames within which an idle server responds.</summary>
    private const int UsualResponseFrames = 30;

    private int _waitedFrames;

    protected ClientServerTestBase()
    {
        Game.BetweenFrames = WaitForServer;
        // Client and server share secrets, which the client reads from the user's settings folder.
        Directory.CreateDirectory(World.Device.Folders.Settings);
        SharedSecrets.LoadOrCreate(Folder.Path);
        File.Copy(Path.Combine(Folder.Path, "secrets.json"), Path.Combine(World.Device.Folders.Settings, "secrets.json"));
    }

    protected GameWorld Game { get; } = new();

    private protected TemporaryFolder Folder { get; } = new();

    public virtual void Dispose()
    {
        GameApp.ServerOverride = NetworkConfig.ConfigurationServer = null;
        Game.Dispose();
        Folder.Dispose();
    }

    protected GameServer StartServer(int port = 0, string? redirectHost = null, TimeProvider? clock = null)
    {
        var options = Folder.Options(clock) with { RedirectHost = redirectHost };
        var server = new GameServer(port == 0 ? options : options with { GamePort = port });
        NetworkConfig.ConfigurationServer = $"127.0.0.1:{server.ConfigurationPort}";
        return server;
    }

    /// <summary>Connects, logs in and loads the account, as the loading scene does.</summary>
    protected void LogIn()
    {
        var loginObject = new SceneObject("start");
        var connector = loginObject.Add<ServerConnector>();
        loginObject.Add<LoginHandler>();
        connector.LoadEnvironmentsAndConnect();
        Game.StepUntil(() => DataAccountPlayer.PlayerBasicInfo is not null);
        loginObject.Destroy();
    }

    /// <summary>Creates the canvas for screens, without the hub's scene around it.</summary>
    protected static PanelManager CreateMenuCanvas() => World.Assets.Template("ui/menu/main_canvas")!.Create().Get<PanelManager>()!;

    /// <summary>Opens the hub, with the tutorial completed.</summary>
    protected void EnterHub()
    {
        DataAccountPlayer.PlayerBasicInfo!.TutorialStep = TutorialManagerNew.CompletedStep;
        World.Scenes.Load(nameof(SceneName.SceneDemo));
        Game.StepUntil(() => MainMenuCanvas.Instance?.Panels.CurrentPanel == PanelType.MainScreen);
    }

    /// <summary>Closes all screens over the home screen.</summary>
    protected void GoHome()
    {
        var panels = MainMenuCanvas.Instance!.Panels;
        for (var step = 0; panels.CurrentPanel != PanelType.MainScreen; step++)
        {
            Assert.True(step < 30, $"{panels.CurrentPanel} doesn't close");
            panels.CloseCurrent();
            Game.Step(UsualResponseFrames);
        }
    }

    /// <summary>Finds a button by name in all loaded scenes; null if there is none.</summary>
    protected static Button? FindButton(string name)
    {
        var found = new List<Button>();
        foreach (var scene in (Scene[])[World.Scenes.Current, World.Scenes.Persistent])
            foreach (var root in scene.Roots) root.GetAllInChildren(found);
        return found.Find(button => button.Name == name);
    }

    protected static List<T> FindIn<T>(SceneObject parent) where T : SceneComponent
    {
        var found = new List<T>();
        parent.GetAllInChildren(found);
        return found;
    }

    /// <summary>Clicks the centre of a control with the mouse.</summary>
    protected void Click(Control control)
    {
        var position = control.Object.GetInParents<Canvas>()!.Camera.ToScreen(control.Rect.Area.Transformed(control.Rect.ToWorld2D).Center);
        Game.Input.MoveTo(position.X, position.Y);
        Game.Step();
        Game.Input.PressAt(position.X, position.Y);
        Game.Step(2);
        Game.Input.Lift();
        Game.Step();
    }

    /// <summary>Simulates a full disk, on which the server can't save any more requests.</summary>
    /// <param name="lastRequest">Number of the last request that can be saved.</param>
    protected void SimulateFullDisk(GameServer server, long lastRequest) => server.Accounts.RunAndSave(() =>
    {
        using var file = new SqliteConnection($"Data Source={Path.Combine(Folder.Path, "accounts.db")};Pooling=False");
        file.Open();
        using var change = file.CreateCommand();
        change.CommandText =
            "DROP TRIGGER IF EXISTS full;"
            + $"CREATE TRIGGER full BEFORE INSERT ON answers WHEN NEW.request > {lastRequest} BEGIN SELECT RAISE(ABORT, 'full'); END";
        change.ExecuteNonQuery();
    });

    /// <summary>Loads parts of the account from the server; all if none are given.</summary>
    protected void FetchAccount(params PlayerDataType[] parts)
    {
        var hasArrived = false;
        AccountDataHandler.RequestParts(_ => hasArrived = true, parts is [] ? Enum.GetValues<PlayerDataType>() : parts);
        Game.StepUntil(() => hasArrived && NetworkController.Instance.Requests.IsIdle);
    }

    /// <summary>Simulates the server's refusal of a pending request. The real response has to be held back by a stalled proxy.</summary>
    protected static void SimulateRefusal(OpCode opCode, LogicCode reason)
    {
        var response = new ByteBuf();
        response.PutShort((short)reason);
        response.Rewind();
        Assert.True(NetworkController.Instance.Requests.HandleResponse(NetworkController.Instance.Connector!, opCode, response));
    }

    /// <summary>
    /// Slows the game down to real time while it waits for a busy server. Otherwise requests would time out, as game
    /// time runs faster in tests.
    /// </summary>
    /// <param name="frame">Frame number within the current wait, from 0.</param>
    private void WaitForServer(int frame)
    {
        _waitedFrames = frame > 0 && IsWaitingForResponse ? _waitedFrames + 1 : 0;
        Thread.Sleep(_waitedFrames > UsualResponseFrames ? 16 : 1);
    }

    private static bool IsWaitingForResponse =>
        NetworkController.Instance.OrNull() is { Connector.State: ConnectionState.CONNECTING or ConnectionState.CONNECTED } session
            && !(NetworkController.ConnectionHandler is { IsHandshakeDone: true } connection
                && (connection.IsLoggedIn || !ConnectionHandler.LogsInAutomatically)
                && session.Requests.IsIdle);

    private sealed class LoginHandler : SceneComponent
    {
        protected override void OnCreated()
        {
            SessionSignals.HandshakeAnswered.Listen(this, () => NetworkController.ConnectionHandler!.LogInOrRegister());
            SessionSignals.RegistrationAnswered.Listen(this, OnLogin);
            SessionSignals.LoginAnswered.Listen(this, OnLogin);
        }

        private static void OnLogin(LogicCode code)
        {
            if (code == LogicCode.SUCCESS)
            {
                AccountDataHandler.RequestParts(InitialData);
                return;
            }
            Assert.Equal(LogicCode.AUTH_ACCOUNT_LOCATION_ABUSED, code);
            NetworkController.Instance.Disconnect();
            NetworkController.Instance.Connect();
        }
    }
}
