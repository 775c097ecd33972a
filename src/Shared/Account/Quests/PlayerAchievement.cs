using Newtonsoft.Json;

namespace Eightfold;

/// <summary>What the player has achieved for good, in general and in the arena.</summary>
[StoredAs("PlayerAchievement")]
public sealed class PlayerAchievement
{
    [JsonProperty("0")]
    public Dictionary<int, QuestProgress> AchievementProgress { get; set; } = [];

    [JsonProperty("1")]
    public Dictionary<int, QuestProgress> AchievementArenaProgress { get; set; } = [];

    /// <summary>The server says that one is done.</summary>
    [JsonIgnore]
    public bool IsComplete { get; set; }

    /// <summary>The server knows more than this record.</summary>
    [JsonIgnore]
    public bool IsUpdate { get; set; }

    /// <summary>One of them.</summary>
    [JsonIgnore]
    public bool HasNews => IsUpdate || IsComplete;

    public bool IsHaveReadyClaim() => IsComplete || AchievementProgress.Any(QuestState.Done);

    /// <summary>The same in the arena.</summary>
    public bool IsHaveAchievementReadyClaim() => IsComplete || AchievementArenaProgress.Any(QuestState.Done);

    /// <summary>How much of all is achieved, in whole percent.</summary>
    public int GetAllAchievementProgress() => AchievementProgress.Count == 0
        ? 0
        : (AchievementProgress.Count - AchievementProgress.Count(QuestState.Doing)) * 100 / AchievementProgress.Count;
}
