namespace Eightfold;

/// <summary>What the player does in the menus.</summary>
public static class MenuSignals
{
    public static readonly Signal ClaimDailyReward = new();
    public static readonly Signal OpenDailyDungeon = new();
    public static readonly Signal OpenArenaScreen = new();
}
