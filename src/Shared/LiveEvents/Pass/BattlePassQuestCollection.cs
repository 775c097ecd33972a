using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Quests that earn experience for a pass.</summary>
public sealed class BattlePassQuestCollection : IEventQuestProgress
{
    [JsonProperty("0")]
    public Dictionary<int, QuestProgress> QuestProgress { get; set; } = [];
}
