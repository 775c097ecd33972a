namespace Eightfold;

/// <summary>Pool of quests for bingo boards.</summary>
public sealed class BingoQuests : SheetAsset<BingoQuests>
{
    private readonly List<BingoQuest> _quests = [];

    public BingoQuest? this[int id] => _quests.Find(quest => quest.Id == id);

    /// <summary>Returns quests in random order. None repeats unless the count exceeds the pool.</summary>
    public IEnumerable<RandomQuestProgress> Draw(int count, Random random)
    {
        var shuffled = _quests.ToArray();
        random.Shuffle(shuffled);
        return Enumerable.Range(0, shuffled.Length == 0 ? 0 : count).Select(index => shuffled[index % shuffled.Length]).Select(quest => new RandomQuestProgress
        {
            QuestId = quest.Id, RequiredAmount = quest.RequiredAmount,
            TargetId = quest.MaxTargetId > quest.MinTargetId ? random.Next(quest.MinTargetId, quest.MaxTargetId + 1) : quest.MinTargetId,
        });
    }

    protected override void LoadData(List<SheetRow> rows) => _quests.AddRange(rows.Select(row => new BingoQuest(
        row.Int("id"), row.Enum<QuestType>("type"), row.Int("min_target_id", BaseQuestData.AnyTarget), row.Int("max_target_id", BaseQuestData.AnyTarget),
        row.Int("required"), row.String("description"))));
}

/// <param name="MinTargetId">
/// Lowest possible id of the quest's random target, see <see cref="RandomQuestProgress.TargetId"/>. Both limits are
/// inclusive.
/// </param>
/// <param name="DescriptionKey">A text key.</param>
public sealed record BingoQuest(int Id, QuestType Type, int MinTargetId, int MaxTargetId, int RequiredAmount, string DescriptionKey);
