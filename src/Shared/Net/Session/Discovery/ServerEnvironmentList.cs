using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Available server environments, as listed by the configuration service.</summary>
public sealed class ServerEnvironmentList
{
    [JsonProperty("0")]
    public EnvironmentType DefaultEnvironment { get; set; }

    [JsonProperty("1")]
    public List<ServerEnvironment> Environments { get; set; } = [];
}

/// <summary>A server environment, such as production or staging, with its addresses.</summary>
public sealed class ServerEnvironment
{
    [JsonProperty("0")]
    public EnvironmentType Environment { get; set; }

    [JsonProperty("1")]
    public string LoadBalancerHost { get; set; } = "";

    [JsonProperty("2")]
    public string LoadBalancerPort { get; set; } = "";

    /// <summary>Port for the health checks of game hosts.</summary>
    [JsonProperty("3")]
    public string HealthCheckPort { get; set; } = "";

    [JsonProperty("4")]
    public int GamePort { get; set; }

    /// <summary>API version sent to the load balancer; 0 to send none.</summary>
    [JsonProperty("5")]
    public int ApiVersion { get; set; }
}

public enum EnvironmentType { Production, Sandbox, Develop, Staging }
