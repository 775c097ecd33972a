namespace Eightfold.Engine;

/// <summary>On or off.</summary>
public sealed class Toggle : Control
{
    private readonly Changing<bool> _on = new(false);

    public Toggle() => OncePerDoubleClick = true;

    /// <summary>Tells <see cref="Changed"/> of every real change, also one made by code.</summary>
    public bool On
    {
        get => _on.Value;
        set => Set(value, silently: false);
    }

    public Listeners<bool> Changed => _on.Changed;

    /// <summary>Told of every press, also of one that changes nothing.</summary>
    public Listeners<Toggle> Clicked { get; } = new();

    /// <summary>At most one of a group is on. The one of the parent unless set.</summary>
    public ToggleGroup? Group
    {
        get;
        set
        {
            field?.Leave(this);
            field = value;
            if (Stage >= ComponentStage.Created) field?.Join(this);
        }
    }

    internal override bool IsOff => !On;

    public void SetSilently(bool on) => Set(on, silently: true);

    /// <summary>Calls back each time it is switched on: of several, it is the chosen one.</summary>
    public void WhenOn(Action then) => Changed.Add(isOn =>
    {
        if (isOn) then();
    });

    protected internal override void OnCreated()
    {
        if (Group == null) Group = Object.GetInParents<ToggleGroup>();
        else Group.Join(this);
    }

    protected internal override void OnTeardown() => Group?.Leave(this);

    protected override void OnReleased(bool click)
    {
        if (!click) return;
        if (!On || Group is null or { AllowsNone: true }) On = !On;
        Clicked.Tell(this);
    }

    private void Set(bool on, bool silently)
    {
        if (on == On) return;
        _on.Put(on);
        // The others hear first: whoever looks finds exactly one that is on.
        if (on) Group?.SwitchOthersOff(this, silently);
        if (silently) _on.SetSilently(On);
        else _on.Tell();
        if (Object is not null) ShowState();
    }
}
