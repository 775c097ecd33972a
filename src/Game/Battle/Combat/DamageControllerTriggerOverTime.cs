namespace Eightfold;

/// <summary>Hurts whoever stays in it again and again.</summary>
public sealed class DamageControllerTriggerOverTime : DamageController
{
    private Collider _collider = null!;
    private float _sinceHit;

    /// <summary>Seconds from one hit to the next.</summary>
    public float TickTime { get; set; } = 0.5f;

    protected override void OnCreated()
    {
        base.OnCreated();
        _collider = Object.Get<Collider>()!;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        _sinceHit = 0;
    }

    /// <summary>Off for a moment, it meets everybody anew.</summary>
    protected override void OnFixedStep()
    {
        _sinceHit += World.Time.Delta;
        if (!_collider.Enabled) _collider.Enabled = true;
        else if (_sinceHit >= TickTime) (_sinceHit, _collider.Enabled) = (0, false);
    }
}
