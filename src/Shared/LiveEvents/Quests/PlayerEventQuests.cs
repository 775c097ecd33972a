using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Progress in the quests of an event.</summary>
public sealed class PlayerEventQuests : ServerCountedProgress, IEventQuestProgress
{
    [JsonProperty("0")]
    public Dictionary<int, QuestProgress> QuestProgress { get; set; } = [];

    /// <summary>Whether the reward for completing all quests was claimed.</summary>
    [JsonProperty("1")]
    public bool IsTotalRewardClaimed { get; set; }

    public QuestState GetQuestState(int questId) => QuestProgress.GetProgress(questId).State;
}
