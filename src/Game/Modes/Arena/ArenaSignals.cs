namespace Eightfold;

public static class ArenaSignals
{
    /// <summary>A duel is over: whether the player has won.</summary>
    public static readonly Signal<bool> ArenaResult = new();

    /// <summary>Whom the player has fought lately.</summary>
    public static readonly Signal<ArenaBattleLogInbound> ArenaBattleLog = new();
}
