namespace Eightfold;

/// <summary>Starts arena duels and stores the opponent.</summary>
public static class ArenaGameplaySceneData
{
    /// <summary>Opponent of the current or next duel; null for a test duel.</summary>
    public static ArenaOpponentInfo? ArenaOpponentInfo { get; private set; }

    /// <summary>Starts a duel. Call this after the server has accepted it.</summary>
    public static void Enter(ArenaOpponentInfo opponent)
    {
        ArenaOpponentInfo = opponent;
        MapLevelManager.Instance.StartDuel(opponent);
    }

    /// <summary>Starts a test duel against any heroes. It isn't reported to the server.</summary>
    public static void StartTestDuel(List<PlayerHero> heroes)
    {
        ArenaOpponentInfo = null;
        MapLevelManager.Instance.StartDuel(new CompactPlayerInfo { Heroes = heroes });
    }
}
