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

    public static readonly Signal<int?> QuestClaimed = new();
    public static readonly Signal<int?> MilestoneClaimed = new();
    public static readonly Signal AllQuestsClaimed = new();
    public static readonly Signal<int?> AchievementClaimed = new();
    public static readonly Signal AllAchievementsClaimed = new();
    public static readonly Signal<int?> ArenaAchievementClaimed = new();
    public static readonly Signal AllArenaAchievementsClaimed = new();
}
