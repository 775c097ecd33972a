using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Quests of the arena. Players who have bought the arena card get two rewards for each.</summary>
public sealed class PlayerEventArenaQuest : ServerCountedProgress, IEventQuests
{
    [JsonProperty("0")]
    public Dictionary<int, QuestProgress> QuestProgress { get; set; } = [];

    /// <summary>Quests whose second reward was claimed.</summary>
    [JsonProperty("1")]
    public List<int> ClaimedPremiumRewards { get; set; } = [];

    [JsonProperty("2")]
    public bool HasCard { get; set; }
}
