using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Quests that bring a pass forward.</summary>
public sealed class BattlePassQuestCollection : IEventQuests
{
    [JsonProperty("0")]
    public Dictionary<int, QuestProgress> QuestProgress { get; set; } = [];
}
