namespace Eightfold;

/// <summary>Switches something on and off by turns, beginning with off: each time it begins anew.</summary>
public sealed class Blinking : SceneComponent
{
    private float _left;

    public SceneObject Blinks { get; set; } = null!;

    /// <summary>Seconds for which it is off, and then on.</summary>
    public float Interval { get; set; } = 0.25f;

    protected override void OnActivated() => (_left, Blinks.ActiveSelf) = (Interval, false);

    protected override void OnEveryFrame()
    {
        if ((_left -= World.Time.Delta) > 0) return;
        _left += Interval;
        Blinks.ActiveSelf = !Blinks.ActiveSelf;
    }
}
