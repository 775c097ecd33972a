namespace Eightfold;

/// <summary>
/// Button that opens the screen of a feature. While the feature is locked, a press tells how to unlock it. Buttons of
/// events are only visible while the event runs.
/// </summary>
public sealed class HomeEntry : SceneComponent
{
    private const float LockedAlpha = 0.5f;

    public MainMenuPanelType Panel { get; set; }

    /// <summary>Features that have to be unlocked, all of them. If empty, the button is never locked.</summary>
    public FeatureType[] Features { get; set; } = [];

    /// <summary>Events of which one has to run for the button to be visible. If empty, it is always visible.</summary>
    public GameEventType[] Events { get; set; } = [];

    /// <summary>Configuration of the event that has to run; 0 for any.</summary>
    public int DataId { get; set; }

    public bool IsOpen => IsThere && Array.TrueForAll(Features, Requirements.CanPlay);

    [FromTemplate] private Button Button { get; set; } = null!;

    [FromTemplate] private Image Icon { get; set; } = null!;

    [FromTemplate] private SceneObject? Lock { get; set; }

    private static PlayerEventTimes Times => DataAccountPlayer.PlayerEventTimes;

    private static FeatureRequiredConfigAsset Requirements => Loaders.FeatureRequiredConfigAsset.Get()!;

    private HomeWay Way => HomeWay.To(Panel);

    private bool IsThere => Way.IsThere?.Invoke() != false && (Events.Length == 0 || Array.Exists(Events, IsRunning));

    /// <summary>Updates the visibility and the lock.</summary>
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
