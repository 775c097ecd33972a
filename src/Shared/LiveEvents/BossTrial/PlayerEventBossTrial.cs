using Newtonsoft.Json;

namespace Eightfold;

/// <summary>How the player has done in the boss trial.</summary>
public sealed class PlayerEventBossTrial : EventWithNews
{
    [JsonProperty("0")]
    public Dictionary<int, long> ClearTimeMap { get; set; } = [];

    /// <summary>The progress of each achievement.</summary>
    [JsonProperty("1")]
    public Dictionary<int, int> AchievementQuestMap { get; set; } = [];

    /// <summary>By season.</summary>
    [JsonProperty("2")]
    public Dictionary<long, long> SeasonHighestScoreMap { get; set; } = [];

    /// <summary>The quests that are done, by their group.</summary>
    [JsonProperty("3")]
    public Dictionary<int, List<int>> QuestCompleteMap { get; set; } = [];
}
