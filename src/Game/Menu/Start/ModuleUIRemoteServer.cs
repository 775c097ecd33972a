namespace Eightfold;

/// <summary>Shows which environment the game plays in, and leads into another one. With a single one there is nothing to see.</summary>
public sealed class ModuleUIRemoteServer : SceneComponent
{
    [FromTemplate] private ServerConnector ServerConnector { get; set; } = null!;

    [FromTemplate] private SceneObject ConnectedPanel { get; set; } = null!;

    [FromTemplate] private DropDown Environments { get; set; } = null!;

    [FromTemplate] private Text ServerInfo { get; set; } = null!;

    private static NetworkController Network => NetworkController.Instance;

    private static List<ServerInfo> Servers => Network.RemoteConfigHandler.ServerList;

    protected override void OnCreated()
    {
        ConnectedPanel.ActiveSelf = false;
        this.RegisterListener(EventID.GetRemoteDataWithCurrentServer, (_, _) => Show());
        Environments.Changed.Add(chosen =>
        {
            ConnectedPanel.ActiveSelf = false;
            ServerConnector.ChangeServer(Servers[chosen].Server);
        });
    }

    private void Show()
    {
        ConnectedPanel.ActiveSelf = Servers.Count > 1;
        Environments.Options = [.. Servers.Select(server => server.Server.ToString())];
        var current = Servers.FindIndex(server => server.Server == RemoteConfigHandler.CurrentServer);
        Environments.SetSilently(current);
        ServerInfo.Content = current < 0
            ? Keys.NO_VALID_SERVER.Localize()
            : $"{Servers[current].LoadBalancerHost}:{Servers[current].LoadBalancerPort}\n{Network.NetworkConfig.HostName}:{Servers[current].GamePort}";
    }
}
