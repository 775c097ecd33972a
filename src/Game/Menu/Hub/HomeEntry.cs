namespace Eightfold;

/// <summary>A way from the home screen to a feature. While that is closed it is locked, and a press says what opens it.</summary>
public sealed class HomeEntry : SceneComponent
{
    private const float LockedAlpha = 0.5f;
    private const float ToastSeconds = 2;

    public MainMenuPanelType Panel { get; set; }

    /// <summary>What the server opens and closes; without any, it is always open.</summary>
    public FeatureType Feature { get; set; }

    /// <summary>Opens over the home screen, not in its place.</summary>
    public bool IsOver { get; set; }

    [FromTemplate] private Button Button { get; set; } = null!;

    [FromTemplate] private Image Icon { get; set; } = null!;

    [FromTemplate] private SceneObject? Lock { get; set; }

    private static FeatureRequiredConfigAsset Requirements => Loaders.FeatureRequiredConfigAsset.Get()!;

    private bool IsOpen => Feature == default || Requirements.CanPlay(Feature);

    /// <summary>Shows whether the feature is open.</summary>
    public void ShowLock()
    {
        if (Lock == null) return;
        Lock!.ActiveSelf = !IsOpen;
        Icon.Color = Color.White.Fade(IsOpen ? 1 : LockedAlpha);
    }

    public void Enter()
    {
        if (MainMenuCanvas.Instance is not { } canvas) return;
        if (!IsOpen) PopupManager_uGUI.Instance.OpenToast(Requirements.GetNoticeCantPlay(Feature), ToastSeconds);
        else if (IsOver) canvas.ControllerPanel.OpenPopupAndKeepParent(Panel);
        else canvas.OpenPopupWithTopBar(Panel);
    }

    protected override void OnCreated() => Button.Clicked.Add(_ => Enter());
}
