namespace Eightfold;

/// <summary>Shows, hides or locks the button of a feature, depending on the feature's state on the server.</summary>
public sealed class ServerFeatureObject : SceneComponent
{
    private RemoteServerType _serverType;
    private IDisposable? _replacedAction;

    public FeatureType FeatureType { get; set; }

    /// <summary>State to assume while the server hasn't sent one for the feature.</summary>
    public ServerFeatureState DefaultState { get; set; }

    /// <summary>Whether to update when the feature states arrive from the server.</summary>
    public bool UpdatesFromServer { get; set; }

    [FromTemplate] private SceneObject FeatureObject { get; set; } = null!;

    [FromTemplate] private Button FeatureButton { get; set; } = null!;

    private ServerFeature? Gate => DataAccountPlayer.ServerFeatureManager.GetStateFeature(FeatureType);

    protected override void OnActivated() => FeatureAction();

    /// <summary>Subscribes here and not in the first frame, because an object that is initially inactive has no first frame.</summary>
    protected override void OnCreated()
    {
        _serverType = NetworkController.Instance.RemoteConfigHandler.DefaultServer ?? RemoteServerType.Production;
        SessionSignals.GetDefaultServerType.Listen(this, type =>
        {
            _serverType = type;
            FeatureAction();
        });
        if (UpdatesFromServer) AccountSignals.GetDataPlayer.Listen(this, FeatureAction, PlayerDataType.SERVER_FEATURE);
    }

    private void FeatureAction()
    {
        _replacedAction?.Dispose();
        // On development servers, all features are available.
        if (_serverType is RemoteServerType.Sandbox or RemoteServerType.Develop)
        {
            FeatureObject.ActiveSelf = true;
            return;
        }
        var state = Gate is { State: not ServerFeatureState.NONE } gate ? gate.State : DefaultState;
        if (state is ServerFeatureState.NONE or > ServerFeatureState.OPEN_BY_CAMPAIGN) return;
        var isOpen = state == ServerFeatureState.OPEN || Gate?.IsOpenInState(state) == true;
        FeatureObject.ActiveSelf = isOpen || state is ServerFeatureState.COMING_SOON or ServerFeatureState.MAINTAIN;
        if (isOpen) return;
        if (state == ServerFeatureState.COMING_SOON) LockButton(ComingSoon);
        else if (state == ServerFeatureState.MAINTAIN) LockButton(Maintain);
    }

    /// <summary>
    /// Replaces the action of the button with a message. The feature may open while the button is visible, so every
    /// press checks again.
    /// </summary>
    private void LockButton(Action showReason) => _replacedAction = FeatureButton.Clicked.Replace(_ =>
    {
        if (Gate?.IsOpenWithCondition() != true)
        {
            showReason();
            return;
        }
        FeatureAction();
        FeatureButton.Click();
    });

    private void ComingSoon() => ShowMessage(Gate is { } gate ? DescribeOpening(gate) : UtilityGame.NotificationComingSoon);

    private void Maintain() => ShowMessage(Keys.FEATURE_MAINTAIN.Localize());

    private static string DescribeOpening(ServerFeature gate)
    {
        var date = TimeHelper.ToDate(gate.TimeOpen).ToString(Text.Culture) + " UTC";
        return (gate.IsOpenByTime(), gate.IsOpenByVersion()) switch
        {
            (false, false) => UtilityGame.Format(Keys.OPEN_IN_TIME_AND_VERSION.Localize(), date, gate.Version),
            (true, false) => UtilityGame.Format(Keys.OPEN_IN_VERSION.Localize(), gate.Version),
            (false, true) => UtilityGame.Format(Keys.OPEN_IN_TIME.Localize(), date),
            _ => UtilityGame.NotificationComingSoon,
        };
    }

    private static void ShowMessage(string text)
    {
        AndroidUtils.ShowToast(text);
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.ClickButton);
    }
}
