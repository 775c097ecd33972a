namespace Eightfold.Engine;

/// <summary>A value that fades to a target, in wall-clock time, because sound continues during a hitch.</summary>
internal sealed class Fader(float value)
{
    private float _from = value;
    private float _to = value;
    private double _start;
    private float _length;
    private Action? _done;

    public float Value { get; private set; } = value;

    /// <summary>Starts a fade. If it replaces an unfinished fade, that fade's <paramref name="done"/> is never called.</summary>
    public void FadeTo(float value, float seconds, Action? done = null)
    {
        (_from, _to, _start, _length, _done) = (Value, value, World.Time.WallNow, seconds, done);
        if (seconds <= 0) Finish();
    }

    public void Advance()
    {
        if (_length <= 0) return;
        var share = (World.Time.WallNow - _start) / _length;
        if (share >= 1) Finish();
        else Value = _from + (_to - _from) * (float)share;
    }

    private void Finish()
    {
        Value = _to;
        _length = 0;
        // Cleared first, because the callback may start the next fade.
        var done = _done;
        _done = null;
        if (done is not null) Log.Guard(done, "the end of a fade");
    }
}
