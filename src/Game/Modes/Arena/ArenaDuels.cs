namespace Eightfold;

/// <summary>Starts arena duels and stores the opponent.</summary>
public static class ArenaDuels
{
    /// <summary>Opponent of the current or next duel; null for a test duel.</summary>
    public static ArenaOpponentInfo? Opponent { get; private set; }

    /// <summary>Starts a duel. Call this after the server has accepted it.</summary>
    public static void StartDuel(ArenaOpponentInfo opponent)
    {
        Opponent = opponent;
        MapLevelManager.Instance.StartDuel(opponent);
    }

    /// <summary>Starts a test duel against any heroes. It isn't reported to the server.</summary>
    public static void StartTestDuel(List<PlayerHero> heroes)
    {
        Opponent = null;
        MapLevelManager.Instance.StartDuel(new CompactPlayerInfo { Heroes = heroes });
    }
}
