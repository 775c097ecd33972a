namespace Eightfold;

/// <summary>Quests of the current boss trial season, which the server has chosen at random.</summary>
public sealed class EventTrialBossQuestValue : PersistentSingleton<EventTrialBossQuestValue>
{
    public BossTrialQuests Quests { get; set; } = new();

    /// <summary>Returns the id of the hero that the third quest requires; 0 while it is unknown.</summary>
    public int GetRequiredHeroId(DifficultyLevel difficulty) => Quests.RequiredHeroIds.GetValueOrDefault(difficulty);
}
