namespace Eightfold.Engine;

/// <summary>Key repeat: repeats the last pressed key while it's held, as in a text editor.</summary>
internal sealed class KeyRepeat
{
    private const double DelaySeconds = 0.4;
    private const double IntervalSeconds = 1 / 30.0;

    private double _nextTime;

    public Key Key { get; private set; }

    /// <summary>Whether the key repeats in this frame.</summary>
    public bool IsDue { get; private set; }

    public void Start(Key key)
    {
        Key = key;
        _nextTime = World.Time.UnscaledNow + DelaySeconds;
    }

    public void Advance(KeySet held)
    {
        if (!held[Key]) Key = Key.None;
        IsDue = Key != Key.None && World.Time.UnscaledNow >= _nextTime;
        if (IsDue) _nextTime = World.Time.UnscaledNow + IntervalSeconds;
    }
}
