namespace Eightfold;

/// <summary>Screen with the running live events: a tab for each page, and the selected page.</summary>
public sealed class ModuleUIEvent : UnanimatedPanel, IHubDestination
{
    private readonly Dictionary<string, LiveEventPage> _pages = [];
    private readonly Dictionary<Template, SceneObject> _backgrounds = [];
    private CellList<EventTabButton> _tabButtons = null!;
    private EventTab? _selected;

    /// <summary>Whether the screen opens with its first page. Otherwise it opens with the first page that has something to claim.</summary>
    public bool OpensFirstPage { get; set; }

    public IReadOnlyList<LiveEvent> Events => field ??= [.. LiveEventExtensions.WithPageOn(WindowType)];

    /// <summary>Template for a tab.</summary>
    [FromTemplate] private Template ButtonTemplate { get; set; } = null!;
    /// <summary>Parent of the tabs.</summary>
    [FromTemplate] private Transform Buttons { get; set; } = null!;

    /// <summary>Scroll area of the tabs; null if all of them are always visible.</summary>
    [FromTemplate] private ScrollView? Tabs { get; set; }

    /// <summary>Remaining time, on screens without tabs. Otherwise the tabs show it.</summary>
    [FromTemplate] private CountdownText? TimeLeft { get; set; }

    /// <summary>Parent of the pages.</summary>
    [FromTemplate] private Transform Container { get; set; } = null!;
    [FromTemplate] private Transform Backgrounds { get; set; } = null!;
    [FromTemplate] private ModuleWaitingData Waiting { get; set; } = null!;

    private List<EventTab> RunningPages => [.. Events.Where(liveEvent => liveEvent.ActiveContext is not null)
        .SelectMany(liveEvent => liveEvent.Pages.Where(page => liveEvent.IsPageShown?.Invoke(page, PlayerContext.Local) != false),
            (liveEvent, page) => new EventTab(liveEvent, page))];

    /// <summary>Selects the requested event, for example the one whose battle the player returns from.</summary>
    public void OnOpened(HubRequest request, object? data)
    {
        if (data is GameEventType type) SelectEvent(type);
    }

    public void SelectEvent(GameEventType type)
    {
        if (RunningPages.Find(page => page.LiveEvent.Type == type) is { } page) Select(page);
    }

    protected override void OnCreated()
    {
        _tabButtons = new CellList<EventTabButton>(ButtonTemplate, Buttons, button => button.Selected = page =>
        {
            if (page != _selected) Select(page);
        });
        SignalBase.Listen(this, Refresh, LiveEventSignals.ProgressReceived, ShopSignals.Bought, ShopSignals.Changed);
    }

    protected override void OnActivated() => Every(1, Tick);

    protected override void OnShow()
    {
        RequestProgressOfLoadedPages();
        if (RunningPages is not { Count: > 0 } running) After(Wait.RealSeconds(0.2f), CloseWithoutEvents);
        else if (IsReturning && _selected is { } previous && running.Contains(previous)) Select(previous);
        else Select(OpensFirstPage ? running[0] : running.Find(page => page.LiveEvent.AvailableActionCount > 0) ?? running[0]);
    }

    /// <summary>Requests the player's current progress from the server, for the events that were loaded before.</summary>
    private void RequestProgressOfLoadedPages()
    {
        if (RunningPages.FindAll(page => page.LiveEvent.Progress is not null) is { Count: > 0 } loadedPages)
            LiveEventRequests.RequestProgress(loadedPages.Select(page => page.LiveEvent.Type).Distinct());
    }

    private void Select(EventTab selected)
    {
        var liveEvent = selected.LiveEvent;
        _selected = selected;
        liveEvent.MarkPageSeen(selected.Name);
        if (!_pages.TryGetValue(selected.Name, out var open))
            _pages[selected.Name] = open = World.Assets.Template("ui/ui_event/" + selected.Name)!.Create(Container).Get<LiveEventPage>()!;
        foreach (var page in _pages.Values) page.Object.ActiveSelf = page == open;
        ShowBackground(open.Background);
        if (liveEvent.ActiveContext is { } context) TimeLeft.OrNull()?.Init((int)(context.Run.EndTime - context.Now));
        // Waits for the server if the progress is missing or outdated.
        if (IsOutdated(liveEvent)) Waiting.ShowAndSend(answered => LiveEventRequests.RequestProgress(liveEvent, answered));
        // Hides the waiting indicator, which may belong to the previous page.
        else Waiting.Object.ActiveSelf = false;
        Refresh();
        if (_selected == selected && IsOpened) Tabs.OrNull()?.ScrollTo(_tabButtons.Cells[RunningPages.IndexOf(selected)].Rect);
    }

    private static bool IsOutdated(LiveEvent liveEvent) => liveEvent.Progress is null or ServerCountedProgress { IsOutdated: true };

    /// <summary>Activates a background. Pages with the same background share one instance.</summary>
    private void ShowBackground(Template background)
    {
        if (!_backgrounds.TryGetValue(background, out var shown)) _backgrounds[background] = shown = background.Create(Backgrounds);
        foreach (var other in _backgrounds.Values) other.ActiveSelf = other == shown;
    }

    private void Refresh()
    {
        if (!IsOpened || _selected is null) return;
        UpdateTabs();
        if (_selected is not { } page) return;
        MainMenuCanvas.ShowMoney(page.LiveEvent.EventCurrency);
        _pages[page.Name].Show(page.LiveEvent);
    }

    private void Tick()
    {
        UpdateTabs();
        if (_selected is { } page) _pages[page.Name].Tick(page.LiveEvent);
    }

    /// <summary>Updates the tabs. If the selected event has ended, the first running one is selected.</summary>
    private void UpdateTabs()
    {
        if (!IsOpened || _selected is null) return;
        var running = RunningPages;
        if (running.Count == 0) CloseWithoutEvents();
        else if (!running.Contains(_selected)) Select(running[0]);
        else _tabButtons.Show(running, (button, page) => button.Show(page, isSelected: page == _selected));
    }

    private void CloseWithoutEvents()
    {
        _selected = null;
        CloseWithPopups();
        PopupManager.Instance.OpenNotification("not_have_any_event_active".Localize());
    }
}

/// <summary>Page of an event, to which a tab leads.</summary>
/// <param name="Name">Name of the page, which is also its text key and template name.</param>
public sealed record EventTab(LiveEvent LiveEvent, string Name);
