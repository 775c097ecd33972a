/*
 * Joins two sheets into one table: rows are grouped by id into quests and milestones at load, and
 * lookups then search those lists linearly.
 */
namespace Eightfold;

/// <summary>The daily quests, and the milestones for their quest points.</summary>
public sealed class DailyQuestTable : IAsset<DailyQuestTable>
{
    public List<DailyQuestData> Quests { get; private init; } = [];

    public List<QuestMilestone> Milestones { get; private init; } = [];

    /// <summary>
    /// Throws on an empty list, so at least one milestone must be loaded.
    /// </summary>
    public int MaxMilestonePoints => Milestones.Max(milestone => milestone.RequiredPoints);

    public static DailyQuestTable? Load(AssetStore assets, string name)
    {
        // Either sheet failing to read makes the whole result null, so a table never has quests
        // without its milestone sheet.
        if (Sheet.Read(assets, name) is not { } quests || Sheet.Read(assets, name + "_landmarks") is not { } milestones) return null;
        return new DailyQuestTable
        {
            Quests = Sheet.Group(quests, "id").ConvertAll(rows => new DailyQuestData(rows)),
            Milestones = Sheet.Group(milestones, "id").ConvertAll(rows => new QuestMilestone(rows)),
        };
    }

    public DailyQuestData? GetQuestData(int id) => Quests.Find(quest => quest.Id == id);

    public QuestMilestone? GetMilestone(int id) => Milestones.Find(milestone => milestone.Id == id);
}
