namespace Eightfold;

/// <summary>Toggles an object at a fixed interval. After each activation, the object is hidden first.</summary>
public sealed class Blinking : SceneComponent
{
    private float _left;

    public SceneObject Blinks { get; set; } = null!;

    /// <summary>Seconds between two toggles.</summary>
    public float Interval { get; set; } = 0.25f;

    protected override void OnActivated() => (_left, Blinks.ActiveSelf) = (Interval, false);

    protected override void OnEveryFrame()
    {
        if ((_left -= World.Time.Delta) > 0) return;
        _left += Interval;
        Blinks.ActiveSelf = !Blinks.ActiveSelf;
    }
}
