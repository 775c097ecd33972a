namespace Eightfold;

/// <summary>What the player does in the menus.</summary>
public static class MenuSignals
{
    /// <summary>A screen or popup has come, or goes.</summary>
    public static readonly Signal<MainMenuUGUIBase> PanelTurned = new();

    /// <summary>The player goes where news have offered to lead him.</summary>
    public static readonly Signal Follow = new();

    /// <summary>The hub has opened what it was asked for.</summary>
    public static readonly Signal EnterHub = new();

    /// <summary>All ways from the home screen are there to be pressed.</summary>
    public static readonly Signal<MainMenuUGUIBase> HomeScreenCameIn = new();

    public static readonly Signal ClaimDailyReward = new();
    public static readonly Signal OpenCampaign = new();
    public static readonly Signal OpenDailyDungeon = new();
    public static readonly Signal OpenArenaScreen = new();
}
