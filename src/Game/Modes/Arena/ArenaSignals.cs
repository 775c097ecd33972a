namespace Eightfold;

public static class ArenaSignals
{
    /// <summary>Raised when a duel ends. The value tells whether the player has won.</summary>
    public static readonly Signal<bool> DuelEnded = new();

    /// <summary>Raised when the player's latest battles are loaded.</summary>
    public static readonly Signal<ArenaBattleLogInbound> BattleLogLoaded = new();
}
