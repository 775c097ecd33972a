namespace Eightfold;

/// <summary>Sends pings, and reconnects after the connection was lost.</summary>
public sealed class ReconnectController : SceneComponent
{
    private const float AttemptIntervalSeconds = 2;
    private const float PingIntervalSeconds = 30;

    private const float HandshakeTimeoutSeconds = 10;

    private Connector? _connector;
    private bool _isReconnect;

    private bool IsConnected => _connector is { IsConnected: true };

    /// <summary>Starts to monitor a new connection.</summary>
    public void Init(Connector connector)
    {
        _connector = connector;
        StopReconnect();
        TryReconnect();
        Start(PingToServer());
    }

    public void StopReconnect()
    {
        _isReconnect = false;
        StopRoutines();
    }

    /// <summary>Stops reconnecting if there is no connection. Otherwise changes nothing and returns false.</summary>
    public bool StopReconnectIfOnDisconnected()
    {
        if (IsConnected) return false;
        StopReconnect();
        return true;
    }

    /// <summary>Connects repeatedly until <see cref="StopReconnect"/>.</summary>
    public void TryReconnect()
    {
        if (IsConnected) return;
        _isReconnect = true;
        StopRoutines();
        Start(ReconnectToServer());
    }

    internal void OnDisconnected()
    {
        if (_isReconnect) SessionSignals.ConnectionLost.Post();
    }

    private IEnumerator<Wait> ReconnectToServer()
    {
        for (var handshakeSeconds = 0f; ;)
        {
            yield return Wait.RealSeconds(AttemptIntervalSeconds);
            handshakeSeconds = NetworkController.ConnectionHandler!.WasHandshake ? 0 : handshakeSeconds + AttemptIntervalSeconds;
            if (handshakeSeconds >= HandshakeTimeoutSeconds) _connector!.Disconnect();
            if (!IsConnected) NetworkController.Instance.Connect();
        }
    }

    private IEnumerator<Wait> PingToServer()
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
