namespace Eightfold;

/// <summary>Keeps the connection alive, and makes a new one while there is none.</summary>
public sealed class ReconnectController : SceneComponent
{
    private const float PauseBetweenAttempts = 2;
    private const float PauseBetweenPings = 30;

    private bool _isReconnecting;

    private static NetworkController Network => NetworkController.Instance;

    private static bool IsConnected => Network.Connector is { IsConnected: true };

    /// <summary>Watches over a new connection.</summary>
    public void Begin()
    {
        StopReconnect();
        _isReconnecting = true;
        Start(Reconnect());
        Start(Ping());
    }

    public void StopReconnect()
    {
        _isReconnecting = false;
        StopRoutines();
    }

    /// <summary>Begins to reconnect again after the player was asked.</summary>
    public void TryReconnect()
    {
        if (IsConnected) return;
        _isReconnecting = true;
        Start(Reconnect());
    }

    internal void OnConnected() => SessionNotices.CloseReconnecting();

    /// <summary>Only the hub shows that the connection is lost; elsewhere the player may not even notice.</summary>
    internal void OnDisconnected()
    {
        if (_isReconnecting && SceneManager.Instance.CurrentScene == NameScene.SceneDemo) SessionNotices.ShowReconnecting(GiveUp);
    }

    private void GiveUp()
    {
        if (IsConnected) return;
        StopReconnect();
        SessionNotices.RetryOrQuit(Keys.CANT_CONNECT_TO_SERVER, TryReconnect, UtilityGame.QuitGame);
    }

    private static IEnumerator<Wait> Reconnect()
    {
        while (true)
        {
            yield return Wait.RealSeconds(PauseBetweenAttempts);
            if (!IsConnected) Network.Connect();
        }
    }

    private static IEnumerator<Wait> Ping()
    {
        yield return Wait.RealSeconds(PauseBetweenAttempts);
        while (true)
        {
            Network.Connector?.Ping();
            yield return Wait.Seconds(PauseBetweenPings);
        }
    }
}
