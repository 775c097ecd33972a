namespace Eightfold;

/// <summary>Opens the home screen after the player has obtained the hero who was announced last: the hero now stands there.</summary>
public sealed class WonHero : SceneComponent
{
    /// <summary>Leaves time for the popups about the new hero.</summary>
    private const float SecondsToHome = 2;

    private bool _isLedHome;

    /// <summary>Id of the hero who was announced last; -1 for none. Static, because the player may try him in a battle first.</summary>
    public static int Greeted { get; set; } = -1;

    protected override void OnCreated()
    {
        AccountSignals.AddHero.Listen(this, hero =>
        {
            if (hero != Greeted) return;
            (Greeted, _isLedHome) = (-1, true);
            After(Wait.RealSeconds(SecondsToHome), () => PopupManager_uGUI.Instance.QueueShowPopup(MainMenuPanelType.None, GoHome));
        });
        // The player has opened another screen from a popup, and stays there.
        MenuSignals.Follow.Listen(this, () => _isLedHome = false);
    }

    private void GoHome()
    {
        if (_isLedHome) MainMenuCanvas.Instance?.GoHome();
    }
}
