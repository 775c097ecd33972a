namespace Eightfold.Engine;

/// <summary>Pressed, released, clicked, and clicked again and again while it is held.</summary>
public sealed class Button : Control
{
    private const float RepeatInterval = 0.1f;

    private double _nextRepeat;
    private bool _isHeld;
    private bool _hasRepeated;

    /// <summary>Pressed and released on it, by pointer, key or gamepad.</summary>
    public Listeners<Button> Clicked { get; } = new();

    public Listeners<Button> Pressed { get; } = new();

    public Listeners<Button> Released { get; } = new();

    /// <summary>Seconds of holding until it clicks again and again; 0 for never.</summary>
    public float RepeatAfter { get; set; }

    /// <summary>Does what a click on it does, if it can be clicked now.</summary>
    public void Click()
    {
        if (Reacts) Clicked.Tell(this);
    }

    protected override void OnPressed(Pointer? pointer)
    {
        _hasRepeated = false;
        Pressed.Tell(this);
        if (RepeatAfter <= 0) return;
        _nextRepeat = World.Time.RealNow + RepeatAfter;
        if (!_isHeld) Start(Repeat());
    }

    protected override void OnReleased(bool click)
    {
        _isHeld = false;
        Released.Tell(this);
        if (click && !_hasRepeated) Clicked.Tell(this);
    }

    private IEnumerator<Wait> Repeat()
    {
        _isHeld = true;
        while (_isHeld)
        {
            yield return Wait.NextFrame;
            if (!_isHeld || World.Time.RealNow < _nextRepeat || State != ControlState.Pressed) continue;
            _nextRepeat += RepeatInterval;
            _hasRepeated = true;
            Click();
        }
    }
}
