using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Progress in a quest of a bingo board, with its randomly drawn target.</summary>
public sealed class RandomQuestProgress
{
    [JsonProperty("0")]
    public long Progress { get; set; }

    /// <summary>0 while the quest is in progress, 1 once it's completed.</summary>
    [JsonProperty("1")]
    public int State { get; set; }

    [JsonProperty("2")]
    public int RequiredAmount { get; set; }

    /// <summary>Id of the hero, enemy or currency that counts, depending on the quest type.</summary>
    [JsonProperty("3")]
    public int TargetId { get; set; }

    [JsonProperty("4")]
    public int QuestId { get; set; }

    [JsonIgnore]
    public bool IsDone => State != 0;

    /// <inheritdoc cref="BaseQuestData.AddProgress"/>
    internal bool AddProgress(BingoQuest quest, QuestType actionType, long amount, int targetId)
    {
        if (IsDone || actionType != quest.Type || (TargetId != BaseQuestData.AnyTarget && TargetId != targetId)) return false;
        Progress = BaseQuestData.TracksMaximum(actionType) ? Math.Max(Progress, amount) : Progress + amount;
        if (Progress >= RequiredAmount) State = 1;
        return true;
    }
}
