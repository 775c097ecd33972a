using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Progress in the arena quests. Players who have bought the arena card also get the premium rewards.</summary>
public sealed class PlayerEventArenaQuest : ServerCountedProgress, IEventQuestProgress
{
    [JsonProperty("0")]
    public Dictionary<int, QuestProgress> QuestProgress { get; set; } = [];

    /// <summary>Quests whose premium reward was claimed.</summary>
    [JsonProperty("1")]
    public List<int> ClaimedPremiumRewards { get; set; } = [];

    [JsonProperty("2")]
    public bool HasCard { get; set; }
}
