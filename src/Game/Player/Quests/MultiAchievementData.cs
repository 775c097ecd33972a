/*
 * Builds the achievements from sheet rows grouped by id, then links each one to its successor.
 */
namespace Eightfold;

/// <summary>All achievements by id.</summary>
public sealed class MultiAchievementData : SheetAsset<MultiAchievementData>
{
    public Dictionary<int, AchievementData> AchievementDataMap { get; } = [];

    public AchievementData? GetAchievementData(int id) => AchievementDataMap.GetValueOrDefault(id);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var group in Sheet.Group(rows, "id"))
        {
            var achievement = new AchievementData(group);
            AchievementDataMap[achievement.Id] = achievement;
        }
        // Needs the full map, because a predecessor may stand later in the sheet. If two
        // achievements name the same one, the last visited becomes its NextId.
        foreach (var achievement in AchievementDataMap.Values)
            if (GetAchievementData(achievement.PreviousId) is { } previous)
                previous.NextId = achievement.Id;
    }
}
