namespace Eightfold;

/// <summary>
/// Hub scene, entered after the login and after each battle. It opens the home screen, or the screen that the battle
/// has requested.
/// </summary>
public sealed class HubScene : BaseSceneBehaviour
{
    /// <summary>Time after entering the hub in which no popup is visible.</summary>
    private const float PopupDelaySeconds = 0.5f;

    /// <summary>Delay before the reminders are set up, so that they don't slow down the start.</summary>
    private const float ReminderDelaySeconds = 5;

    /// <summary>Time after which a screen covers the scenery completely. Until then, it fades in over the scenery.</summary>
    private const float ScreenFadeSeconds = 0.4f;

    private const int CompanionHeroId = 1;

    private static HubScene? _instance;

    /// <summary>Null outside the hub.</summary>
    [AliveOrNull]
    public static HubScene? Instance => _instance.OrNull();

    public MainMenuCanvas MainMenuCanvas { get; set; } = null!;

    /// <summary>Scenery behind the panels.</summary>
    public SceneObject Scenery { get; set; } = null!;

    /// <summary>Hero who sits at the camp fire, unless he is the player's main hero.</summary>
    [FromTemplate] private SceneObject Companion { get; set; } = null!;

    /// <summary>
    /// Plays other background music until the hub is entered again. Null plays the hub's own. Music that is playing
    /// already isn't restarted.
    /// </summary>
    public void PlayMusic(SoundClip? clip) => SoundManager.Instance.PlayMusic(clip);

    /// <summary>Hides the hero at the camp fire if he is the one with this id.</summary>
    public void UpdateCompanion(int heroId) => Companion.ActiveSelf = heroId != CompanionHeroId;

    protected override void OnCreated()
    {
        _instance = this;
        // Prevents the player from opening two screens at once.
        World.Pointers.IsMultiTouch = false;
        // Panels that cover the whole window need no scenery behind them.
        MenuSignals.PanelToggled.Listen(this, panel =>
        {
            if (panel.WindowType is not (PanelType.CampaignScreen or PanelType.QuestScreen or PanelType.ShopScreen
                or PanelType.CharacterSelectScreen or PanelType.FriendScreen))
                return;
            if (panel.IsOpened && !panel.IsReturning && MainMenuCanvas.Panels.PreviousPanel == PanelType.MainScreen)
                After(Wait.RealSeconds(ScreenFadeSeconds), () => Scenery.ActiveSelf &= !panel.IsOpened);
            else Scenery.ActiveSelf = !panel.IsOpened;
        });
    }

    protected override void OnFirstFrame()
    {
        // Without an account, the scene was started directly, for a test. The player has to sign in first.
        if (DataAccountPlayer.PlayerBasicInfo is null)
        {
            World.Scenes.Load("signIn");
            return;
        }
        AdsManager.Instance.StartLoading();
        IAPManager.Instance.Init();
        After(Wait.Seconds(ReminderDelaySeconds), NotificationsManager.Instance.OnHubEntered);
        SetPopupsVisible(false);
        After(Wait.Seconds(PopupDelaySeconds), () => SetPopupsVisible(true));
        // Must come before the screen opens, which may have its own music.
        PlayMusic(null);
        OpenRequestedScreen();
        SoundManager.Instance.StopSounds();
        MenuSignals.HubEntered.Post();
    }

    /// <summary>Makes popups visible again if the player leaves the hub before the delay is over.</summary>
    protected override void OnDeactivated() => SetPopupsVisible(true);

    private static void SetPopupsVisible(bool isVisible)
    {
        if (PopupManager.Instance != null) PopupManager.Instance.Object.ActiveSelf = isVisible;
    }

    private void OpenRequestedScreen()
    {
        var (request, data) = (SceneManager.Instance.PendingHubScreen, SceneManager.Instance.PendingHubParameter);
        (SceneManager.Instance.PendingHubScreen, SceneManager.Instance.PendingHubParameter) = (HubRequest.None, null);
        var target = HubNavigation.ScreenOf(request);
        // A full screen that opens instead of the home screen still leads back to it.
        if (MainMenuCanvas.Panels.GetOrCreatePanel(target) is { WindowKind: PanelKind.Screen })
            MainMenuCanvas.Panels.SetRootPanel(PanelType.MainScreen);
        else MainMenuCanvas.Open(PanelType.MainScreen);
        if (target != PanelType.None) HubNavigation.Open(request, data);
    }
}
