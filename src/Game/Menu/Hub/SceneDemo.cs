namespace Eightfold;

/// <summary>
/// The hub: where the game begins after logging in, and comes back to after every battle. It opens the home screen, or
/// what the battle asked for.
/// </summary>
public sealed class SceneDemo : BaseSceneBehaviour
{
    /// <summary>Popups wait until the hub has been seen.</summary>
    private const float QuietSeconds = 0.5f;

    /// <summary>By then nothing else is on its way.</summary>
    private const float SecondsToReminders = 5;

    private const int CompanionId = 1;

    private static SceneDemo? _instance;

    /// <summary>Null outside the hub.</summary>
    [AliveOrNull]
    public static SceneDemo? Instance => _instance.OrNull();

    public MainMenuCanvas MainMenuCanvas { get; set; } = null!;

    /// <summary>The scenery behind the panels.</summary>
    public SceneObject BackGroundScene { get; set; } = null!;

    /// <summary>Sits at the fire, unless he is the one who is shown.</summary>
    [FromTemplate] private SceneObject Companion { get; set; } = null!;

    /// <summary>Other music than the hub's, until the hub is entered again. What plays already plays on.</summary>
    public void PlaySoundBg(SoundClip? clip) => SoundManager.Instance.PlayAudioBGM(clip);

    /// <summary>Nobody is in two places at once.</summary>
    public void MakeRoomFor(int heroId) => Companion.ActiveSelf = heroId != CompanionId;

    protected override void OnCreated()
    {
        _instance = this;
        // Two screens opened at a time would lie on each other.
        World.Pointers.IsMultiTouch = false;
        // Panels that cover the whole window need no scenery behind them.
        MenuSignals.PanelTurned.Listen(this, panel =>
        {
            if (panel.WindowType is MainMenuPanelType.CampaignScreen or MainMenuPanelType.QuestScreen or MainMenuPanelType.ShopScreen
                or MainMenuPanelType.CharacterSelectScreen or MainMenuPanelType.FriendScreen)
                BackGroundScene.ActiveSelf = !panel.IsOpened;
        });
    }

    protected override void OnFirstFrame()
    {
        // The scene can also be tried by itself.
        if (DataAccountPlayer.PlayerBasicInfo is null)
        {
            World.Scenes.Load("signIn");
            return;
        }
        AdsManager.Instance.InitAsync();
        IAPManager.Instance.Init();
        After(Wait.Seconds(SecondsToReminders), NotificationsManager.Instance.Init);
        LetPopups(false);
        After(Wait.Seconds(QuietSeconds), () => LetPopups(true));
        // What is opened may have music of its own.
        PlaySoundBg(null);
        OpenWhatWasAskedFor();
        SoundManager.Instance.StopSoundSE();
        MenuSignals.EnterHub.Post();
    }

    /// <summary>Who leaves within that time takes no silence along.</summary>
    protected override void OnDeactivated() => LetPopups(true);

    private static void LetPopups(bool show)
    {
        if (PopupManager_uGUI.Instance != null) PopupManager_uGUI.Instance.Object.ActiveSelf = show;
    }

    private void OpenWhatWasAskedFor()
    {
        var (request, data) = (SceneManager.Instance.EventChangeScene, SceneManager.Instance.DataChangeScene);
        (SceneManager.Instance.EventChangeScene, SceneManager.Instance.DataChangeScene) = (TypeEventScene.None, null);
        var target = HubReturn.Of(request);
        // What takes the place of the home screen leads back to it all the same.
        if (MainMenuCanvas.ControllerPanel.GetPanelPopup(target) is { WindowKind: PanelKind.Screen })
            MainMenuCanvas.ControllerPanel.SetRootPanel(MainMenuPanelType.MainScreen);
        else MainMenuCanvas.Open(MainMenuPanelType.MainScreen);
        if (target != MainMenuPanelType.None) HubReturn.Open(request, data);
    }
}
