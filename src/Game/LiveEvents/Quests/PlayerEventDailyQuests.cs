using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The quests of an event that has other ones each day.</summary>
public sealed class PlayerEventDailyQuests : EventWithNews, IEventQuests
{
    [JsonProperty("1")]
    public Dictionary<int, QuestProgress> QuestProgress { get; set; } = [];
}
