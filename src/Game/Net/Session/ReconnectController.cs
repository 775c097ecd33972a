namespace Eightfold;

/// <summary>Sends pings, and reconnects after the connection was lost.</summary>
public sealed class ReconnectController : SceneComponent
{
    private const float AttemptIntervalSeconds = 2;

    /// <summary>In game time: no pings are sent while the game is paused.</summary>
    private const float PingIntervalSeconds = 30;

    private const float HandshakeTimeoutSeconds = 10;

    private Connector? _connector;
    private bool _isReconnecting;

    private bool IsConnected => _connector is { IsConnected: true };

    /// <summary>Starts to monitor a new connection.</summary>
    public void Monitor(Connector connector)
    {
        _connector = connector;
        StopReconnect();
        StartReconnect();
        Start(PingRegularly());
    }

    public void StopReconnect()
    {
        _isReconnecting = false;
        StopRoutines();
    }

    /// <summary>Stops reconnecting if there is no connection. Otherwise changes nothing and returns false.</summary>
    public bool StopReconnectIfDisconnected()
    {
        if (IsConnected) return false;
        StopReconnect();
        return true;
    }

    /// <summary>Connects repeatedly until <see cref="StopReconnect"/>.</summary>
    public void StartReconnect()
    {
        if (IsConnected) return;
        _isReconnecting = true;
        StopRoutines();
        Start(ConnectRepeatedly());
    }

    internal void OnDisconnected()
    {
        if (_isReconnecting) SessionSignals.ConnectionLost.Post();
    }

    private IEnumerator<Wait> ConnectRepeatedly()
    {
        for (var handshakeSeconds = 0f; ;)
        {
            yield return Wait.RealSeconds(AttemptIntervalSeconds);
            handshakeSeconds = NetworkController.ConnectionHandler!.IsHandshakeDone ? 0 : handshakeSeconds + AttemptIntervalSeconds;
            if (handshakeSeconds >= HandshakeTimeoutSeconds) _connector!.Disconnect();
            if (!IsConnected) NetworkController.Instance.Connect();
        }
    }

    private IEnumerator<Wait> PingRegularly()
    {
        yield return Wait.RealSeconds(AttemptIntervalSeconds);
        while (true)
        {
            // Disconnects if the last ping got no response, for example because the server's machine is in standby.
            // The operating system would take about 15 minutes to notice.
            if (_connector!.IsPingUnanswered) _connector.Disconnect();
            _connector.Ping();
            yield return Wait.Seconds(PingIntervalSeconds);
        }
    }
}
