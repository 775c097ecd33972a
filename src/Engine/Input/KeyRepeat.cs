namespace Eightfold.Engine;

/// <summary>Lets the key that was pressed last speak again while it is held, as in a text.</summary>
internal sealed class KeyRepeat
{
    private const double Delay = 0.4;
    private const double Interval = 1 / 30.0;

    private double _next;

    public Key Key { get; private set; }

    /// <summary>The key speaks in this frame.</summary>
    public bool IsDue { get; private set; }

    public void Begin(Key key)
    {
        Key = key;
        _next = World.Time.RealNow + Delay;
    }

    public void Advance(KeySet held)
    {
        if (!held[Key]) Key = Key.None;
        IsDue = Key != Key.None && World.Time.RealNow >= _next;
        if (IsDue) _next = World.Time.RealNow + Interval;
    }
}
