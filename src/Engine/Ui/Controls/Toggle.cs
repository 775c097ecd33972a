namespace Eightfold.Engine;

/// <summary>Control that is either on or off.</summary>
public sealed class Toggle : Control
{
    private readonly ObservableValue<bool> _on = new(false);

    public Toggle() => IgnoresDoubleClicks = true;

    /// <summary>Whether the toggle is on. <see cref="Changed"/> is raised whenever this changes, also by code.</summary>
    public bool On
    {
        get => _on.Value;
        set => Set(value, silently: false);
    }

    public Listeners<bool> Changed => _on.Changed;

    /// <summary>Raised by every click, even if it doesn't change the value.</summary>
    public Listeners<Toggle> Clicked { get; } = new();

    /// <summary>Group in which at most one toggle is on. By default the nearest group above in the tree.</summary>
    public ToggleGroup? Group
    {
        get;
        set
        {
            field?.Remove(this);
            field = value;
            if (Stage >= ComponentStage.Created) field?.Add(this);
        }
    }

    internal override bool IsOff => !On;

    public void SetSilently(bool on) => Set(on, silently: true);

    /// <summary>Calls back each time the toggle is turned on, which selects it in its group.</summary>
    public void WhenTurnedOn(Action action) => Changed.Add(isOn =>
    {
        if (isOn) action();
    });

    protected internal override void OnCreated()
    {
        if (Group == null) Group = Object.GetInParents<ToggleGroup>();
        else Group.Add(this);
    }

    protected internal override void OnTeardown() => Group?.Remove(this);

    protected override void OnReleased(bool click)
    {
        if (!click) return;
        if (!On || Group is null or { AllowsNone: true }) On = !On;
        Clicked.Notify(this);
    }

    private void Set(bool on, bool silently)
    {
        if (on == On) return;
        _on.SetDeferred(on);
        // The others are turned off first, so that listeners find exactly one toggle on.
        if (on) Group?.TurnOffOthers(this, silently);
        if (silently) _on.SetSilently(On);
        else _on.Notify();
        if (Object is not null) UpdateState();
    }
}
