using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The game hosts, and where the player is.</summary>
public sealed class LoadBalancerSnapshot
{
    /// <summary>By continent.</summary>
    [JsonProperty("0")]
    public Dictionary<string, string> ServerHostList { get; set; } = [];

    [JsonProperty("1")]
    public int CachedSnapshotDuration { get; set; }

    [JsonProperty("2")]
    public string MyContinentId { get; set; } = "";

    public bool IsMyContinent(string host) => ServerHostList.TryGetValue(MyContinentId, out var mine) && mine == host;
}

/// <summary>How a game host answers when asked for its health.</summary>
public sealed class ServerHealthResponse
{
    /// <summary>The name to connect to.</summary>
    [JsonProperty("0")]
    public string ServerAddress { get; set; } = "";
}
