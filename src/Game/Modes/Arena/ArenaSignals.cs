namespace Eightfold;

public static class ArenaSignals
{
    /// <summary>A duel is over: whether the player has won.</summary>
    public static readonly Signal<bool> ArenaResult = new();
}
