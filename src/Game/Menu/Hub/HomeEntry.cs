namespace Eightfold;

/// <summary>
/// A way from the home screen to a feature. While that is closed it is locked, and a press says what opens it. The way to an
/// event is there while it runs.
/// </summary>
public sealed class HomeEntry : SceneComponent
{
    private const float LockedAlpha = 0.5f;

    public MainMenuPanelType Panel { get; set; }

    /// <summary>The server opens and closes them, and all have to be open; without any, it is always open.</summary>
    public FeatureType[] Features { get; set; } = [];

    /// <summary>One of these has to run; without any, it is always there.</summary>
    public GameEventType[] Events { get; set; } = [];

    /// <summary>Only this configuration of the event; 0 for all.</summary>
    public int DataId { get; set; }

    public bool IsOpen => IsThere && Array.TrueForAll(Features, Requirements.CanPlay);

    [FromTemplate] private Button Button { get; set; } = null!;

    [FromTemplate] private Image Icon { get; set; } = null!;

    [FromTemplate] private SceneObject? Lock { get; set; }

    private static PlayerEventTimes Times => DataAccountPlayer.PlayerEventTimes;

    private static FeatureRequiredConfigAsset Requirements => Loaders.FeatureRequiredConfigAsset.Get()!;

    private HomeWay Way => HomeWay.To(Panel);

    private bool IsThere => Way.IsThere?.Invoke() != false && (Events.Length == 0 || Array.Exists(Events, IsRunning));

    /// <summary>Shows whether the feature is open.</summary>
    public void ShowLock()
    {
        Object.ActiveSelf = IsThere;
        if (Lock == null) return;
        Lock.ActiveSelf = !IsOpen;
        Icon.Color = Color.White.Fade(IsOpen ? 1 : LockedAlpha);
    }

    public void Enter()
    {
        if (MainMenuCanvas.Instance is null) return;
        if (Way.Name is { } name) HomeWay.Note(name, Way.Id);
        if (!IsThere)
        {
            Object.ActiveSelf = false;
            PopupManager_uGUI.Instance.OpenNotification(Way.Absent.Localize());
        }
        else if (Way.Season is { } season && Times.GetEventTime(season) is null) AndroidUtils.ShowToast(UtilityGame.NotificationComingSoon);
        else if (!IsOpen) AndroidUtils.ShowToast(Requirements.GetNoticeCantPlay(Array.Find(Features, feature => !Requirements.CanPlay(feature))));
        else if (Way.Enter is { } enter) enter(Open);
        else Open();
    }

    protected override void OnCreated() => Button.Clicked.Add(_ => Enter());

    private bool IsRunning(GameEventType type) =>
        Times.GetEventTime(type) is { } run && run.IsInTime() && (DataId == 0 || run.DataId == DataId);

    private void Open() => MainMenuCanvas.Open(Panel);
}
