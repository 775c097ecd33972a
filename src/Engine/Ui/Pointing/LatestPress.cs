namespace Eightfold.Engine;

/// <summary>Who presses twice at once, by whatever means, means what was there the first time, not what has taken its place.</summary>
internal struct LatestPress
{
    /// <summary>In seconds. Whoever takes longer may know what comes, as on the way back through several screens.</summary>
    private const double LongestDouble = 0.3;

    private Control? _control;
    private double _at;

    public void Note(Control? control) => (_control, _at) = (control, World.Time.RealNow);

    /// <summary>A press on this one now is only the second half of the latest.</summary>
    public readonly bool IsRepeatedOn(Control? control) =>
        _control is not null && World.Time.RealNow < _at + LongestDouble && (!ReferenceEquals(control, _control) || _control.OncePerDoubleClick);
}
