namespace Eightfold;

/// <summary>Starts survival runs and stores their initial wave and score.</summary>
public static class SurvivalRuns
{
    public static int StartWave { get; private set; } = 1;

    public static int StartScore { get; private set; }

    /// <summary>Starts a run. Call this after the server has accepted the entry.</summary>
    public static void StartRun(SurvivalStartInfo start)
    {
        (StartWave, StartScore) = (start.StartWave, start.StartScore);
        MapLevelManager.Instance.StartSurvival(start.MapId);
    }
}
