namespace Eightfold;

/// <summary>All achievements by id.</summary>
public sealed class MultiAchievementData : SheetAsset<MultiAchievementData>
{
    public Dictionary<int, AchievementData> AchievementDataMap { get; } = [];

    public AchievementData? GetAchievementData(int id) => AchievementDataMap.GetValueOrDefault(id);

    /// <summary>Those to be seen: of a row of achievements the next one, and in the end its last.</summary>
    /// <param name="claimed">The ids of those that the player claimed.</param>
    public IEnumerable<AchievementData> GetAchievement(AchievementGroup group, ICollection<int> claimed) => AchievementDataMap.Values.Where(achievement =>
        (group == AchievementGroup.All || achievement.GroupAchievement == group)
        && (achievement.PreviousId == AchievementData.None || claimed.Contains(achievement.PreviousId))
        && (achievement.NextId == AchievementData.None || !claimed.Contains(achievement.Id)));

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var group in Sheet.Group(rows, "id"))
        {
            var achievement = new AchievementData(group);
            AchievementDataMap[achievement.Id] = achievement;
        }
        foreach (var achievement in AchievementDataMap.Values)
            if (GetAchievementData(achievement.PreviousId) is { } previous)
                previous.NextId = achievement.Id;
    }
}
