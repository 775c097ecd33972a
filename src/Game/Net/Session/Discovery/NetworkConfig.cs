namespace Eightfold;

/// <summary>Addresses of the servers.</summary>
public sealed class NetworkConfig
{
    /// <summary>
    /// Address ("host:port") of the configuration service, from which all other addresses are loaded. Null for the
    /// address in <see cref="EditionConfig"/>. Set if the program runs its own server.
    /// </summary>
    public static string? ConfigurationServer { get => GameApp.ServerOverride ?? field; set; }

    /// <summary>Selected environment, such as production or test.</summary>
    public ServerEnvironment Environment { get; set; } = new();

    /// <summary>Host of the game server; empty until one was found.</summary>
    public string HostName
    {
        get => HostNameOverride.Length > 0 ? HostNameOverride : field;
        set;
    } = "";

    /// <summary>Host set by a developer, which replaces the one that was found; empty for none.</summary>
    public string HostNameOverride { get; set; } = "";

    /// <summary>Address of published asset bundles, if <see cref="EditionConfig"/> has none.</summary>
    public static string ContentURI => $"http://{ConfigurationAddress}/content";

    /// <summary>Address for crash reports.</summary>
    public static string ErrorReportURI => $"http://{ConfigurationAddress}/error/report";

    /// <summary>Address of a web page for players.</summary>
    public static string GetPageURI(string path) => $"http://{ConfigurationAddress}{path}";

    /// <summary>Error message if the server can't be reached.</summary>
    public static string UnreachableMessage => GameApp.ServerOverride is { } address
        ? UtilityGame.Format("nobody_there".Localize(), address)
        : TextKeys.PLEASE_CHECK_CONNECTION.Localize();

    private static string ConfigurationAddress => ConfigurationServer ?? Edition.GetConfig().ServerListHost;

    public string GetRemoteConfigURI(string key) =>
        $"http://{ConfigurationAddress}/remote/config?key={Uri.EscapeDataString(key)}";

    /// <summary>Returns the address of the load balancer; empty if there is none.</summary>
    public string GetLoadBalancerURI()
    {
        if (string.IsNullOrWhiteSpace(Environment.LoadBalancerHost) || string.IsNullOrWhiteSpace(Environment.LoadBalancerPort)) return "";
        var address = $"http://{Environment.LoadBalancerHost}:{Environment.LoadBalancerPort}/balancer/health";
        return Environment.ApiVersion > 0 ? $"{address}?version={Environment.ApiVersion}" : address;
    }

    /// <summary>Returns the address of a game server's health service; empty if game servers have none.</summary>
    public string GetServerBalancerURI(string host) =>
        string.IsNullOrWhiteSpace(Environment.HealthCheckPort) ? "" : $"http://{host}:{Environment.HealthCheckPort}/server/health";
}
