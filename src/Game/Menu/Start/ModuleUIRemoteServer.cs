/*
 * Switches between two panels as the server connection changes. Choosing an environment shows the
 * connecting panel and hands the choice to ServerConnector; the ServerResponded signal then
 * refills the list and the texts from the remote configuration. The dropdown works by position, so
 * its options must keep the order of Servers.
 */
namespace Eightfold;

/// <summary>Shows the current server environment, and lets the player switch to another one. Hidden if there is only one.</summary>
public sealed class ModuleUIRemoteServer : SceneComponent
{
    [FromTemplate] private ServerConnector ServerConnector { get; set; } = null!;

    /// <summary>Shown until the chosen environment responds.</summary>
    [FromTemplate] private SceneObject ConnectingPanel { get; set; } = null!;

    [FromTemplate] private SceneObject ConnectedPanel { get; set; } = null!;

    [FromTemplate] private DropDown Environments { get; set; } = null!;

    /// <summary>Hosts and ports of the current environment.</summary>
    [FromTemplate] private Text ServerInfo { get; set; } = null!;

    /// <summary>Input for developers: host name of the game server to use.</summary>
    [FromTemplate] private InputField Host { get; set; } = null!;

    private static NetworkController Network => NetworkController.Instance;

    private static List<ServerEnvironment> Servers => Network.RemoteConfigHandler.Environments;

    protected override void OnCreated()
    {
        // Both stay hidden until a server responds or an environment is chosen.
        ConnectingPanel.ActiveSelf = ConnectedPanel.ActiveSelf = false;
        SessionSignals.ServerResponded.Listen(this, ShowConnected);
        Environments.Changed.Add(chosenIndex =>
        {
            (ConnectingPanel.ActiveSelf, ConnectedPanel.ActiveSelf) = (true, false);
            ServerConnector.ChangeEnvironment(Servers[chosenIndex].Environment);
        });
        Host.Submitted.Add(OnHostSubmitted);
    }

    private static void OnHostSubmitted(string host)
    {
        // Stored before the return to the title, with surrounding spaces removed.
        Network.NetworkConfig.HostNameOverride = host.Trim();
        SceneHelper.ReturnToTitle();
    }

    private void ShowConnected()
    {
        Host.Object.ActiveSelf = RemoteConfigHandler.IsDevelopmentEnvironment;
        Host.SetSilently(Network.NetworkConfig.HostNameOverride);
        // Gives -1 if the current environment isn't listed. The panel then appears even with a
        // single entry, so that the player can pick it.
        var currentIndex = Servers.FindIndex(server => server.Environment == RemoteConfigHandler.CurrentEnvironment);
        (ConnectingPanel.ActiveSelf, ConnectedPanel.ActiveSelf) = (false, Servers.Count > 1 || currentIndex < 0);
        Environments.Options = Servers.ConvertAll(server => $"{server.Environment}  {DescribeLoadBalancer(server)}");
        // Set silently, as the Changed handler would take this for a choice and start another
        // switch.
        Environments.SetSilently(currentIndex);
        // Checked first, because -1 would be out of range as an index into Servers.
        ServerInfo.Content = currentIndex < 0
            ? TextKeys.NO_SERVER.Localize()
            : $"[{Servers[currentIndex].Environment}] {DescribeLoadBalancer(Servers[currentIndex])}\n"
                + $"[Game] {Network.NetworkConfig.HostName} : {Servers[currentIndex].GamePort}";
    }

    private static string DescribeLoadBalancer(ServerEnvironment server) => $"{server.LoadBalancerHost} : {server.LoadBalancerPort}";
}
