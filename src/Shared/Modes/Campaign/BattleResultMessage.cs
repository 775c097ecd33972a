using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Result of a battle, won or lost, as sent to the server. Other modes use subclasses for additional data.</summary>
public class BattleResultMessage
{
    /// <summary>Land of the stage. Not sent, since the operation code already identifies it.</summary>
    [JsonIgnore]
    public Land Land { get; init; } = Land.Campaign;

    [JsonProperty("0")]
    public int StageId { get; set; }

    /// <summary>Bit mask of the completed stage quests; 0 after a defeat.</summary>
    [JsonProperty("1")]
    public int StarMask { get; set; }

    /// <summary>Unused, but part of the format.</summary>
    [JsonProperty("2")]
    public bool HasHiddenReward { get; set; }

    [JsonProperty("3")]
    public List<int> HeroIds { get; set; } = [];

    /// <summary>Number of killed enemies, by enemy id.</summary>
    [JsonProperty("4")]
    public Dictionary<int, int> KillsByEnemy { get; set; } = [];

    [JsonProperty("5")]
    public int HighestCombo { get; set; }

    [JsonProperty("6")]
    public InGameStatisticsMessage Statistics { get; set; } = new();

    /// <summary>
    /// Determines the rewards, depending on the mode: the variant of an A/B test in the campaign, a bit mask of the
    /// completed quests in the boss trial, the score in survival.
    /// </summary>
    [JsonProperty("7")]
    public int RewardVariant { get; set; }
}
