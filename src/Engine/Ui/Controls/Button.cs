namespace Eightfold.Engine;

/// <summary>Pressed, released, clicked, and clicked again and again while it is held.</summary>
public sealed class Button : Control
{
    /// <summary>Pressed and released on it, by pointer, key or gamepad.</summary>
    public Listeners<Button> Clicked { get; } = new();

    public Listeners<Button> Pressed { get; } = new();

    public Listeners<Button> Released { get; } = new();

    /// <summary>Seconds of holding until it clicks again; 0 for never.</summary>
    public float RepeatAfter { get; set; }

    /// <summary>Does what a click on it does, if it can be clicked now.</summary>
    public void Click() { }
}
