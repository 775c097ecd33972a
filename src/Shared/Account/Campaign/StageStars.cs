namespace Eightfold;

/// <summary>Somewhere with maps of stages, whose stars are collected and rewarded.</summary>
public interface IStarRecord
{
    /// <summary>The full id of the stage that was cleared last for the first time.</summary>
    int Stage { get; }

    /// <summary>By full stage id: a bit for each quest of the stage that was met.</summary>
    Dictionary<int, int> CampaignProcess { get; }

    /// <summary>By full map id: a bit for each reward that was claimed.</summary>
    Dictionary<int, int> RewardsClaimed { get; }

    /// <summary>Records a victory; stars once won stay.</summary>
    /// <param name="questMask">A bit for each quest that was met.</param>
    void AddCompleteCampaign(int stageId, int questMask);
}

/// <summary>What the records of campaign and lands have in common: a mask of stars for each stage, and one of claimed rewards for each map.</summary>
public static class StageStars
{
    /// <summary>Stars once won stay.</summary>
    /// <param name="questMask">A bit for each quest that was met.</param>
    /// <returns>Whether it is the first victory there.</returns>
    public static bool Win(this Dictionary<int, int> stages, int stageId, int questMask)
    {
        var isFirst = !stages.TryGetValue(stageId, out var before);
        stages[stageId] = before | questMask;
        return isFirst;
    }

    public static bool IsPassed(this Dictionary<int, int> stages, int stageId) => stages.GetValueOrDefault(stageId) > 0;

    public static int StarsOf(this Dictionary<int, int> stages, int stageId) => CampaignHelper.GetNumberStar(stages.GetValueOrDefault(stageId));

    /// <param name="rewardIndex">Which of the map's rewards.</param>
    public static bool IsClaimed(this Dictionary<int, int> maps, int mapId, int rewardIndex) => (maps.GetValueOrDefault(mapId) >> rewardIndex & 1) != 0;

    /// <inheritdoc cref="IsClaimed"/>
    public static void Claim(this Dictionary<int, int> maps, int mapId, int rewardIndex) => maps[mapId] = maps.GetValueOrDefault(mapId) | 1 << rewardIndex;
}
