using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Player's progress in the boss trial.</summary>
public sealed class PlayerEventBossTrial : ServerCountedProgress
{
    /// <summary>Best time by difficulty, in seconds.</summary>
    [JsonProperty("0")]
    public Dictionary<int, long> BestTimes { get; set; } = [];

    /// <summary>Unused, but part of the saved format.</summary>
    [JsonProperty("1")]
    public Dictionary<int, int> AchievementProgress { get; set; } = [];

    /// <summary>Best time by season, in seconds. Only the highest difficulty that the player has beaten counts.</summary>
    [JsonProperty("2")]
    public Dictionary<long, long> SeasonBestTimes { get; set; } = [];

    /// <summary>Completed quests by difficulty. Quests are numbered from 1.</summary>
    [JsonProperty("3")]
    public Dictionary<int, List<int>> CompletedQuests { get; set; } = [];
}
