namespace Eightfold.Engine;

/// <summary>A value on its way to another. Sound goes on through a hitch, and so does it.</summary>
internal sealed class Fader(float value)
{
    private float _from = value;
    private float _to = value;
    private double _start;
    private float _length;
    private Action? _done;

    public float Value { get; private set; } = value;

    /// <summary>A new way replaces the old one, whose <paramref name="done"/> is never called.</summary>
    public void To(float value, float seconds, Action? done = null)
    {
        (_from, _to, _start, _length, _done) = (Value, value, World.Time.WallNow, seconds, done);
        if (seconds <= 0) Arrive();
    }

    public void Advance()
    {
        if (_length <= 0) return;
        var share = (World.Time.WallNow - _start) / _length;
        if (share >= 1) Arrive();
        else Value = _from + (_to - _from) * (float)share;
    }

    private void Arrive()
    {
        Value = _to;
        _length = 0;
        // Taken first: it may well begin the next fade.
        var done = _done;
        _done = null;
        if (done is not null) Log.Guard(done, "the end of a fade");
    }
}
