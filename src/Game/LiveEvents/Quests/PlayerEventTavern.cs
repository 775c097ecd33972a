using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The tavern's board of quests, which can be exchanged for other ones.</summary>
public sealed class PlayerEventTavern : EventWithNews, IEventQuests
{
    [JsonProperty("0")]
    public Dictionary<int, QuestProgress> QuestProgress { get; set; } = [];

    /// <summary>The next exchange costs nothing.</summary>
    [JsonProperty("2")]
    public bool IsCanRefreshFree { get; set; }
}
