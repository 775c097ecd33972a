using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Quests of the arena; who has its card is rewarded twice.</summary>
public sealed class PlayerEventArenaQuest : EventWithNews, IEventQuests
{
    [JsonProperty("0")]
    public Dictionary<int, QuestProgress> QuestProgress { get; set; } = [];

    /// <summary>The quests whose second reward was taken.</summary>
    [JsonProperty("1")]
    public List<int> ClaimedPremiumRewards { get; set; } = [];

    [JsonProperty("2")]
    public bool HasCard { get; set; }
}
