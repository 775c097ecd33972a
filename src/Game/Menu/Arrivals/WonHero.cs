namespace Eightfold;

/// <summary>Whoever wins over a hero who has greeted him is led home, where that hero stands.</summary>
public sealed class WonHero : SceneComponent
{
    /// <summary>Who has come is greeted first.</summary>
    private const float SecondsToHome = 2;

    private bool _isLedHome;

    /// <summary>Who greeted last, maybe before a battle to try him in; -1 for nobody.</summary>
    public static int Greeted { get; set; } = -1;

    protected override void OnCreated()
    {
        AccountSignals.AddHero.Listen(this, hero =>
        {
            if (hero != Greeted) return;
            (Greeted, _isLedHome) = (-1, true);
            After(Wait.RealSeconds(SecondsToHome), () => PopupManager_uGUI.Instance.QueueShowPopup(MainMenuPanelType.None, GoHome));
        });
        // Who goes to meet him stays with him.
        MenuSignals.Follow.Listen(this, () => _isLedHome = false);
    }

    private void GoHome()
    {
        if (_isLedHome) MainMenuCanvas.Instance?.GoHome();
    }
}
