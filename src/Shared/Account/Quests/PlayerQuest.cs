using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Progress of the daily quests, and the ids of the claimed milestones.</summary>
[StoredAs("PlayerQuest")]
public sealed class PlayerQuest
{
    [JsonProperty("1")]
    public Dictionary<int, QuestProgress> QuestProgress { get; set; } = [];

    [JsonProperty("2")]
    public List<int> ClaimedMilestoneIds { get; set; } = [];

    /// <summary>Set when the server reports a completed quest.</summary>
    [JsonIgnore]
    public bool HasNewlyCompleted { get; set; }

    /// <summary>Set when the server reports progress that this record doesn't have yet.</summary>
    [JsonIgnore]
    public bool HasNewProgress { get; set; }

    /// <summary>Whether the record is outdated and has to be requested again.</summary>
    [JsonIgnore]
    public bool IsOutdated => HasNewProgress || HasNewlyCompleted;

    public bool HasClaimableQuest() => HasNewlyCompleted || QuestProgress.Any(QuestState.Done);

    public bool HasNoClaimedQuest() => !QuestProgress.Any(QuestState.Claimed);

    /// <summary>Marks all completed quests as claimed.</summary>
    public void ClaimAllQuests() => QuestProgress.ClaimAll();
}
