namespace Eightfold;

/// <summary>Progress in a set of maps, whose stages have stars to collect and star rewards to claim.</summary>
public interface IStageProgress
{
    /// <summary>Full id of the stage that was most recently cleared for the first time.</summary>
    int NewestClearedStage { get; }

    /// <summary>Quest mask by full stage id, with a bit for each completed quest.</summary>
    Dictionary<int, int> QuestMasks { get; }

    /// <summary>Claimed star rewards by full map id, with a bit for each.</summary>
    Dictionary<int, int> ClaimedRewardMasks { get; }

    /// <summary>Records a victory. Stars from earlier victories are kept.</summary>
    /// <param name="questMask">A bit for each completed quest.</param>
    void RecordVictory(int stageId, int questMask);
}

/// <summary>
/// Extensions for stage progress in the campaign and in lands: a quest mask for each stage, and a mask of claimed
/// rewards for each map.
/// </summary>
public static class StageProgressExtensions
{
    /// <summary>Records a victory. Stars from earlier victories are kept.</summary>
    /// <param name="questMask">A bit for each completed quest.</param>
    /// <returns>Whether it is the first victory in this stage.</returns>
    public static bool RecordVictory(this Dictionary<int, int> questMasks, int stageId, int questMask)
    {
        var isFirst = !questMasks.TryGetValue(stageId, out var earlierMask);
        questMasks[stageId] = earlierMask | questMask;
        return isFirst;
    }

    public static bool IsCleared(this Dictionary<int, int> questMasks, int stageId) => questMasks.GetValueOrDefault(stageId) > 0;

    public static int GetStarCount(this Dictionary<int, int> questMasks, int stageId) => CampaignHelper.GetStarCount(questMasks.GetValueOrDefault(stageId));

    /// <param name="rewardIndex">Index of the reward on its map.</param>
    public static bool IsClaimed(this Dictionary<int, int> claimedMasks, int mapId, int rewardIndex) =>
        (claimedMasks.GetValueOrDefault(mapId) >> rewardIndex & 1) != 0;

    /// <inheritdoc cref="IsClaimed"/>
    public static void Claim(this Dictionary<int, int> claimedMasks, int mapId, int rewardIndex) =>
        claimedMasks[mapId] = claimedMasks.GetValueOrDefault(mapId) | 1 << rewardIndex;
}
