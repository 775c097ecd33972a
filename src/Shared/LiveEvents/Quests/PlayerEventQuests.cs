using Newtonsoft.Json;

namespace Eightfold;

/// <summary>How far the quests of an event have come.</summary>
public sealed class PlayerEventQuests : EventWithNews, IEventQuests
{
    [JsonProperty("0")]
    public Dictionary<int, QuestProgress> QuestProgress { get; set; } = [];

    /// <summary>What there is for all of them together was taken.</summary>
    [JsonProperty("1")]
    public bool IsClaimTotalReward { get; set; }

    public QuestState GetQuestState(int questId) => QuestProgress.Progress(questId).State;
}
