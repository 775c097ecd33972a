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

    /// <summary>For developers: against anybody, and no server hears of it.</summary>
    public static void Try(List<PlayerHero> heroes)
    {
        ArenaOpponentInfo = null;
        MapLevelManager.Instance.StartDuel(new CompactPlayerInfo { Heroes = heroes });
    }
}
