namespace Eightfold;

/// <summary>Manages the connection to the game server. To send a request, use <see cref="Requests.Ask"/>.</summary>
public sealed class NetworkController : PersistentSingleton<NetworkController>
{
    private bool _isConnecting;

    /// <summary>Login state of the current connection.</summary>
    public static ConnectionHandler? ConnectionHandler { get; private set; }

    /// <summary>Requests of the current session.</summary>
    public Requests Requests { get; private set; } = new();

    public NetworkConfig NetworkConfig { get; } = new();

    public GameHostFinder HostFinder { get; private set; } = null!;

    public RemoteConfigHandler RemoteConfigHandler { get; private set; } = null!;

    public ReconnectController ReconnectController { get; private set; } = null!;

    /// <summary>The current connection, or null.</summary>
    public Connector? Connector { get; private set; }

    /// <summary>Whether a game server was found.</summary>
    public bool HasHost => NetworkConfig.HostName.Length > 0;

    /// <summary>Connects. If there is already a connection or an attempt, only <paramref name="onAlreadyConnected"/> is called.</summary>
    public void Connect(Action? onAlreadyConnected = null)
    {
        if (Connector is not null && (Connector.IsConnected || _isConnecting))
        {
            onAlreadyConnected?.Invoke();
            return;
        }
        Connector?.Dispose();
        ConnectionHandler?.Dispose();
        var connector = Connector = new Connector();
        _isConnecting = connector.Initialize(new ConnectorOptions(NetworkConfig.HostName, NetworkConfig.Environment.GamePort));
        if (!_isConnecting) Log.Error("Error init connector");
        // Events of a replaced connection are ignored.
        connector.OnConnected = () => RaiseIfCurrent(connector, OnConnected);
        connector.OnDisconnected = () => RaiseIfCurrent(connector, OnDisconnected);
        connector.OnResponse = (opCode, body) => Requests.HandleResponse(connector, opCode, body);
        connector.RegisterReceiver(OpCode.SERVER_NOTICE, new ServerNoticeInbound(), SessionSignals.ServerNotified.Post);
        connector.RegisterReceiver(OpCode.CHAT_SERVER_SEND, new ChatInbound(), SessionSignals.ChatReceived.Post);
        ConnectionHandler = new ConnectionHandler(connector);
        ReconnectController.Monitor(connector);
        connector.Connect();
    }

    /// <summary>
    /// Ends the session and drops its pending requests. If it is uncertain whether the server has received some of the
    /// player's actions, these are saved, and sent after the next login.
    /// </summary>
    public void Disconnect()
    {
        if (ConnectionHandler is { PlayerId: > 0 and var player } && Requests.FindUnconfirmed(player).ToList() is { Count: > 0 } unconfirmed)
        {
            var saved = PlayerLocalData.Instance.UnconfirmedRequests;
            saved.RemoveAll(request => unconfirmed.Exists(open => open.Number == request.Number));
            saved.AddRange(unconfirmed);
            PlayerLocalData.Instance.Save();
        }
        Requests = new Requests();
        Connector?.Dispose();
        Connector = null;
        _isConnecting = false;
    }

    /// <summary>Sends all pending requests, waits until the server has received them, and ends the session.</summary>
    public void DisconnectGracefully()
    {
        Requests.RunDeferred();
        if (Connector is { } connector && connector.CloseGracefully()) Requests.RemoveReports(connector);
        Disconnect();
    }

    protected override void OnCreated()
    {
        HostFinder = new GameHostFinder(NetworkConfig);
        RemoteConfigHandler = new RemoteConfigHandler(NetworkConfig);
        ReconnectController = Object.Add<ReconnectController>();
    }

    protected override void OnTeardown() => Disconnect();

    protected override void OnAppPaused(bool isPaused) => Requests.RunDeferred();

    protected override void OnAppQuitting() => DisconnectGracefully();

    private void RaiseIfCurrent(Connector connector, Action handler)
    {
        if (connector == Connector) handler();
    }

    private void OnConnected() => _isConnecting = false;

    private void OnDisconnected()
    {
        _isConnecting = false;
        ReconnectController.OnDisconnected();
    }
}
