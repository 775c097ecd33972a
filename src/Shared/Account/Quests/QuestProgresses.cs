namespace Eightfold;

/// <summary>What is asked of many quests at once.</summary>
public static class QuestProgresses
{
    /// <summary>One that never began is as good as a new one.</summary>
    public static QuestProgress Progress(this Dictionary<int, QuestProgress> quests, int id) => quests.GetValueOrDefault(id) ?? new QuestProgress();

    public static bool Any(this Dictionary<int, QuestProgress> quests, QuestState state) => quests.Values.Any(quest => quest.State == state);

    public static int Count(this Dictionary<int, QuestProgress> quests, QuestState state) => quests.Values.Count(quest => quest.State == state);

    /// <summary>Counts what was done for all that ask for it.</summary>
    /// <returns>Done when one of them is done now, Doing when one has only come further; null when none asks for it.</returns>
    public static QuestState? Count(this Dictionary<int, QuestProgress> quests, IEnumerable<BaseQuestData> asked, QuestType done, long amount, int target)
    {
        QuestState? news = null;
        foreach (var quest in asked)
            if (quests.TryGetValue(quest.Id, out var progress) && quest.Count(progress, done, amount, target) && news != QuestState.Done)
                news = progress.State;
        return news;
    }

    public static List<int> Ids(this Dictionary<int, QuestProgress> quests, QuestState state) =>
        [.. quests.Where(quest => quest.Value.State == state).Select(quest => quest.Key)];

    /// <summary>False when it was claimed before.</summary>
    public static bool Claim(this Dictionary<int, QuestProgress> quests, int id)
    {
        if (!quests.TryGetValue(id, out var quest)) quests[id] = quest = new QuestProgress();
        if (quest.State == QuestState.Claimed) return false;
        quest.State = QuestState.Claimed;
        return true;
    }

    /// <summary>As if none had begun.</summary>
    public static void Restart(this Dictionary<int, QuestProgress> quests)
    {
        foreach (var id in quests.Keys) quests[id] = new QuestProgress();
    }

    public static void ClaimAll(this Dictionary<int, QuestProgress> quests)
    {
        foreach (var quest in quests.Values)
            if (quest.State == QuestState.Done)
                quest.State = QuestState.Claimed;
    }

    /// <summary>As screens show them: what can be claimed, what is nearest to it, and last what was claimed.</summary>
    public static List<T> InOrder<T>(this Dictionary<int, QuestProgress> quests, IEnumerable<T> asked) where T : BaseQuestData =>
    [
        .. asked.OrderBy(quest => quests.Progress(quest.Id).State switch { QuestState.Done => 0, QuestState.Doing => 1, _ => 2 })
            .ThenByDescending(quest => (float)quests.Progress(quest.Id).Progress / quest.Required).ThenByDescending(quest => quest.Id),
    ];
}
