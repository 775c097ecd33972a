namespace Eightfold;

/// <summary>Popup in which a hero announces a land: the hero's own, or one that an event opens.</summary>
public sealed class ModuleUILandBanner : HeroGreetingPopup
{
    /// <summary>Event that opens the land and determines the time left.</summary>
    public GameEventType Event { get; set; }

    /// <summary>Panel of the land, which the popup opens.</summary>
    public PanelType Panel { get; set; }

    [FromTemplate] private CountdownText? TimeLeft { get; set; }

    /// <summary>Opens the land.</summary>
    public void GoTo()
    {
        Close();
        MainMenuCanvas.Open(Panel);
    }

    /// <summary>Opens the land, and the packs that are sold there.</summary>
    public void GoToPacks()
    {
        Close();
        MainMenuCanvas.Open<ModuleHeroBoostLandScreen>(Panel)?.OpenPacks();
    }

    protected override void OnShow()
    {
        base.OnShow();
        if (TimeLeft.OrNull() is not { } timeLeft || DataAccountPlayer.PlayerEventTimes.GetRun(Event) is not { } run) return;
        timeLeft.OnEnded = CloseThis;
        timeLeft.Init((int)(run.EndTime - GameManager.GetCurrentTime()));
    }
}
