namespace Eightfold;

/// <summary>
/// Analytics about progress in the campaign. Battles are tracked on the normal difficulty and in one harder stage. User
/// properties and unlocked stages are reported for all difficulties.
/// </summary>
public static class StageAnalytics
{
    /// <summary>Id of the only stage above the normal difficulty whose battles are tracked.</summary>
    private const int TrackedHardStageId = 120107;

    /// <summary>Reports the start of a battle.</summary>
    public static void TrackStart(int fullStageId)
    {
        UserProperty.LastStage.Set(fullStageId);
        Track(AnalyticsEvents.StageStart, fullStageId);
    }

    /// <summary>Reports the first victory in a stage.</summary>
    /// <param name="unlockedStage">Stage that the victory unlocks.</param>
    public static void TrackFirstVictory(int fullStageId, int unlockedStage)
    {
        UserProperty.MaxStage.Set(fullStageId);
        Track(AnalyticsEvents.StageComplete, fullStageId);
        if (IsNormal(fullStageId)) AnalyticsEvents.NormalStageComplete.LogNumberedEvent(fullStageId);
        AnalyticsEvents.StageUnlock.LogEvent(unlockedStage);
    }

    public static void Track(AnalyticsEvent analyticsEvent, int fullStageId)
    {
        if (IsNormal(fullStageId) || fullStageId == TrackedHardStageId) analyticsEvent.LogNumberedEvent(fullStageId);
    }

    private static bool IsNormal(int fullStageId) => CampaignHelper.ExpandFullStageId(fullStageId).Difficulty == DifficultyLevel.Normal;
}
