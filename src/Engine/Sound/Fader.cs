namespace Eightfold.Engine;

/// <summary>A value that fades to a target, in wall-clock time, because sound continues during a hitch.</summary>
internal sealed class Fader(float value)
{
    private float _startValue = value;
    private float _targetValue = value;
    private double _startTime;
    private float _seconds;
    private Action? _onFinished;

    public float Value { get; private set; } = value;

    /// <summary>Starts a fade. If it replaces an unfinished fade, that fade's <paramref name="onFinished"/> is never called.</summary>
    public void FadeTo(float value, float seconds, Action? onFinished = null)
    {
        (_startValue, _targetValue, _startTime, _seconds, _onFinished) = (Value, value, World.Time.WallNow, seconds, onFinished);
        if (seconds <= 0) Finish();
    }

    public void Advance()
    {
        if (_seconds <= 0) return;
        var progress = (World.Time.WallNow - _startTime) / _seconds;
        if (progress >= 1) Finish();
        else Value = _startValue + (_targetValue - _startValue) * (float)progress;
    }

    private void Finish()
    {
        Value = _targetValue;
        _seconds = 0;
        // Cleared first, because the callback may start the next fade.
        var onFinished = _onFinished;
        _onFinished = null;
        if (onFinished is not null) Log.Guard(onFinished, "callback of a fade");
    }
}
