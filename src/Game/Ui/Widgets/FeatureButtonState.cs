namespace Eightfold;

/// <summary>Shows, hides or locks the button of a feature, depending on the feature's state on the server.</summary>
public sealed class FeatureButtonState : SceneComponent
{
    private EnvironmentType _environmentType;
    private IDisposable? _lockedButtonHandler;

    public FeatureType FeatureType { get; set; }

    /// <summary>State to assume while the server hasn't sent one for the feature.</summary>
    public ServerFeatureState DefaultState { get; set; }

    /// <summary>Whether to update when the feature states arrive from the server.</summary>
    public bool UpdatesFromServer { get; set; }

    /// <summary>Object that is hidden while the feature isn't offered.</summary>
    [FromTemplate] private SceneObject FeatureObject { get; set; } = null!;

    [FromTemplate] private Button FeatureButton { get; set; } = null!;

    private ServerFeature? Feature => DataAccountPlayer.ServerFeatureManager.GetFeature(FeatureType);

    protected override void OnActivated() => UpdateButton();

    /// <summary>Subscribes here and not in the first frame, because an object that is initially inactive has no first frame.</summary>
    protected override void OnCreated()
    {
        _environmentType = NetworkController.Instance.RemoteConfigHandler.DefaultEnvironment ?? EnvironmentType.Production;
        SessionSignals.EnvironmentsLoaded.Listen(this, type =>
        {
            _environmentType = type;
            UpdateButton();
        });
        if (UpdatesFromServer) AccountSignals.PartsRequestAnswered.Listen(this, UpdateButton, PlayerDataType.SERVER_FEATURE);
    }

    private void UpdateButton()
    {
        _lockedButtonHandler?.Dispose();
        // On development servers, all features are available.
        if (_environmentType is EnvironmentType.Sandbox or EnvironmentType.Develop)
        {
            FeatureObject.ActiveSelf = true;
            return;
        }
        var state = Feature is { State: not ServerFeatureState.NONE } feature ? feature.State : DefaultState;
        if (state is ServerFeatureState.NONE or > ServerFeatureState.OPEN_BY_CAMPAIGN) return;
        var isOpen = state == ServerFeatureState.OPEN || Feature?.IsOpenInState(state) == true;
        FeatureObject.ActiveSelf = isOpen || state is ServerFeatureState.COMING_SOON or ServerFeatureState.MAINTAIN;
        if (isOpen) return;
        if (state == ServerFeatureState.COMING_SOON) LockButton(ShowComingSoon);
        else if (state == ServerFeatureState.MAINTAIN) LockButton(ShowMaintenance);
    }

    /// <summary>
    /// Replaces the action of the button with a message. The feature may open while the button is visible, so every
    /// press checks again.
    /// </summary>
    private void LockButton(Action showReason) => _lockedButtonHandler = FeatureButton.Clicked.Replace(_ =>
    {
        if (Feature?.IsOpenByTimeAndVersion() != true)
        {
            showReason();
            return;
        }
        UpdateButton();
        FeatureButton.Click();
    });

    private void ShowComingSoon() => ShowMessage(Feature is { } feature ? DescribeOpening(feature) : UtilityGame.ComingSoonText);

    private void ShowMaintenance() => ShowMessage(TextKeys.FEATURE_IN_MAINTENANCE.Localize());

    private static string DescribeOpening(ServerFeature feature)
    {
        var date = TimeHelper.ToDate(feature.OpeningTime).ToString(Text.Culture) + " UTC";
        return (feature.IsOpenByTime(), feature.IsOpenByVersion()) switch
        {
            (false, false) => UtilityGame.Format(TextKeys.OPENS_ON_DATE_IN_VERSION.Localize(), date, feature.MinClientVersion),
            (true, false) => UtilityGame.Format(TextKeys.OPENS_IN_VERSION.Localize(), feature.MinClientVersion),
            (false, true) => UtilityGame.Format(TextKeys.OPENS_ON_DATE.Localize(), date),
            _ => UtilityGame.ComingSoonText,
        };
    }

    private static void ShowMessage(string text)
    {
        Toasts.Show(text);
        SoundManager.Instance.PlaySound(SoundType.ClickButton);
    }
}
