namespace Eightfold;

/// <summary>Connects the loading scene to a game server: loads the environments, asks the load balancer for a host, and connects.</summary>
public sealed class ServerConnector : SceneComponent
{
    private const float SearchIntervalSeconds = 2;
    private const int MaxSilentSearches = 3;

    private int _searches;

    private static NetworkController Network => NetworkController.Instance;

    public void LoadRemoteConfig() => Network.RemoteConfigHandler.GetRemoteData(snapshot =>
    {
        Network.RemoteConfigHandler.SetServer(snapshot);
        SessionSignals.GetDefaultServerType.Post(snapshot.DefaultServer);
        LoadBalance();
    });

    public void LoadBalance()
    {
        SessionSignals.FindServer.Post();
        Network.HttpHandler.LoadBalancerServer(ConnectToServer, OnNotFoundServer);
    }

    /// <summary>Disconnects and connects to another environment.</summary>
    public void ChangeServer(RemoteServerType server)
    {
        SessionSignals.ChangeServer.Post();
        Network.RemoteConfigHandler.SetServer(server);
        Network.ReconnectController.StopReconnect();
        Network.Disconnect();
        LoadBalance();
    }

    private void ConnectToServer()
    {
        _searches = 0;
        if (!Network.IsHaveClosestServer)
        {
            SessionSignals.ConnectionFailed.Post(new(Keys.NOT_FOUND_VALID_SERVER.Localize(), LoadBalance));
            return;
        }
        SessionSignals.ConnectToServer.Post();
        Network.Connect(alreadyConnected: () => SessionSignals.LogOut.Post());
    }

    /// <summary>Retries a few times in the default environment before an error message is shown.</summary>
    private void OnNotFoundServer(string reason)
    {
        if (Network.RemoteConfigHandler.DefaultServer is { } server && ++_searches < MaxSilentSearches)
        {
            After(Wait.RealSeconds(SearchIntervalSeconds), () =>
            {
                // Nothing to do if the previous connection has recovered in the meantime.
                if (Network.Connector is not { IsConnected: true } || NetworkController.ConnectionHandler is not { WasHandshake: true }) ChangeServer(server);
            });
            return;
        }
        _searches = 0;
        SessionSignals.ConnectionFailed.Post(new(reason, LoadBalance));
    }
}
