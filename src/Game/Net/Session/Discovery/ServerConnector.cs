namespace Eightfold;

/// <summary>Connects to a game server at the title screen: loads the environments, asks the load balancer for a host, and connects.</summary>
public sealed class ServerConnector : SceneComponent
{
    private const float SearchIntervalSeconds = 2;
    private const int MaxSilentSearches = 3;

    private int _failedSearches;

    private static NetworkController Network => NetworkController.Instance;

    /// <summary>Loads the server environments, then connects to a game server.</summary>
    public void LoadEnvironmentsAndConnect() => Network.RemoteConfigHandler.LoadEnvironments(environments =>
    {
        Network.RemoteConfigHandler.SetEnvironments(environments);
        SessionSignals.EnvironmentsLoaded.Post(environments.DefaultEnvironment);
        FindHostAndConnect();
    });

    /// <summary>Finds a game server in the selected environment, and connects to it.</summary>
    public void FindHostAndConnect()
    {
        SessionSignals.SearchingHost.Post();
        Network.HostFinder.FindHost(ConnectToServer, OnHostNotFound);
    }

    /// <summary>Disconnects and connects to another environment.</summary>
    public void ChangeEnvironment(EnvironmentType environment)
    {
        SessionSignals.EnvironmentChanging.Post();
        Network.RemoteConfigHandler.SetEnvironment(environment);
        Network.ReconnectController.StopReconnect();
        Network.Disconnect();
        FindHostAndConnect();
    }

    private void ConnectToServer()
    {
        _failedSearches = 0;
        if (!Network.HasHost)
        {
            SessionSignals.ConnectionFailed.Post(new(TextKeys.NO_SERVER_RESPONDS.Localize(), FindHostAndConnect));
            return;
        }
        SessionSignals.Connecting.Post();
        Network.Connect(onAlreadyConnected: () => SessionSignals.LoginRequired.Post());
    }

    /// <summary>Retries a few times in the default environment before an error message is shown.</summary>
    private void OnHostNotFound(string reason)
    {
        if (Network.RemoteConfigHandler.DefaultEnvironment is { } environment && ++_failedSearches < MaxSilentSearches)
        {
            After(Wait.RealSeconds(SearchIntervalSeconds), () =>
            {
                // Nothing to do if the previous connection has recovered in the meantime.
                if (Network.Connector is not { IsConnected: true } || NetworkController.ConnectionHandler is not { IsHandshakeDone: true })
                    ChangeEnvironment(environment);
            });
            return;
        }
        _failedSearches = 0;
        SessionSignals.ConnectionFailed.Post(new(reason, FindHostAndConnect));
    }
}
