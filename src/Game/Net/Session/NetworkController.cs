namespace Eightfold;

/// <summary>
/// The session with the game server, for the whole run. With every connection come new handlers: reach them through
/// the static properties each time.
/// </summary>
public sealed partial class NetworkController : SingletonMonoDontDestroy<NetworkController>
{
    private bool _isConnecting;

    public NetworkConfig NetworkConfig { get; } = new();

    public HttpHandler HttpHandler { get; private set; } = null!;

    public RemoteConfigHandler RemoteConfigHandler { get; private set; } = null!;

    public ReconnectController ReconnectController { get; private set; } = null!;

    /// <summary>The current connection, or null.</summary>
    public Connector? Connector { get; private set; }

    /// <summary>Whether it is known where to connect.</summary>
    public bool IsHaveClosestServer => NetworkConfig.HostName.Length > 0;

    /// <summary>Connects; <paramref name="alreadyConnected"/> is told when that has happened or begun before.</summary>
    public void Connect(Action? alreadyConnected = null)
    {
        if (Connector is not null && (Connector.IsConnected || _isConnecting))
        {
            alreadyConnected?.Invoke();
            return;
        }
        Connector?.Dispose();
        ConnectionHandler?.Dispose();
        var connector = Connector = new Connector();
        _isConnecting = connector.Initialize(new ConnectorOptions(NetworkConfig.HostName, NetworkConfig.Server.GamePort));
        if (!_isConnecting) Log.Error("Error init connector");
        // A connection that was replaced may still have something to tell: it concerns nobody any more.
        connector.OnConnected = () => TellIfCurrent(connector, OnConnected);
        connector.OnDisconnected = () => TellIfCurrent(connector, OnDisconnected);
        connector.OnBufferReceive = opCode =>
        {
            if (connector == Connector) SessionSignals.ReceiveOpCode.Post((OpCode)opCode);
        };
        BuildHandlers(connector);
        ReconnectController.Init(connector);
        connector.Connect();
    }

    public void Disconnect()
    {
        Connector?.Dispose();
        Connector = null;
        _isConnecting = false;
    }

    /// <summary>
    /// Sends a request of a logged-in player and covers the screen until its answer is there. Without a connection it
    /// waits for the next login; when nothing comes, the player is asked to retry or quit.
    /// </summary>
    public void TryResend(OpCode opCode, Outbound outbound)
    {
        var retry = () => TryResend(opCode, outbound);
        if (Connector is { IsConnected: true } connector && ConnectionHandler!.IsLogon)
        {
            connector.Send(opCode, outbound);
            SessionNotices.WaitForAnswer(opCode, () => SessionNotices.RetryOrQuit(Keys.SLOW_CONNECTION, retry, SceneHelper.ToSceneLoading));
        }
        else
        {
            SessionNotices.WaitForLogin(retry, () => SessionNotices.RetryOrQuit(Keys.CANT_CONNECT_TO_SERVER, retry, UtilityGame.QuitGame));
        }
    }

    protected override void OnCreated()
    {
        HttpHandler = new HttpHandler(NetworkConfig);
        RemoteConfigHandler = new RemoteConfigHandler(NetworkConfig);
        ReconnectController = Object.Add<ReconnectController>();
    }

    protected override void OnTeardown() => Disconnect();

    protected override void OnAppQuitting() => Disconnect();

    private void TellIfCurrent(Connector connector, Action happened)
    {
        if (connector == Connector) happened();
    }

    private void OnConnected()
    {
        _isConnecting = false;
        SessionSignals.GetRemoteDataWithCurrentServer.Post();
        ReconnectController.OnConnected();
    }

    private void OnDisconnected()
    {
        _isConnecting = false;
        ReconnectController.OnDisconnected();
    }
}
