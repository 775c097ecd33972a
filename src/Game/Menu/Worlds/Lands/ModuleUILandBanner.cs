namespace Eightfold;

/// <summary>Somebody greets the player from a land that is open for a while.</summary>
public sealed class ModuleUILandBanner : AnimatorUGUIPanel
{
    /// <summary>The event that opens it.</summary>
    public GameEventType Event { get; set; }

    /// <summary>What is seen behind it.</summary>
    public string WorldName { get; set; } = "";

    /// <summary>Where it leads.</summary>
    public MainMenuPanelType Panel { get; set; }

    /// <summary>Who greets.</summary>
    public int HeroId { get; set; }

    /// <summary>In which costume; -1 for his own clothes.</summary>
    public int Costume { get; set; } = -1;

    [FromTemplate] private LandView View { get; set; } = null!;
    [FromTemplate] private SkinGraphicUIPlayer Figure { get; set; } = null!;
    [FromTemplate] private UIModuleTimeDisplay TimeLeft { get; set; } = null!;

    public void GoTo()
    {
        Close();
        MainMenuCanvas.Instance?.OpenPopupWithTopBar(Panel);
    }

    public void GoToPacks()
    {
        Close();
        (MainMenuCanvas.Instance?.OpenPopupWithTopBar(Panel) as ModuleHeroBoostLandScreen)?.OpenPacks();
    }

    protected override void OnShow()
    {
        base.OnShow();
        View.Show(WorldName);
        Figure.Show(HeroId, isHaveAppear: true, new PlayerHero(HeroId) { Skin = Costume });
        TimeLeft.Init((int)((DataAccountPlayer.PlayerEventTimes.GetEventTime(Event)?.EndTime ?? 0) - GameManager.GetCurrentTime()));
    }
}
