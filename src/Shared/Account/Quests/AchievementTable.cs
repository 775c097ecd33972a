namespace Eightfold;

/// <summary>All achievements by id.</summary>
public sealed class AchievementTable : SheetAsset<AchievementTable>
{
    public Dictionary<int, AchievementData> Achievements { get; } = [];

    public AchievementData? GetAchievementData(int id) => Achievements.GetValueOrDefault(id);

    /// <summary>Visible achievements: of each chain the first unclaimed one, or the last if all are claimed.</summary>
    /// <param name="claimedIds">Ids of the claimed achievements.</param>
    public IEnumerable<AchievementData> GetVisibleAchievements(AchievementGroup group, ICollection<int> claimedIds) =>
        Achievements.Values.Where(achievement =>
        (group == AchievementGroup.All || achievement.Group == group)
        && (achievement.PreviousId == AchievementData.NoAchievement || claimedIds.Contains(achievement.PreviousId))
        && (achievement.NextId == AchievementData.NoAchievement || !claimedIds.Contains(achievement.Id)));

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var group in Sheet.Group(rows, "id"))
        {
            var achievement = new AchievementData(group);
            Achievements[achievement.Id] = achievement;
        }
        foreach (var achievement in Achievements.Values)
            if (GetAchievementData(achievement.PreviousId) is { } previous)
                previous.NextId = achievement.Id;
    }
}
