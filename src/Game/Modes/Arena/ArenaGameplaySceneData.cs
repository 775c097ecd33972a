namespace Eightfold;

/// <summary>Opponent of the next duel.</summary>
public static class ArenaGameplaySceneData
{
    public static ArenaOpponentInfo? ArenaOpponentInfo { get; private set; }

    /// <summary>Starts the duel once the server has accepted it.</summary>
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
