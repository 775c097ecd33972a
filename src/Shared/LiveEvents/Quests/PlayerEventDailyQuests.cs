using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Progress in an event whose quests start again every day.</summary>
public sealed class PlayerEventDailyQuests : ServerCountedProgress, IEventQuestProgress, IDailyEventProgress
{
    [JsonProperty("1")]
    public Dictionary<int, QuestProgress> QuestProgress { get; set; } = [];

    public void BeginDay(int day, int daysPassed) => QuestProgress.Clear();
}
