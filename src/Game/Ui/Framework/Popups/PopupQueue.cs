using R3;

namespace Eightfold;

/// <summary>Queue of popups, which are shown one after another. Each waits until the screen is free.</summary>
public sealed class PopupQueue : SceneComponent
{
    private readonly List<(PanelType Type, Action? Show)> _queue = [];

    /// <summary>While one of these panels is open, even below others, all queued popups wait.</summary>
    public List<PanelType> BlockingPanels { get; } = [];

    /// <summary>Popups that are shown after all others, in this order.</summary>
    public List<PanelType> LastPopups { get; } = [];

    /// <summary>
    /// Popups that open other screens or claim something. They wait for the hub, so as not to interrupt a battle, its
    /// result or the title screen.
    /// </summary>
    public List<PanelType> HubOnlyPopups { get; } = [];

    /// <summary>Whether an animation is playing that no popup may cover.</summary>
    public ReactiveProperty<bool> IsInputLocked { get; } = new();

    /// <summary>Called each time the last queued popup has been shown.</summary>
    public Action? OnEmpty { get; set; }

    public bool HasQueuedPopups => NextIndex >= 0;

    /// <summary>Index of the first popup that may be shown in this scene; -1 for none.</summary>
    private int NextIndex
    {
        get
        {
            var isInHub = MainMenuCanvas.Instance?.TopBar.OrNull() is not null;
            for (var i = 0; i < _queue.Count; i++)
                if (isInHub || !HubOnlyPopups.Contains(_queue[i].Type))
                    return i;
            return -1;
        }
    }

    /// <param name="menuPanelType">Panel that the action opens.</param>
    public void Add(PanelType menuPanelType, Action? action)
    {
        var position = OrderOf(menuPanelType);
        var previous = _queue.FindLastIndex(queued => OrderOf(queued.Type) <= position);
        _queue.Insert(previous + 1, (menuPanelType, action));
    }

    protected override void OnEveryFrame()
    {
        var position = NextIndex;
        if (position < 0 || MustWait(_queue[position].Type)) return;
        var next = _queue[position];
        try
        {
            next.Show?.Invoke();
        }
        finally
        {
            // The popup stays in the queue while its action runs. The action may have inserted others before it, so the index may have changed.
            _queue.Remove(next);
        }
        if (!HasQueuedPopups) OnEmpty?.Invoke();
    }

    private bool MustWait(PanelType type)
    {
        if (IsInputLocked.Value) return true;
        if (MainMenuCanvas.Instance is not { } canvas) return true;
        return BlockingPanels.Exists(static open => MainMenuCanvas.Instance.Panels.GetOpenPanel(open) is not null)
            || canvas.Panels.FindCreatedPanel(type) is { IsActive: true };
    }

    /// <summary>Returns the position among <see cref="LastPopups"/>; −1 for all other popups, which come first.</summary>
    private int OrderOf(PanelType type) => LastPopups.LastIndexOf(type);
}
