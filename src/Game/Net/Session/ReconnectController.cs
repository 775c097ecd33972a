namespace Eightfold;

/// <summary>Keeps the connection alive, and makes a new one while there is none.</summary>
public sealed class ReconnectController : SceneComponent
{
    private const float PauseBetweenAttempts = 2;
    private const float PauseBetweenPings = 30;

    /// <summary>Seconds until a server must have said who it is.</summary>
    private const float LongestSilence = 10;

    private Connector? _connector;
    private bool _isReconnect;

    private bool IsConnected => _connector is { IsConnected: true };

    /// <summary>Watches over a new connection.</summary>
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

    /// <summary>False, and all goes on, while there is a connection.</summary>
    public bool StopReconnectIfOnDisconnected()
    {
        if (IsConnected) return false;
        StopReconnect();
        return true;
    }

    /// <summary>Makes a new connection as soon as there is none, until it is stopped.</summary>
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
        for (var silence = 0f; ;)
        {
            yield return Wait.RealSeconds(PauseBetweenAttempts);
            silence = NetworkController.ConnectionHandler!.WasHandshake ? 0 : silence + PauseBetweenAttempts;
            if (silence >= LongestSilence) _connector!.Disconnect();
            if (!IsConnected) NetworkController.Instance.Connect();
        }
    }

    private IEnumerator<Wait> PingToServer()
    {
        yield return Wait.RealSeconds(PauseBetweenAttempts);
        while (true)
        {
            // The other machine sleeps, for example: the system would take a quarter of an hour to notice.
            if (_connector!.IsSilent) _connector.Disconnect();
            _connector.Ping();
            yield return Wait.Seconds(PauseBetweenPings);
        }
    }
}
