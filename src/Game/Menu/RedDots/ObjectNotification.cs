using R3;

namespace Eightfold;

/// <summary>Shows a dot on its object while one of these things waits for the player.</summary>
public sealed class ObjectNotification : SceneComponent
{
    private const float RefreshSeconds = 0.5f;

    private NotificationManager _manager = null!;
    private HomeEntry? _way;

    public NotificationType[] NotifyList { get; set; } = [];

    /// <summary>Where one reads the news, those of its events too; a screen that isn't built yet has none. A way from the home screen knows it by itself.</summary>
    public MainMenuPanelType Panel { get; set; }

    /// <summary>The dot.</summary>
    [FromTemplate] private SceneObject NotificationObject { get; set; } = null!;

    protected override void OnCreated()
    {
        _way = Object.Get<HomeEntry>();
        var panel = Panel == MainMenuPanelType.None ? _way.OrNull()?.Panel ?? Panel : Panel;
        if (panel != MainMenuPanelType.None && !PanelUGUIControl.IsBuilt(panel)) NotifyList = [];
        else NotifyList = [.. NotifyList, .. LiveEvents.On(panel).Select(live => live.Dot).OfType<NotificationType>()];
    }

    protected override void OnActivated()
    {
        _manager = NotificationManager.Instance;
        _manager.Register(this);
        Show();
        World.Streams.Interval(RefreshSeconds, real: true).Subscribe(_ => Show()).UntilDeactivated(this);
    }

    protected override void OnDeactivated() => _manager.Forget(this);

    internal void Show()
    {
        var waits = false;
        // Nobody is called to a closed door.
        if (_way.OrNull()?.IsOpen != false)
            foreach (var type in NotifyList)
                waits |= NotificationManager.IsOn(type);
        NotificationObject.ActiveSelf = waits;
    }
}
