namespace Eightfold;

/// <summary>Start values of the next survival run.</summary>
public static class SurvivalGameplaySceneData
{
    public static int StartWave { get; private set; } = 1;

    /// <summary>Initial score.</summary>
    public static int StartScore { get; private set; }

    /// <summary>Starts the run once the server has accepted the entry.</summary>
    public static void Enter(PlaySurvivalResultInfo start)
    {
        (StartWave, StartScore) = (start.StartWave, start.StartScore);
        MapLevelManager.Instance.StartSurvival(start.MapId);
    }
}
