namespace Eightfold;

/// <summary>Where the next run begins.</summary>
public static class SurvivalGameplaySceneData
{
    public static int StartWave { get; private set; } = 1;

    /// <summary>The score that it begins with.</summary>
    public static int StartCore { get; private set; }

    /// <summary>The server has let the player in.</summary>
    public static void Enter(PlaySurvivalResultInfo start)
    {
        (StartWave, StartCore) = (start.StartWave, start.StartScore);
        MapLevelManager.Instance.StartSurvival(start.MapId);
    }
}
