namespace Eightfold;

/// <summary>Actions of the player in the menus.</summary>
public static class MenuSignals
{
    /// <summary>A panel has opened, or has started to close.</summary>
    public static readonly Signal<MenuPanel> PanelToggled = new();

    /// <summary>The player follows a link to a hub screen, for example from a popup or a battle result.</summary>
    public static readonly Signal LinkFollowed = new();

    /// <summary>The hub has loaded, and has opened the screen that was requested.</summary>
    public static readonly Signal HubEntered = new();

    /// <summary>The entrance animation of the home screen is over, and its buttons can be pressed.</summary>
    public static readonly Signal<MenuPanel> HomeScreenReady = new();

    public static readonly Signal DailyRewardClaimed = new();
    public static readonly Signal CampaignOpened = new();
    public static readonly Signal DailyDungeonOpened = new();
    public static readonly Signal ArenaOpened = new();
}
