using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The quests of an event that has other ones each day.</summary>
public sealed class PlayerEventDailyQuests : EventWithNews, IEventQuests, IEventDaily
{
    [JsonProperty("1")]
    public Dictionary<int, QuestProgress> QuestProgress { get; set; } = [];

    public void BeginDay(int day, int passed) => QuestProgress.Clear();
}
