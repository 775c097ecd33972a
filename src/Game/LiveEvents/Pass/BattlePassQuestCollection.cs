using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Quests that bring a pass forward.</summary>
public sealed class BattlePassQuestCollection
{
    [JsonProperty("0")]
    public Dictionary<int, QuestProgress> QuestProgress { get; set; } = [];
}
