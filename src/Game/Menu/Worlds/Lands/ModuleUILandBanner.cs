namespace Eightfold;

/// <summary>Somebody greets the player from a land: that of a hero, or one that is open for a while.</summary>
public sealed class ModuleUILandBanner : ModuleUIGreeting
{
    /// <summary>The event that opens it; where nothing ends it, no time is shown.</summary>
    public GameEventType Event { get; set; }

    /// <summary>Where it leads.</summary>
    public MainMenuPanelType Panel { get; set; }

    [FromTemplate] private UIModuleTimeDisplay? TimeLeft { get; set; }

    public void GoTo()
    {
        Close();
        MainMenuCanvas.Open(Panel);
    }

    public void GoToPacks()
    {
        Close();
        MainMenuCanvas.Open<ModuleHeroBoostLandScreen>(Panel)?.OpenPacks();
    }

    protected override void OnShow()
    {
        base.OnShow();
        TimeLeft.OrNull()?.Init((int)((DataAccountPlayer.PlayerEventTimes.GetEventTime(Event)?.EndTime ?? 0) - GameManager.GetCurrentTime()));
    }
}
