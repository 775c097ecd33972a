using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Player's record in the bingo event for pets, which starts individually for each player.</summary>
public sealed class PlayerPetBingoEvent : ServerCountedProgress, IBingoBoard
{
    /// <summary>Number of purchases by pack.</summary>
    [JsonProperty("0")]
    public Dictionary<int, int> PurchaseCounts { get; set; } = [];

    /// <summary>Quests by cell of the board.</summary>
    [JsonProperty("1")]
    public Dictionary<int, RandomQuestProgress> QuestProgress { get; set; } = [];

    /// <summary>Lines whose reward was claimed. Only the keys matter.</summary>
    [JsonProperty("2")]
    public Dictionary<int, bool> ClaimedLines { get; set; } = [];

    [JsonProperty("3")]
    public long StartTime { get; set; }

    [JsonIgnore]
    public bool HasQuests => QuestProgress.Count > 0;

    public RandomQuestProgress? this[int cell] => QuestProgress.GetValueOrDefault(cell);

    public void SetQuest(int cell, RandomQuestProgress quest) => QuestProgress[cell] = quest;

    public bool IsClaimed(int line) => ClaimedLines.ContainsKey(line);

    public void Claim(int line) => ClaimedLines[line] = true;
}
