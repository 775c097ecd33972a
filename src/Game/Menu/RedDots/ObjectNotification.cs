namespace Eightfold;

/// <summary>Shows a dot on its object while one of these things waits for the player.</summary>
public sealed class ObjectNotification : SceneComponent
{
    private const float RefreshSeconds = 0.5f;

    private NotificationManager _manager = null!;
    private HomeEntry? _way;

    public NotificationType[] NotifyList { get; set; } = [];

    /// <summary>
    /// Where one reads the news, those of its events too; a screen that isn't built yet has none. A way from the home screen knows it by itself.
    /// </summary>
    public MainMenuPanelType Panel { get; set; }

    /// <summary>Screens that can only be reached from there: what waits on them is read there, too.</summary>
    public MainMenuPanelType[] Behind { get; set; } = [];

    /// <summary>What waits in these is told here.</summary>
    internal LiveEvent[] Events { get; private set; } = [];

    /// <summary>The dot.</summary>
    [FromTemplate] private SceneObject NotificationObject { get; set; } = null!;

    protected override void OnCreated()
    {
        _way = Object.Get<HomeEntry>();
        var panel = Panel == MainMenuPanelType.None ? _way.OrNull()?.Panel ?? Panel : Panel;
        if (panel == MainMenuPanelType.None) return;
        if (PanelUGUIControl.IsBuilt(panel))
            Events = [.. LiveEvents.All.Values
                .Where(live => live.Screen == panel || Behind.Contains(live.Screen) || _way.OrNull()?.Events.Contains(live.Type) == true)];
        else NotifyList = [];
    }

    protected override void OnActivated()
    {
        _manager = NotificationManager.Instance;
        _manager.Register(this);
        Show();
        Every(RefreshSeconds, Show);
    }

    protected override void OnDeactivated() => _manager.Forget(this);

    /// <summary>One of them waits. Nobody is called to a closed door.</summary>
    public bool IsCalling
    {
        get
        {
            if (_way.OrNull()?.IsOpen == false) return false;
            foreach (var type in NotifyList)
                if (NotificationManager.IsOn(type)) return true;
            foreach (var live in Events)
                if (live.Waiting > 0 || live.IsNew) return true;
            return false;
        }
    }

    internal void Show() => NotificationObject.ActiveSelf = IsCalling;
}
