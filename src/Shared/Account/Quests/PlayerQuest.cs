using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Progress of the daily quests, and the ids of the claimed milestones.</summary>
[StoredAs("PlayerQuest")]
public sealed class PlayerQuest
{
    [JsonProperty("1")]
    public Dictionary<int, QuestProgress> QuestProgress { get; set; } = [];

    [JsonProperty("2")]
    public List<int> LandmarkClaimed { get; set; } = [];

    /// <summary>Set when the server reports a completed quest.</summary>
    [JsonIgnore]
    public bool IsComplete { get; set; }

    /// <summary>Set when the server reports progress that this record doesn't have yet.</summary>
    [JsonIgnore]
    public bool IsUpdate { get; set; }

    /// <summary>Whether the record is outdated and has to be requested again.</summary>
    [JsonIgnore]
    public bool IsOutdated => IsUpdate || IsComplete;

    public bool HasClaimableQuest() => IsComplete || QuestProgress.Any(QuestState.Done);

    public bool IsNoQuestClaimed() => !QuestProgress.Any(QuestState.Claimed);

    /// <summary>Marks all completed quests as claimed.</summary>
    public void ClaimAllQuest() => QuestProgress.ClaimAll();
}
