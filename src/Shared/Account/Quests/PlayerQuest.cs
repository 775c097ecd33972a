using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The quests of the day, and the landmarks that their points lead to.</summary>
[StoredAs("PlayerQuest")]
public sealed class PlayerQuest
{
    [JsonProperty("1")]
    public Dictionary<int, QuestProgress> QuestProgress { get; set; } = [];

    [JsonProperty("2")]
    public List<int> LandmarkClaimed { get; set; } = [];

    /// <summary>The server says that one is done.</summary>
    [JsonIgnore]
    public bool IsComplete { get; set; }

    /// <summary>The server knows more than this record.</summary>
    [JsonIgnore]
    public bool IsUpdate { get; set; }

    /// <summary>One of them.</summary>
    [JsonIgnore]
    public bool HasNews => IsUpdate || IsComplete;

    public bool IsHaveReadyClaim() => IsComplete || QuestProgress.Any(QuestState.Done);

    public bool IsNoQuestClaimed() => !QuestProgress.Any(QuestState.Claimed);

    /// <summary>Each quest that was done counts as claimed.</summary>
    public void ClaimAllQuest() => QuestProgress.ClaimAll();
}
