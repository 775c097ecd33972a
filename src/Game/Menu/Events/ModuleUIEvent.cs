namespace Eightfold;

/// <summary>The live events that are on: a tab for each, and the page of the one that is chosen.</summary>
public sealed class ModuleUIEvent : ModuleNonAnimatorPanel, IReturnedTo
{
    private readonly Dictionary<string, ModuleTabEvent> _pages = [];
    private readonly Dictionary<Template, SceneObject> _skies = [];
    private CellList<ButtonEvent> _buttons = null!;
    private EventTab? _selected;

    /// <summary>Its first page is what one comes for, whatever waits on the others.</summary>
    public bool BeginsAtFirst { get; set; }

    public IReadOnlyList<LiveEvent> Events => field ??= [.. OwnEvents.On(WindowType)];

    [FromTemplate] private Template ButtonTemplate { get; set; } = null!;
    [FromTemplate] private Transform Buttons { get; set; } = null!;

    /// <summary>Where there can be more of them than one sees.</summary>
    [FromTemplate] private ScrollView? Tabs { get; set; }

    /// <summary>For a screen without tabs, which say it elsewhere.</summary>
    [FromTemplate] private UIModuleTimeDisplay? TimeLeft { get; set; }

    [FromTemplate] private Transform Container { get; set; } = null!;
    [FromTemplate] private Transform Skies { get; set; } = null!;
    [FromTemplate] private ModuleWaitingData Waiting { get; set; } = null!;

    private List<EventTab> Running => [.. Events.Where(live => live.Now is not null)
        .SelectMany(live => live.Pages.Where(page => live.HasPage?.Invoke(page, PlayerContext.Local) != false), (live, page) => new EventTab(live, page))];

    /// <summary>Who comes back from a battle of an event goes on with it, whatever else is new.</summary>
    public void ReturnTo(TypeEventScene request, object? data)
    {
        if (data is GameEventType type) SelectEvent(type);
    }

    public void SelectEvent(GameEventType type)
    {
        if (Running.Find(page => page.Live.Type == type) is { } page) Select(page);
    }

    protected override void OnCreated()
    {
        _buttons = new CellList<ButtonEvent>(ButtonTemplate, Buttons, button => button.Chosen = page =>
        {
            if (page != _selected) Select(page);
        });
        AnySignal.Listen(this, Refresh, LiveEventSignals.GetDataEvent, ShopSignals.Bought, ShopSignals.Changed);
        // What a gift brings can count on the page that it lay on.
        SessionSignals.Notice.Listen(this, _ =>
        {
            if (IsOpened && _selected is { Live: { Standing: not null } live } && IsOld(live)) GameEventHandler.GetPlayerEventData(live.Type);
        });
    }

    protected override void OnActivated() => Every(1, Tick);

    protected override void OnShow()
    {
        AskAnew();
        if (Running is not { Count: > 0 } running) After(Wait.RealSeconds(0.2f), LeaveEmpty);
        else if (IsBack && _selected is { } left && running.Contains(left)) Select(left);
        else Select(BeginsAtFirst ? running[0] : running.Find(page => page.Live.Waiting > 0) ?? running[0]);
    }

    /// <summary>What was done since the last time the server knows.</summary>
    private void AskAnew()
    {
        if (Running.FindAll(page => page.Live.Standing is not null) is { Count: > 0 } known)
            GameEventHandler.GetPlayerEventData(known.Select(page => page.Live.Type).Distinct());
    }

    private void Select(EventTab selected)
    {
        var live = selected.Live;
        _selected = selected;
        live.See(selected.Name);
        if (!_pages.TryGetValue(selected.Name, out var open))
            _pages[selected.Name] = open = World.Assets.Template("ui/ui_event/" + selected.Name)!.Create(Container).Get<ModuleTabEvent>()!;
        foreach (var page in _pages.Values) page.Object.ActiveSelf = page == open;
        ShowSky(open.Sky);
        if (live.Now is { } now) TimeLeft.OrNull()?.Init((int)(now.Run.EndTime - now.Now));
        // What comes is new, so it isn't asked for again.
        if (IsOld(live)) Waiting.ShowAndCall(answered => GameEventHandler.GetPlayerEventData(live, answered));
        // What another page still waits for isn't told on this one.
        else Waiting.Object.ActiveSelf = false;
        Refresh();
        if (_selected == selected && IsOpened) Tabs.OrNull()?.ScrollTo(_buttons.Cells[Running.IndexOf(selected)].Rect);
    }

    private static bool IsOld(LiveEvent live) => live.Standing is null or ServerCountedProgress { IsOutdated: true };

    /// <summary>Pages of one season share theirs.</summary>
    private void ShowSky(Template sky)
    {
        if (!_skies.TryGetValue(sky, out var shown)) _skies[sky] = shown = sky.Create(Skies);
        foreach (var other in _skies.Values) other.ActiveSelf = other == shown;
    }

    private void Refresh()
    {
        if (!IsOpened || _selected is null) return;
        ShowButtons();
        if (_selected is not { } page) return;
        MainMenuCanvas.ShowMoney(page.Live.Money);
        _pages[page.Name].Show(page.Live);
    }

    private void Tick()
    {
        ShowButtons();
        if (_selected is { } page) _pages[page.Name].Tick(page.Live);
    }

    /// <summary>Who watches an event end is led to the next one.</summary>
    private void ShowButtons()
    {
        if (!IsOpened || _selected is null) return;
        var running = Running;
        if (running.Count == 0) LeaveEmpty();
        else if (!running.Contains(_selected)) Select(running[0]);
        else _buttons.Show(running, (button, page) => button.Show(page, isSelected: page == _selected));
    }

    private void LeaveEmpty()
    {
        _selected = null;
        WithdrawWithPopups();
        PopupManager_uGUI.Instance.OpenNotification("not_have_any_event_active".Localize());
    }
}

/// <summary>What a tab leads to.</summary>
/// <param name="Name">So are its text and its template called.</param>
public sealed record EventTab(LiveEvent Live, string Name);
