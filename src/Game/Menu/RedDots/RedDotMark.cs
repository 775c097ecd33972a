namespace Eightfold;

/// <summary>Red dot on a button or tab, visible while one of its notification types is active.</summary>
public sealed class RedDotMark : SceneComponent
{
    private const float RefreshIntervalSeconds = 0.5f;

    private RedDotManager _manager = null!;
    private FeatureButton? _button;

    public NotificationType[] NotificationTypes { get; set; } = [];

    /// <summary>
    /// Panel that the dot belongs to. Its live events activate the dot, too. The dot of a <see cref="FeatureButton"/> uses
    /// the panel of that button. If a panel has no template yet, the dot stays hidden.
    /// </summary>
    public PanelType Panel { get; set; }

    /// <summary>Screens that can only be opened from <see cref="Panel"/>. Their live events activate the dot, too.</summary>
    public PanelType[] CoveredPanels { get; set; } = [];

    /// <summary>Live events that activate the dot.</summary>
    internal LiveEvent[] Events { get; private set; } = [];

    /// <summary>Object that shows the dot.</summary>
    [FromTemplate] private SceneObject NotificationObject { get; set; } = null!;

    protected override void OnCreated()
    {
        _button = Object.Get<FeatureButton>();
        var panel = Panel == PanelType.None ? _button.OrNull()?.Panel ?? Panel : Panel;
        if (panel == PanelType.None) return;
        if (PanelManager.HasTemplate(panel))
            Events = [.. LiveEvents.All.Values
                .Where(liveEvent =>
                    liveEvent.Screen == panel || CoveredPanels.Contains(liveEvent.Screen) || _button.OrNull()?.Events.Contains(liveEvent.Type) == true)];
        else NotificationTypes = [];
    }

    protected override void OnActivated()
    {
        _manager = RedDotManager.Instance;
        _manager.Register(this);
        Show();
        Every(RefreshIntervalSeconds, Show);
    }

    protected override void OnDeactivated() => _manager.Unregister(this);

    /// <summary>Whether the dot has to be visible. Always false while the feature is locked.</summary>
    public bool ShouldShow
    {
        get
        {
            if (_button.OrNull()?.IsOpen == false) return false;
            foreach (var type in NotificationTypes)
                if (RedDotManager.IsOn(type)) return true;
            foreach (var liveEvent in Events)
                if (liveEvent.AvailableActionCount > 0 || liveEvent.HasNewPage) return true;
            return false;
        }
    }

    internal void Show() => NotificationObject.ActiveSelf = ShouldShow;
}
