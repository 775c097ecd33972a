namespace Eightfold;

/// <summary>Toggles an object at a fixed interval. After each activation, the object is hidden first.</summary>
public sealed class Blinker : SceneComponent
{
    private float _remainingSeconds;

    public SceneObject ToggledObject { get; set; } = null!;

    /// <summary>Seconds between two toggles.</summary>
    public float Interval { get; set; } = 0.25f;

    protected override void OnActivated() => (_remainingSeconds, ToggledObject.ActiveSelf) = (Interval, false);

    protected override void OnEveryFrame()
    {
        if ((_remainingSeconds -= World.Time.Delta) > 0) return;
        _remainingSeconds += Interval;
        ToggledObject.ActiveSelf = !ToggledObject.ActiveSelf;
    }
}
