namespace Eightfold;

/// <summary>Extensions for the progress of many quests, by quest id.</summary>
public static class QuestProgressExtensions
{
    /// <summary>Returns the progress of a quest. A quest that hasn't begun gets a new record, which isn't added to the dictionary.</summary>
    public static QuestProgress GetProgress(this Dictionary<int, QuestProgress> quests, int id) => quests.GetValueOrDefault(id) ?? new QuestProgress();

    public static bool Any(this Dictionary<int, QuestProgress> quests, QuestState state) => quests.Values.Any(quest => quest.State == state);

    public static int Count(this Dictionary<int, QuestProgress> quests, QuestState state) => quests.Values.Count(quest => quest.State == state);

    /// <summary>Adds progress to all quests for which the action counts.</summary>
    /// <returns>Done if a quest was completed, Doing if there was only progress, null if the action counted for none.</returns>
    public static QuestState? AddProgress(
        this Dictionary<int, QuestProgress> quests, IEnumerable<BaseQuestData> data, QuestType action, long amount, int targetId)
    {
        QuestState? result = null;
        foreach (var quest in data)
            if (quests.TryGetValue(quest.Id, out var progress) && quest.AddProgress(progress, action, amount, targetId) && result != QuestState.Done)
                result = progress.State;
        return result;
    }

    public static List<int> GetIds(this Dictionary<int, QuestProgress> quests, QuestState state) =>
        [.. quests.Where(quest => quest.Value.State == state).Select(quest => quest.Key)];

    /// <summary>Marks a quest as claimed. Returns false if it already was.</summary>
    public static bool Claim(this Dictionary<int, QuestProgress> quests, int id)
    {
        if (!quests.TryGetValue(id, out var quest)) quests[id] = quest = new QuestProgress();
        if (quest.State == QuestState.Claimed) return false;
        quest.State = QuestState.Claimed;
        return true;
    }

    /// <summary>Resets the progress of all quests.</summary>
    public static void ResetAll(this Dictionary<int, QuestProgress> quests)
    {
        foreach (var id in quests.Keys) quests[id] = new QuestProgress();
    }

    public static void ClaimAll(this Dictionary<int, QuestProgress> quests)
    {
        foreach (var quest in quests.Values)
            if (quest.State == QuestState.Done)
                quest.State = QuestState.Claimed;
    }

    /// <summary>Sorts quests for display: claimable ones, then open ones with the most progress first, then claimed ones.</summary>
    public static List<T> Sorted<T>(this Dictionary<int, QuestProgress> quests, IEnumerable<T> data) where T : BaseQuestData =>
    [
        .. data.OrderBy(quest => quests.GetProgress(quest.Id).State switch { QuestState.Done => 0, QuestState.Doing => 1, _ => 2 })
            .ThenByDescending(quest => (float)quests.GetProgress(quest.Id).Progress / quest.RequiredProgress).ThenByDescending(quest => quest.Id),
    ];
}
