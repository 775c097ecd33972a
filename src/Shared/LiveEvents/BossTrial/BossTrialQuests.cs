using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Quests of a boss trial season, as drawn by the server.</summary>
public sealed class BossTrialQuests
{
    /// <summary>Two ids of <see cref="BossTrialQuestPool"/> for each difficulty.</summary>
    [JsonProperty("0")]
    public Dictionary<DifficultyLevel, List<int>> QuestIds { get; set; } = [];

    /// <summary>Id of the hero that the player must win with, by difficulty.</summary>
    [JsonProperty("1")]
    public Dictionary<DifficultyLevel, int> RequiredHeroIds { get; set; } = [];
}
