namespace Eightfold;

/// <summary>
/// Actions that count for quests, and successful claims. The signals of a claim pass its id, or null if several were
/// claimed together.
/// </summary>
public static class QuestSignals
{
    /// <summary>
    /// The player has done something that counts for live events. The client counts it immediately, and the server
    /// counts it too. Earning and spending currency has signals of its own.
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
