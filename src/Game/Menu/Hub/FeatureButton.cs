namespace Eightfold;

/// <summary>
/// Button that opens the screen of a feature. While the feature is locked, a press tells how to unlock it. Buttons of
/// events are only visible while the event runs.
/// </summary>
public sealed class FeatureButton : SceneComponent
{
    private const float LockedAlpha = 0.5f;

    public PanelType Panel { get; set; }

    /// <summary>Features that must all be unlocked. If empty, the button is never locked.</summary>
    public FeatureType[] Features { get; set; } = [];

    /// <summary>At least one of these events has to run for the button to be visible. If empty, the button is always visible.</summary>
    public GameEventType[] Events { get; set; } = [];

    /// <summary>Configuration of the event that has to run; 0 for any.</summary>
    public int DataId { get; set; }

    public bool IsOpen => IsVisible && Array.TrueForAll(Features, Requirements.IsActivated);

    [FromTemplate] private Button Button { get; set; } = null!;

    [FromTemplate] private Image Icon { get; set; } = null!;

    [FromTemplate] private SceneObject? Lock { get; set; }

    private static PlayerEventTimes Times => DataAccountPlayer.PlayerEventTimes;

    private static FeatureRequirements Requirements => AssetPaths.FeatureRequirements.Get()!;

    private FeatureButtonRules Rules => FeatureButtonRules.For(Panel);

    private bool IsVisible => Rules.IsVisible?.Invoke() != false && (Events.Length == 0 || Array.Exists(Events, IsRunning));

    /// <summary>Updates the visibility and the lock.</summary>
    public void UpdateVisibilityAndLock()
    {
        Object.ActiveSelf = IsVisible;
        if (Lock == null) return;
        Lock.ActiveSelf = !IsOpen;
        Icon.Color = Color.White.Fade(IsOpen ? 1 : LockedAlpha);
    }

    public void OpenFeature()
    {
        if (MainMenuCanvas.Instance is null) return;
        if (Rules.AnalyticsName is { } name) FeatureButtonRules.LogPress(name, Rules.AnalyticsId);
        if (!IsVisible)
        {
            Object.ActiveSelf = false;
            PopupManager.Instance.OpenNotification(Rules.HiddenMessageKey.Localize());
        }
        else if (Rules.RequiredSeason is { } season && Times.GetRun(season) is null) Toasts.Show(UtilityGame.ComingSoonText);
        else if (!IsOpen) Toasts.Show(Requirements.GetLockedMessage(Array.Find(Features, feature => !Requirements.IsActivated(feature))));
        else if (Rules.OnPressed is { } onPressed) onPressed(OpenPanel);
        else OpenPanel();
    }

    protected override void OnCreated() => Button.Clicked.Add(_ => OpenFeature());

    private bool IsRunning(GameEventType type) =>
        Times.GetRun(type) is { } run && run.IsRunning() && (DataId == 0 || run.DataId == DataId);

    private void OpenPanel() => MainMenuCanvas.Open(Panel);
}
