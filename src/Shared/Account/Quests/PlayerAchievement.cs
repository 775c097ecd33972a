using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The player's progress in achievements, in general and in the arena.</summary>
[StoredAs("PlayerAchievement")]
public sealed class PlayerAchievement
{
    [JsonProperty("0")]
    public Dictionary<int, QuestProgress> AchievementProgress { get; set; } = [];

    [JsonProperty("1")]
    public Dictionary<int, QuestProgress> ArenaAchievementProgress { get; set; } = [];

    /// <summary>Set when the server reports a completed achievement.</summary>
    [JsonIgnore]
    public bool HasNewlyCompleted { get; set; }

    /// <summary>Set when the server reports progress that this record doesn't have yet.</summary>
    [JsonIgnore]
    public bool HasNewProgress { get; set; }

    /// <summary>Whether the record is outdated and has to be requested again.</summary>
    [JsonIgnore]
    public bool IsOutdated => HasNewProgress || HasNewlyCompleted;

    /// <summary>Whether a visible achievement can be claimed. Later ones of a series can be completed before, but stay hidden.</summary>
    public bool HasClaimableAchievement(AchievementTable achievements) => HasNewlyCompleted || CountClaimable(achievements, AchievementGroup.All) > 0;

    /// <summary>Number of visible achievements of a group that can be claimed.</summary>
    public int CountClaimable(AchievementTable achievements, AchievementGroup group) =>
        achievements.GetVisibleAchievements(group, AchievementProgress.GetIds(QuestState.Claimed))
            .Count(achievement => AchievementProgress.GetProgress(achievement.Id).State == QuestState.Done);

    /// <summary>Whether an achievement of the arena can be claimed.</summary>
    public bool HasClaimableArenaAchievement() => HasNewlyCompleted || ArenaAchievementProgress.Any(QuestState.Done);

    /// <summary>Percentage of completed achievements, rounded down.</summary>
    public int GetCompletedPercent() => AchievementProgress.Count == 0
        ? 0
        : (AchievementProgress.Count - AchievementProgress.Count(QuestState.Doing)) * 100 / AchievementProgress.Count;
}
