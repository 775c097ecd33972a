namespace Eightfold;

/// <summary>Analytics events about progress in the campaign. Of the harder difficulties, only one stage is tracked.</summary>
public static class StageNotes
{
    /// <summary>Id of the tracked stage with a higher difficulty.</summary>
    private const int FirstHardChallenge = 120107;

    /// <summary>Reports the start of a battle.</summary>
    public static void Begin(int fullStageId)
    {
        Trait.StageLast.Tell(fullStageId);
        Note(AnalyticsEvents.StageStart, fullStageId);
    }

    /// <summary>Reports the first victory in a stage.</summary>
    /// <param name="next">Stage that the victory unlocks.</param>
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
