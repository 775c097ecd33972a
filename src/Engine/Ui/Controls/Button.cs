namespace Eightfold.Engine;

/// <summary>Button, with optional auto-repeat while it's held.</summary>
public sealed class Button : Control
{
    private const float RepeatInterval = 0.1f;

    private Routine? _repeat;
    private bool _hasRepeated;

    /// <summary>Raised when a press by pointer, key or gamepad is released on the button, or repeats its click.</summary>
    public Listeners<Button> Clicked { get; } = new();

    public Listeners<Button> Pressed { get; } = new();

    public Listeners<Button> Released { get; } = new();

    /// <summary>Seconds until a held button starts to repeat its click; 0 for never.</summary>
    public float RepeatAfter { get; set; }

    /// <summary>Raises <see cref="Clicked"/>, if the button is usable now.</summary>
    public void Click()
    {
        if (IsUsable) Clicked.Notify(this);
    }

    protected override void OnPressed(Pointer? pointer)
    {
        _hasRepeated = false;
        Pressed.Notify(this);
        if (RepeatAfter > 0) _repeat = Start(Repeat());
    }

    protected override void OnReleased(bool click)
    {
        _repeat?.Stop();
        Released.Notify(this);
        if (click && !_hasRepeated) Clicked.Notify(this);
    }

    private IEnumerator<Wait> Repeat()
    {
        for (var delay = RepeatAfter; ; delay = RepeatInterval)
        {
            yield return Wait.RealSeconds(delay);
            // The pointer may be beside the button.
            if (State != ControlState.Pressed) continue;
            _hasRepeated = true;
            Click();
        }
    }
}
