namespace Eightfold;

/// <summary>Notes how players come through the campaign. Most of the harder stages are only fought by who knows the game.</summary>
public static class StageNotes
{
    /// <summary>The one harder stage that is worth knowing about.</summary>
    private const int FirstHardChallenge = 120107;

    /// <summary>A battle of it begins.</summary>
    public static void Begin(int fullStageId)
    {
        Trait.StageLast.Tell(fullStageId);
        Note(AnalyticsEvents.StageStart, fullStageId);
    }

    /// <summary>It was won for the first time.</summary>
    /// <param name="next">The one that is open now.</param>
    public static void Unlock(int fullStageId, int next)
    {
        Trait.StageMax.Tell(fullStageId);
        Note(AnalyticsEvents.StageComplete, fullStageId);
        if (IsNormal(fullStageId)) AnalyticsEvents.NormalStageComplete.NoteOf(fullStageId);
        AnalyticsEvents.StageUnlock.Note(next);
    }

    public static void Note(AnalyticsEvent happening, int fullStageId)
    {
        if (IsNormal(fullStageId) || fullStageId == FirstHardChallenge) happening.NoteOf(fullStageId);
    }

    private static bool IsNormal(int fullStageId) => CampaignHelper.ExpandFullStageId(fullStageId).Difficulty == DifficultLevel.Normal;
}
