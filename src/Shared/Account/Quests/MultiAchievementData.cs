namespace Eightfold;

/// <summary>All achievements by id.</summary>
public sealed class MultiAchievementData : SheetAsset<MultiAchievementData>
{
    public Dictionary<int, AchievementData> AchievementDataMap { get; } = [];

    public AchievementData? GetAchievementData(int id) => AchievementDataMap.GetValueOrDefault(id);

    /// <summary>Visible achievements: of each chain the first unclaimed one, or the last if all are claimed.</summary>
    /// <param name="claimed">Ids of the claimed achievements.</param>
    public IEnumerable<AchievementData> GetVisibleAchievements(AchievementGroup group, ICollection<int> claimed) =>
        AchievementDataMap.Values.Where(achievement =>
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
