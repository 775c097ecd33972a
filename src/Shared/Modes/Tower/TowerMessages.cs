using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Request to enter a floor.</summary>
public sealed class TowerPlayMessage
{
    [JsonProperty("0")]
    public int FloorId { get; set; }

    [JsonProperty("1")]
    public int Difficulty { get; set; }

    [JsonProperty("2")]
    public List<int> HeroIds { get; set; } = [];
}

/// <summary>Result of a battle on a floor. The ids of the heroes follow after it.</summary>
public sealed class TowerResultMessage
{
    /// <summary>Number of killed enemies, by enemy id.</summary>
    [JsonProperty("2")]
    public Dictionary<int, int> KillsByEnemy { get; set; } = [];

    [JsonProperty("3")]
    public int HighestCombo { get; set; }

    [JsonProperty("8")]
    public InGameStatisticsMessage Statistics { get; set; } = new();
}
