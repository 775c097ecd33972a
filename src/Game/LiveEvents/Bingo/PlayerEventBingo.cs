using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The bingo that all players have at the same time.</summary>
public sealed class PlayerEventBingo : EventWithNews
{
    /// <summary>By the cell of the board.</summary>
    [JsonProperty("1")]
    public List<RandomQuestProgress> QuestProgress { get; set; } = [];

    /// <summary>The rows whose reward was taken.</summary>
    [JsonProperty("2")]
    public List<int> Claimed { get; set; } = [];
}
