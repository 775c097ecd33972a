using Newtonsoft.Json;

namespace Eightfold;

/// <summary>What the server is told of a stage that was fought, won or lost. Battles that have more to tell add it.</summary>
public class CompleteCampaignMessage
{
    /// <summary>The request itself says whose stage it is.</summary>
    [JsonIgnore]
    public Land Land { get; init; } = Land.Campaign;

    [JsonProperty("0")]
    public int StageId { get; set; }

    /// <summary>A bit for each quest of the stage that was met; none after a defeat.</summary>
    [JsonProperty("1")]
    public int StarBitMask { get; set; }

    [JsonProperty("2")]
    public bool HaveHiddenReward { get; set; }

    [JsonProperty("3")]
    public List<int> ListHero { get; set; } = [];

    /// <summary>By kind.</summary>
    [JsonProperty("4")]
    public Dictionary<int, int> EnemyKilled { get; set; } = [];

    [JsonProperty("5")]
    public int HighestCombo { get; set; }

    [JsonProperty("6")]
    public InGameStatisticsMessage InGameStatisticsMessage { get; set; } = new();

    /// <summary>Which rewards are being tried out.</summary>
    [JsonProperty("7")]
    public int DataId { get; set; }
}
