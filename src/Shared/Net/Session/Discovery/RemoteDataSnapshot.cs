using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The environments that there are, as the configuration service lists them.</summary>
public sealed class RemoteDataSnapshot
{
    [JsonProperty("0")]
    public RemoteServerType DefaultServer { get; set; }

    [JsonProperty("1")]
    public List<ServerInfo> ServerList { get; set; } = [];
}

/// <summary>One environment.</summary>
public sealed class ServerInfo
{
    [JsonProperty("0")]
    public RemoteServerType Server { get; set; }

    [JsonProperty("1")]
    public string LoadBalancerHost { get; set; } = "";

    [JsonProperty("2")]
    public string LoadBalancerPort { get; set; } = "";

    /// <summary>Where each game host tells how it is.</summary>
    [JsonProperty("3")]
    public string ServerBalancerPort { get; set; } = "";

    [JsonProperty("4")]
    public int GamePort { get; set; }

    /// <summary>Above 0, the load balancer is told.</summary>
    [JsonProperty("5")]
    public int ApiVersion { get; set; }
}

public enum RemoteServerType { Production, Sandbox, Develop, Staging }
