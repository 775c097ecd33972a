using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Result of an expedition.</summary>
public sealed class ExpeditionResultMessage
{
    [JsonProperty("0")]
    public int MapUid { get; set; }

    [JsonProperty("1")]
    public int MapRarity { get; set; }

    [JsonProperty("2")]
    public List<int> HeroIds { get; set; } = [];

    /// <summary>Number of killed enemies, by enemy id.</summary>
    [JsonProperty("3")]
    public Dictionary<int, int> KillsByEnemy { get; set; } = [];

    /// <summary>Highest combo of all battles of the expedition.</summary>
    [JsonProperty("4")]
    public int HighestCombo { get; set; }

    [JsonProperty("5")]
    public InGameStatisticsMessage Statistics { get; set; } = new();
}
