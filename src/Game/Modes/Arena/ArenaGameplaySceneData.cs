namespace Eightfold;

/// <summary>Whom the next duel is against.</summary>
public static class ArenaGameplaySceneData
{
    public static ArenaOpponentInfo? ArenaOpponentInfo { get; private set; }

    /// <summary>The server has let the player in: the pit waits.</summary>
    public static void Enter(ArenaOpponentInfo opponent)
    {
        ArenaOpponentInfo = opponent;
        MapLevelManager.Instance.StartDuel(opponent);
    }
}
