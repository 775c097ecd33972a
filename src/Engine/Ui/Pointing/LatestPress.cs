namespace Eightfold.Engine;

/// <summary>
/// Detects double presses by pointer or key, so that the second press isn't applied to a control that has just replaced
/// the first one.
/// </summary>
internal struct LatestPress
{
    /// <summary>Maximum time between both presses, in seconds. Slower ones are deliberate, as when going back through several screens.</summary>
    private const double MaxDoublePressSeconds = 0.3;

    private Control? _control;
    private double _time;

    public void Record(Control? control) => (_control, _time) = (control, World.Time.UnscaledNow);

    /// <summary>Whether a press on this control now would be the unwanted second half of a double press.</summary>
    public readonly bool IsDoublePressOn(Control? control) =>
        _control is not null && World.Time.UnscaledNow < _time + MaxDoublePressSeconds && (!ReferenceEquals(control, _control) || _control.IgnoresDoubleClicks);
}
