namespace Eightfold;

/// <summary>Shows, hides or locks the button of a feature, depending on the feature's state on the server.</summary>
public sealed class ServerFeatureObject : SceneComponent
{
    private RemoteServerType _serverType;
    private IDisposable? _closed;

    public FeatureType FeatureType { get; set; }

    /// <summary>State to assume while the server hasn't sent one for the feature.</summary>
    public ServerFeatureState StateDefault { get; set; }

    /// <summary>Whether to update when the feature states arrive from the server.</summary>
    public bool WaitToServer { get; set; }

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
        if (WaitToServer) AccountSignals.GetDataPlayer.Listen(this, FeatureAction, PlayerDataType.SERVER_FEATURE);
    }

    private void FeatureAction()
    {
        _closed?.Dispose();
        // On development servers, all features are available.
        if (_serverType is RemoteServerType.Sandbox or RemoteServerType.Develop)
        {
            FeatureObject.ActiveSelf = true;
            return;
        }
        var state = Gate is { State: not ServerFeatureState.NONE } gate ? gate.State : StateDefault;
        if (state is ServerFeatureState.NONE or > ServerFeatureState.OPEN_BY_CAMPAIGN) return;
        var isOpen = state == ServerFeatureState.OPEN || Gate?.IsOpenAs(state) == true;
        FeatureObject.ActiveSelf = isOpen || state is ServerFeatureState.COMING_SOON or ServerFeatureState.MAINTAIN;
        if (isOpen) return;
        if (state == ServerFeatureState.COMING_SOON) Close(ComingSoon);
        else if (state == ServerFeatureState.MAINTAIN) Close(Maintain);
    }

    /// <summary>
    /// Replaces the action of the button with a message. The feature may open while the button is visible, so every
    /// press checks again.
    /// </summary>
    private void Close(Action sayWhy) => _closed = FeatureButton.Clicked.Replace(_ =>
    {
        if (Gate?.IsOpenWithCondition() != true)
        {
            sayWhy();
            return;
        }
        FeatureAction();
        FeatureButton.Click();
    });

    private void ComingSoon() => Say(Gate is { } gate ? WhenItOpens(gate) : UtilityGame.NotificationComingSoon);

    private void Maintain() => Say(Keys.FEATURE_MAINTAIN.Localize());

    private static string WhenItOpens(ServerFeature gate)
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

    private static void Say(string text)
    {
        AndroidUtils.ShowToast(text);
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.ClickButton);
    }
}
