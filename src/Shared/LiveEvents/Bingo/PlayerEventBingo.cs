using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The bingo that all players have at the same time.</summary>
public sealed class PlayerEventBingo : EventWithNews, IBingoBoard
{
    /// <summary>By the cell of the board.</summary>
    [JsonProperty("1")]
    public List<RandomQuestProgress> QuestProgress { get; set; } = [];

    /// <summary>The rows whose reward was taken.</summary>
    [JsonProperty("2")]
    public List<int> Claimed { get; set; } = [];

    [JsonIgnore]
    public bool IsDrawn => QuestProgress.Count > 0;

    public RandomQuestProgress? this[int cell] => cell < QuestProgress.Count ? QuestProgress[cell] : null;

    public void Put(int cell, RandomQuestProgress quest) => QuestProgress.Insert(cell, quest);

    public bool IsClaimed(int line) => Claimed.Contains(line);

    public void Claim(int line) => Claimed.Add(line);
}
