namespace Eightfold;

/// <summary>
/// A way from the home screen to a feature. While that is closed it is locked, and a press says what opens it. The way to an
/// event is there while it runs.
/// </summary>
public sealed class HomeEntry : SceneComponent
{
    private const float LockedAlpha = 0.5f;
    public MainMenuPanelType Panel { get; set; }

    /// <summary>What the server opens and closes; without any, it is always open.</summary>
    public FeatureType Feature { get; set; }

    /// <summary>Opens over the home screen, not in its place.</summary>
    public bool IsOver { get; set; }

    /// <summary>One of these has to run; without any, it is always there.</summary>
    public GameEventType[] Events { get; set; } = [];

    /// <summary>Only this configuration of the event; 0 for all.</summary>
    public int DataId { get; set; }

    /// <summary>The stage after which it is there.</summary>
    public int Stage { get; set; }

    [FromTemplate] private Button Button { get; set; } = null!;

    [FromTemplate] private Image Icon { get; set; } = null!;

    [FromTemplate] private SceneObject? Lock { get; set; }

    private static FeatureRequiredConfigAsset Requirements => Loaders.FeatureRequiredConfigAsset.Get()!;

    private bool IsOpen => Feature == default || Requirements.CanPlay(Feature);

    private bool IsThere =>
        (Stage == 0 || DataAccountPlayer.PlayerCampaign?.IsPassStage(Stage) == true)
        && (Events.Length == 0 || Array.Exists(Events, type =>
            DataAccountPlayer.PlayerEventTimes.GetEventTime(type) is { } run && run.IsInTime() && (DataId == 0 || run.DataId == DataId)));

    /// <summary>Shows whether the feature is open.</summary>
    public void ShowLock()
    {
        Object.ActiveSelf = IsThere;
        if (Lock == null) return;
        Lock!.ActiveSelf = !IsOpen;
        Icon.Color = Color.White.Fade(IsOpen ? 1 : LockedAlpha);
    }

    public void Enter()
    {
        if (MainMenuCanvas.Instance is not { } canvas) return;
        if (!IsThere)
        {
            Object.ActiveSelf = false;
            PopupManager_uGUI.Instance.OpenNotification("not_have_any_event_active".Localize());
        }
        else if (!IsOpen) AndroidUtils.ShowToast(Requirements.GetNoticeCantPlay(Feature));
        else if (IsOver) canvas.ControllerPanel.OpenPopupAndKeepParent(Panel);
        else canvas.OpenPopupWithTopBar(Panel);
    }

    protected override void OnCreated() => Button.Clicked.Add(_ => Enter());
}
