/*
 * Runs the game's client code in the test process against a server that the test starts. Derived
 * classes call Serve first, which points the client's configuration address at the new server,
 * then Begin, which connects and steps the game until the account has arrived. The nested Login
 * component drives that exchange from session signals.
 */
using Eightfold.Tests;

namespace Eightfold.Server.Tests;

/// <summary>The game's own session, which meets a real server.</summary>
public abstract class RealClient : IDisposable
{
    private static readonly PlayerDataType[] Account = [PlayerDataType.BASIC_INFO, PlayerDataType.HERO_COLLECTION, PlayerDataType.INVENTORY];

    protected RealClient()
    {
        // Client and server share their secrets through the folder of the user.
        Directory.CreateDirectory(World.Device.Folders.Settings);
        // Has to come before the copy, which needs secrets.json in the server's folder.
        SharedSecrets.Of(Folder.Path);
        File.Copy(Path.Combine(Folder.Path, "secrets.json"), Path.Combine(World.Device.Folders.Settings, "secrets.json"));
    }

    protected GameWorld Game { get; } = new();

    private protected TemporaryFolder Folder { get; } = new();

    public virtual void Dispose()
    {
        // This setting is static, so it would otherwise carry this test's server address into the
        // next test.
        NetworkConfig.ConfigurationServer = null;
        Game.Dispose();
        Folder.Dispose();
    }

    /// <summary>
    /// The caller has to dispose the returned server, as Dispose here doesn't.
    /// </summary>
    protected GameServer Serve(int port = 0, string? movedTo = null, TimeProvider? clock = null)
    {
        var server = new GameServer(new ServerOptions(Folder.Path, TestWorld.ContentFolder) { Port = port, MovedTo = movedTo, Clock = clock ?? TimeProvider.System });
        NetworkConfig.ConfigurationServer = $"127.0.0.1:{server.ConfigurationPort}";
        return server;
    }

    /// <summary>What the loading scene does, up to the account.</summary>
    protected void Begin()
    {
        var start = new SceneObject("start");
        var connector = start.Add<ServerConnector>();
        start.Add<Login>();
        connector.LoadRemoteConfig();
        Game.StepUntil(() => DataAccountPlayer.PlayerBasicInfo is not null);
        start.Destroy();
    }

    private sealed class Login : SceneComponent
    {
        protected override void OnCreated()
        {
            SessionSignals.OnHandshakeResult.Listen(this, () => NetworkController.ConnectionHandler!.LoginWithEncrypted());
            SessionSignals.Register.Listen(this, OnLogin);
            SessionSignals.Login.Listen(this, OnLogin);
        }

        private static void OnLogin(LogicCode code)
        {
            if (code == LogicCode.SUCCESS)
            {
                AccountDataHandler.GetPlayerData(Account);
                return;
            }
            // Any other code fails the test. After this one, the new connection's handshake
            // triggers the login again.
            Assert.Equal(LogicCode.AUTH_ACCOUNT_LOCATION_ABUSED, code);
            NetworkController.Instance.Disconnect();
            NetworkController.Instance.Connect();
        }
    }
}
