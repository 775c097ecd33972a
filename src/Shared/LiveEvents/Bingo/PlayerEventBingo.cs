using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Player's record in the bingo event that runs for all players at the same time.</summary>
public sealed class PlayerEventBingo : ServerCountedProgress, IBingoBoard
{
    /// <summary>Quests by cell of the board.</summary>
    [JsonProperty("1")]
    public List<RandomQuestProgress> QuestProgress { get; set; } = [];

    /// <summary>Lines whose reward was claimed.</summary>
    [JsonProperty("2")]
    public List<int> ClaimedLines { get; set; } = [];

    [JsonIgnore]
    public bool HasQuests => QuestProgress.Count > 0;

    public RandomQuestProgress? this[int cell] => cell < QuestProgress.Count ? QuestProgress[cell] : null;

    public void SetQuest(int cell, RandomQuestProgress quest) => QuestProgress.Insert(cell, quest);

    public bool IsClaimed(int line) => ClaimedLines.Contains(line);

    public void Claim(int line) => ClaimedLines.Add(line);
}
