namespace Eightfold;

/// <summary>
/// The hub: where the game begins after logging in, and comes back to after every battle. It opens the home screen, or
/// what the battle asked for.
/// </summary>
public sealed class SceneDemo : BaseSceneBehaviour
{
    /// <summary>Popups wait until the hub has been seen.</summary>
    private const float QuietSeconds = 0.5f;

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

    /// <summary>Panels that cover the whole window need no scenery behind them.</summary>
    public static void ShowBackgroundScene(MainMenuPanelType panelType, bool value)
    {
        if (Instance is { } hub && panelType is MainMenuPanelType.CampaignScreen or MainMenuPanelType.EquipmentScreen
            or MainMenuPanelType.QuestScreen or MainMenuPanelType.ShopScreen or MainMenuPanelType.CharacterSelectScreen
            or MainMenuPanelType.FriendScreen)
            hub.BackGroundScene.ActiveSelf = value;
    }

    /// <summary>Other music than the hub's, until the hub is entered again. What plays already plays on.</summary>
    public void PlaySoundBg(SoundClip? clip) => SoundManager.Instance.PlayAudioBGM(clip);

    /// <summary>Nobody is in two places at once.</summary>
    public void MakeRoomFor(int heroId) => Companion.ActiveSelf = heroId != CompanionId;

    protected override void OnCreated() => _instance = this;

    protected override void OnFirstFrame()
    {
        var popups = PopupManager_uGUI.Instance.Object;
        popups.ActiveSelf = false;
        After(Wait.Seconds(QuietSeconds), () => popups.ActiveSelf = true);
        OpenWhatWasAskedFor();
        SoundManager.Instance.StopSoundSE();
        PlaySoundBg(null);
    }

    private void OpenWhatWasAskedFor()
    {
        var (request, data) = (SceneManager.Instance.EventChangeScene, SceneManager.Instance.DataChangeScene);
        (SceneManager.Instance.EventChangeScene, SceneManager.Instance.DataChangeScene) = (TypeEventScene.None, null);
        if (HubReturn.Of(request) is not { } target)
        {
            MainMenuCanvas.OpenPopupWithTopBar(MainMenuPanelType.MainScreen);
            return;
        }
        // The home screen comes into being when the player goes back to it.
        MainMenuCanvas.ControllerPanel.SetRootPanel(MainMenuPanelType.MainScreen);
        var panel = target.IsOver
            ? MainMenuCanvas.ControllerPanel.OpenPopupAndKeepParent(target.Panel)
            : MainMenuCanvas.OpenPopupWithTopBar(target.Panel);
        (panel as IReturnedTo)?.ReturnTo(request, data);
    }
}
