namespace Eightfold;

/// <summary>Where the servers are, as far as that is known.</summary>
public sealed class NetworkConfig
{
    /// <summary>
    /// "host:port" of the service that knows all the rest. The program sets it when it starts a server of its own; otherwise
    /// the build's settings count.
    /// </summary>
    public static string? ConfigurationServer { get => GameApp.VisitedServer ?? field; set; }

    /// <summary>The chosen environment.</summary>
    public ServerInfo Server { get; set; } = new();

    /// <summary>The game host; empty until one is found.</summary>
    public string HostName
    {
        get => HostNameForce.Length > 0 ? HostNameForce : field;
        set;
    } = "";

    /// <summary>A host that a developer named: it counts whatever is found.</summary>
    public string HostNameForce { get; set; } = "";

    /// <summary>Where content is published unless the build names another place.</summary>
    public static string ContentURI => $"http://{KnownServer}/content";

    /// <summary>Who wants to know what goes wrong.</summary>
    public static string ErrorReportURI => $"http://{KnownServer}/error/report";

    /// <summary>A page for people.</summary>
    public static string GetPageURI(string path) => $"http://{KnownServer}{path}";

    /// <summary>What a player reads to whom nobody answers.</summary>
    public static string WhyUnreachable => GameApp.VisitedServer is { } place
        ? UtilityGame.Format("nobody_there".Localize(), place)
        : Keys.PLEASE_CHECK_CONNECTION.Localize();

    private static string KnownServer => ConfigurationServer ?? Edition.LoadVersionConfig().Server;

    public string GetRemoteConfigURI(string key) =>
        $"http://{KnownServer}/remote/config?key={Uri.EscapeDataString(key)}";

    /// <summary>Empty without a load balancer.</summary>
    public string GetLoadBalancerURI()
    {
        if (string.IsNullOrWhiteSpace(Server.LoadBalancerHost) || string.IsNullOrWhiteSpace(Server.LoadBalancerPort)) return "";
        var address = $"http://{Server.LoadBalancerHost}:{Server.LoadBalancerPort}/balancer/health";
        return Server.ApiVersion > 0 ? $"{address}?version={Server.ApiVersion}" : address;
    }

    /// <summary>Empty when game hosts can't be asked.</summary>
    public string GetServerBalancerURI(string host) =>
        string.IsNullOrWhiteSpace(Server.ServerBalancerPort) ? "" : $"http://{host}:{Server.ServerBalancerPort}/server/health";
}
