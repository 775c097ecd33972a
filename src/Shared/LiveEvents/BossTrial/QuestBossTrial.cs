using Newtonsoft.Json;

namespace Eightfold;

/// <summary>What the boss trial of a season asks for, as the server drew it.</summary>
public sealed class QuestBossTrial
{
    /// <summary>Two ids of <see cref="EventBossTrialQuestGameData"/> for each difficulty.</summary>
    [JsonProperty("0")]
    public Dictionary<DifficultLevel, List<int>> QuestGroup1 { get; set; } = [];

    /// <summary>The hero to win with.</summary>
    [JsonProperty("1")]
    public Dictionary<DifficultLevel, int> QuestGroup2 { get; set; } = [];
}
