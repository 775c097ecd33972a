using Newtonsoft.Json;

namespace Eightfold;

/// <summary>How far the quests of an event have come.</summary>
public sealed class PlayerEventQuests
{
    [JsonProperty("0")]
    public Dictionary<int, QuestProgress> QuestProgress { get; set; } = [];

    /// <summary>What there is for all of them together was taken.</summary>
    [JsonProperty("1")]
    public bool IsClaimTotalReward { get; set; }

    /// <summary>The server told of progress, or of a quest that is done: the event's screen asks first.</summary>
    [JsonIgnore]
    public bool IsUpdate { get; set; }

    /// <inheritdoc cref="IsUpdate"/>
    [JsonIgnore]
    public bool IsComplete { get; set; }

    public QuestState GetQuestState(int questId) => QuestProgress.Progress(questId).State;
}
