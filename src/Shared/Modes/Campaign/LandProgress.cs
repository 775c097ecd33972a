namespace Eightfold;

/// <summary>How far a player has come in a land, the campaign or one beside it, and what is open to him there.</summary>
/// <param name="stage">The stage that was passed first last of all; below 1 before the first.</param>
/// <param name="process">The passed stages by their full numbers.</param>
public sealed class LandProgress(CampaignConfig config, int stage, IReadOnlyDictionary<int, int> process)
{
    public LandProgress(CampaignConfig config, IStarRecord record) : this(config, record.Stage, record.CampaignProcess) { }

    /// <summary>The second world waits until the server lets players in.</summary>
    public bool IsNextWorldOpen { get; init; }

    /// <summary>The one to play next.</summary>
    public int NextStage
    {
        get
        {
            if (stage < 1) return CampaignConfig.FirstStage;
            return IsCompletedStage(stage) ? GetStageAfter(stage) : stage;
        }
    }

    /// <summary>All that is open is won.</summary>
    public bool IsOver => IsCompletedStage(NextStage);

    /// <summary>The same one again at the end of what is open.</summary>
    public int GetStageAfter(int fullStageId)
    {
        var next = config.GetNextStage(fullStageId);
        return IsNextWorldOpen || CampaignHelper.ExpandFullStageId(next).World == 1 ? next : fullStageId;
    }

    public bool IsCompletedStage(int fullStageId) => process.ContainsKey(fullStageId);

    /// <summary>At the end of the one before, in its hardest form.</summary>
    public bool IsWorldUnlocked(int world) => world <= 1 || IsCompletedStage(config.GetStagePassToUnlock(world));

    /// <summary>A harder form of a world opens at the end of the easier one.</summary>
    public bool IsDifficultyUnlocked(int mapId, DifficultLevel difficulty) =>
        difficulty <= DifficultLevel.Normal
        || config.GetMaps(config.GetWorldOfMap(mapId), difficulty - 1) is [.., var last] && IsEndCompleted(last, difficulty - 1);

    /// <summary>
    /// Each stage opens the next, the last of a map the first of the map behind it. The first map opens in a harder form once it
    /// is done, or begun, in the easier one.
    /// </summary>
    public bool IsUnlocked(int mapId, int stageId, DifficultLevel difficulty)
    {
        var isFirst = mapId == 1 && stageId == 1;
        if (isFirst && difficulty == DifficultLevel.Normal) return true;
        if (isFirst) difficulty--;
        var fullStageId = CampaignHelper.CollapseStageId(mapId, stageId, difficulty, config.GetWorldOfMap(mapId));
        if (IsCompletedStage(fullStageId)) return true;
        if (!IsWorldUnlocked(config.GetWorldOfMap(mapId))) return false;
        return stageId > 1 ? IsCompletedStage(fullStageId - 1) : IsEndCompleted(isFirst ? mapId : mapId - 1, difficulty);
    }

    private bool IsEndCompleted(int mapId, DifficultLevel difficulty) =>
        config.GetStages(mapId, difficulty) is [.., var end] && IsCompletedStage(end);
}
