namespace Eightfold;

/// <summary>Answers to claims, each with the id of what was claimed; null when it was all at once.</summary>
public static class QuestSignals
{
    /// <summary>The player has done something that events count at once, as the server does. Money says so by itself.</summary>
    public static readonly Signal<QuestEvent> Done = new();

    public static readonly Signal<int?> QuestClaim = new();
    public static readonly Signal<int?> QuestLandmarkClaim = new();
    public static readonly Signal ClaimAllQuestReward = new();
    public static readonly Signal<int?> AchievementClaim = new();
    public static readonly Signal ClaimAllAchievement = new();
    public static readonly Signal<int?> ClaimArenaAchievementSuccess = new();
    public static readonly Signal ClaimAllArenaAchievementSuccess = new();
}
