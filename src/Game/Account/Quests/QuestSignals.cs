namespace Eightfold;

/// <summary>Successful claims of quests and achievements, with the id; null if all were claimed at once.</summary>
public static class QuestSignals
{
    /// <summary>
    /// Action of the player that counts for live events. The client counts it at once, as the server does. Earning and
    /// spending currency is counted separately.
    /// </summary>
    public static readonly Signal<QuestEvent> QuestActionDone = new();

    public static readonly Signal<int?> QuestClaim = new();
    public static readonly Signal<int?> QuestLandmarkClaim = new();
    public static readonly Signal ClaimAllQuestReward = new();
    public static readonly Signal<int?> AchievementClaim = new();
    public static readonly Signal ClaimAllAchievement = new();
    public static readonly Signal<int?> ClaimArenaAchievementSuccess = new();
    public static readonly Signal ClaimAllArenaAchievementSuccess = new();
}
