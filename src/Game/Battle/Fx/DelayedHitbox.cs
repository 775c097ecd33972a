namespace Eightfold;

/// <summary>Activates the object's hitbox after a delay. Until then, the effect only shows a warning.</summary>
public sealed class DelayedHitbox : SceneComponent
{
    private Collider _hitbox = null!;
    private float _elapsedSeconds;

    /// <summary>Seconds until the hitbox becomes active.</summary>
    public float Delay { get; set; }

    /// <summary>Seconds for which the hitbox is active.</summary>
    public float ActiveSeconds { get; set; } = 0.2f;

    protected override void OnCreated() => _hitbox = Object.Get<Collider>()!;

    protected override void OnActivated() => (_elapsedSeconds, _hitbox.Enabled) = (0, false);

    protected override void OnFixedStep()
    {
        _elapsedSeconds += World.Time.Delta;
        _hitbox.Enabled = _elapsedSeconds >= Delay && _elapsedSeconds < Delay + ActiveSeconds;
    }
}
