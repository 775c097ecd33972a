using R3;

namespace Eightfold;

/// <summary>The live events that are on: a tab for each, and the page of the one that is chosen.</summary>
public sealed class ModuleUIEvent : ModuleNonAnimatorPanel
{
    private readonly Dictionary<LiveEvent, ModuleTabEvent> _pages = [];
    private readonly Dictionary<Template, SceneObject> _skies = [];
    private CellList<ButtonEvent> _buttons = null!;
    private LiveEvent? _selected;
    private long _day;

    public IReadOnlyList<LiveEvent> Events => field ??= [.. LiveEvents.On(WindowType)];

    [FromTemplate] private Template ButtonTemplate { get; set; } = null!;
    [FromTemplate] private Transform Buttons { get; set; } = null!;
    [FromTemplate] private Transform Container { get; set; } = null!;
    [FromTemplate] private Transform Skies { get; set; } = null!;
    [FromTemplate] private ModuleWaitingData Waiting { get; set; } = null!;

    private List<LiveEvent> Running => [.. Events.Where(live => live.Now is not null)];

    public void SelectEvent(GameEventType type)
    {
        if (Running.Find(live => live.Type == type) is { } live) Select(live);
    }

    protected override void OnCreated()
    {
        _buttons = new CellList<ButtonEvent>(ButtonTemplate, Buttons, button => button.Chosen = live =>
        {
            if (live != _selected) Select(live);
        });
        AnySignal.Listen(this, Refresh, LiveEventSignals.GetDataEvent, ShopSignals.Bought, ShopSignals.Changed);
    }

    protected override void OnActivated() => World.Streams.Interval(1, real: true).Subscribe(_ => Tick()).UntilDeactivated(this);

    protected override void OnShow()
    {
        AskAnew(GameManager.GetCurrentTime());
        if (Running is [var first, ..]) Select(first);
        else After(Wait.RealSeconds(0.2f), LeaveEmpty);
    }

    /// <summary>What was done since the last time, and what a new day brings, the server knows.</summary>
    private void AskAnew(long now)
    {
        _day = now / TimeHelper.SecondsInDay;
        if (Running.FindAll(live => live.Standing is not null) is { Count: > 0 } known) GameEventHandler.GetPlayerEventData(known.Select(live => live.Type));
    }

    private void Select(LiveEvent live)
    {
        _selected = live;
        if (!_pages.TryGetValue(live, out var open)) _pages[live] = open = World.Assets.Template("ui/ui_event/" + live.Name)!.Create(Container).Get<ModuleTabEvent>()!;
        foreach (var page in _pages.Values) page.Object.ActiveSelf = page == open;
        ShowSky(open.Sky);
        // What comes is new, so it isn't asked for again.
        if (live.Standing is null or EventWithNews { IsUpdate: true } or EventWithNews { IsComplete: true }) Waiting.ShowAndCall(answered => GameEventHandler.GetPlayerEventData(live, answered));
        Refresh();
    }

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
        MainMenuCanvas.ShowMoney(_selected.Money);
        _pages[_selected].Show(_selected);
    }

    private void Tick()
    {
        var now = GameManager.GetCurrentTime();
        // The clocks of client and server needn't agree to the second.
        if ((now - 2) / TimeHelper.SecondsInDay > _day) AskAnew(now);
        ShowButtons();
        if (_selected is { } live) _pages[live].Tick(live);
    }

    /// <summary>Who watches an event end is led to the next one.</summary>
    private void ShowButtons()
    {
        if (!IsOpened || _selected is null) return;
        var running = Running;
        if (running.Count == 0) LeaveEmpty();
        else if (!running.Contains(_selected)) Select(running[0]);
        else _buttons.Show(running, (button, live) => button.Show(live, isSelected: live == _selected));
    }

    private void LeaveEmpty()
    {
        _selected = null;
        Close();
        PopupManager_uGUI.Instance.OpenNotification("not_have_any_event_active".Localize());
    }
}
