namespace Eightfold;

/// <summary>A player's progress in a land, and what is unlocked there.</summary>
/// <param name="latestStageId">Stage that was most recently completed for the first time; below 1 if there is none.</param>
/// <param name="completedStages">Completed stages by full id.</param>
public sealed class LandProgress(CampaignConfig config, int latestStageId, IReadOnlyDictionary<int, int> completedStages)
{
    public LandProgress(CampaignConfig config, IStageProgress record) : this(config, record.NewestClearedStage, record.QuestMasks) { }

    /// <summary>Whether the server has opened the second world.</summary>
    public bool IsSecondWorldOpen { get; init; }

    /// <summary>Full id of the next stage to play.</summary>
    public int NextStageId
    {
        get
        {
            if (latestStageId < 1) return CampaignConfig.FirstStageId;
            return IsCompletedStage(latestStageId) ? GetStageAfter(latestStageId) : latestStageId;
        }
    }

    /// <summary>Whether all available stages are completed.</summary>
    public bool IsAllCompleted => IsCompletedStage(NextStageId);

    /// <summary>Returns the stage after this one. For the last available stage, returns the same one.</summary>
    public int GetStageAfter(int fullStageId)
    {
        var next = config.GetNextStageId(fullStageId);
        return IsSecondWorldOpen || CampaignHelper.ExpandFullStageId(next).World == 1 ? next : fullStageId;
    }

    public bool IsCompletedStage(int fullStageId) => completedStages.ContainsKey(fullStageId);

    /// <summary>Whether a world is unlocked: by the last stage of the previous world, in the highest difficulty.</summary>
    public bool IsWorldUnlocked(int world) => world <= 1 || IsCompletedStage(config.GetStageUnlockingWorld(world));

    /// <summary>Whether a difficulty is unlocked: by the last stage of the world in the difficulty below.</summary>
    public bool IsDifficultyUnlocked(int mapId, DifficultyLevel difficulty) =>
        difficulty <= DifficultyLevel.Normal
        || config.GetMaps(config.GetWorldOfMap(mapId), difficulty - 1) is [.., var last] && IsLastStageCompleted(last, difficulty - 1);

    /// <summary>
    /// Whether a stage is unlocked. Each stage unlocks the next one, also across maps. In higher difficulties, the
    /// first stage is unlocked once the first stage or the first map is completed in the difficulty below.
    /// </summary>
    public bool IsUnlocked(int mapId, int stageId, DifficultyLevel difficulty)
    {
        var isFirst = mapId == 1 && stageId == 1;
        if (isFirst && difficulty == DifficultyLevel.Normal) return true;
        if (isFirst) difficulty--;
        var fullStageId = CampaignHelper.GetFullStageId(mapId, stageId, difficulty, config.GetWorldOfMap(mapId));
        if (IsCompletedStage(fullStageId)) return true;
        if (!IsWorldUnlocked(config.GetWorldOfMap(mapId))) return false;
        return stageId > 1 ? IsCompletedStage(fullStageId - 1) : IsLastStageCompleted(isFirst ? mapId : mapId - 1, difficulty);
    }

    private bool IsLastStageCompleted(int mapId, DifficultyLevel difficulty) =>
        config.GetStages(mapId, difficulty) is [.., var lastStage] && IsCompletedStage(lastStage);
}
