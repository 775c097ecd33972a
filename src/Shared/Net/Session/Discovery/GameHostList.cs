using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Game hosts, and the player's continent.</summary>
public sealed class GameHostList
{
    /// <summary>Host by continent.</summary>
    [JsonProperty("0")]
    public Dictionary<string, string> HostsByContinent { get; set; } = [];

    /// <summary>Time for which clients may keep this list, in seconds.</summary>
    [JsonProperty("1")]
    public int CacheSeconds { get; set; }

    [JsonProperty("2")]
    public string MyContinentId { get; set; } = "";

    public bool IsMyContinent(string host) => HostsByContinent.TryGetValue(MyContinentId, out var ownHost) && ownHost == host;
}

/// <summary>Response of a game host to a health check.</summary>
public sealed class ServerHealthResponse
{
    /// <summary>Host name to connect to.</summary>
    [JsonProperty("0")]
    public string ServerAddress { get; set; } = "";
}
