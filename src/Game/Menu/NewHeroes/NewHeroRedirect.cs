namespace Eightfold;

/// <summary>Opens the home screen after the player has obtained the hero who was announced last: the hero now stands there.</summary>
public sealed class NewHeroRedirect : SceneComponent
{
    /// <summary>Delay before the home screen opens. It leaves time for the popups about the new hero.</summary>
    private const float DelaySeconds = 2;

    private bool _isGoingHome;

    /// <summary>Id of the hero who was announced last; -1 for none. Static, to be kept while the player tries the hero in a battle.</summary>
    public static int AnnouncedHeroId { get; set; } = -1;

    protected override void OnCreated()
    {
        AccountSignals.HeroAdded.Listen(this, heroId =>
        {
            if (heroId != AnnouncedHeroId) return;
            (AnnouncedHeroId, _isGoingHome) = (-1, true);
            After(Wait.RealSeconds(DelaySeconds), () => PopupManager.Instance.QueuePopup(PanelType.None, GoHome));
        });
        // If the player opens another screen from a popup, the home screen isn't opened.
        MenuSignals.LinkFollowed.Listen(this, () => _isGoingHome = false);
    }

    private void GoHome()
    {
        if (_isGoingHome) MainMenuCanvas.Instance?.GoHome();
    }
}
