namespace Eightfold;

/// <summary>What the boss trial of this season asks for, as the server drew it.</summary>
public sealed class EventTrialBossQuestValue : SingletonMonoDontDestroy<EventTrialBossQuestValue>
{
    public QuestBossTrial Quests { get; set; } = new();

    /// <summary>The hero to win with; 0 as long as that isn't known.</summary>
    public int GenQuest3(DifficultLevel difficulty) => Quests.QuestGroup2.GetValueOrDefault(difficulty);
}
