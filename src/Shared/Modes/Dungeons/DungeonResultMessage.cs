using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Result of a daily dungeon.</summary>
public sealed class DungeonResultMessage
{
    [JsonProperty("0")]
    public int DungeonId { get; set; }

    [JsonProperty("1")]
    public int Difficulty { get; set; }

    /// <summary>1 for a victory, 0 for a defeat.</summary>
    [JsonProperty("2")]
    public int IsWin { get; set; }

    /// <summary>Number of killed enemies, by enemy id.</summary>
    [JsonProperty("3")]
    public Dictionary<int, int> KillsByEnemy { get; set; } = [];

    [JsonProperty("4")]
    public int HighestCombo { get; set; }

    [JsonProperty("5")]
    public InGameStatisticsMessage Statistics { get; set; } = new();

    [JsonProperty("6")]
    public List<int> HeroIds { get; set; } = [];
}
