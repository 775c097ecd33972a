namespace Eightfold;

/// <summary>Damage area that can hit units repeatedly while they stay inside: at an interval, or on request.</summary>
public sealed class RepeatingDamageArea : DamageController
{
    private readonly List<BaseCharacterController> _pendingUnits = [];
    private Collider _collider = null!;
    private float _secondsSinceHit;

    /// <summary>Seconds between hits. 0 for a single hit.</summary>
    public float HitIntervalSeconds { get; set; }

    /// <summary>Requests another hit on a unit as soon as the unit can be hurt again.</summary>
    public override void RequestAnotherHit(BaseCharacterController unit) => _pendingUnits.Add(unit);

    protected override void OnCreated()
    {
        base.OnCreated();
        _collider = Object.Get<Collider>()!;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        _secondsSinceHit = 0;
        _pendingUnits.Clear();
    }

    /// <summary>When another hit is due, disables the collider for a moment, so that all contacts begin again.</summary>
    protected override void OnFixedStep()
    {
        _secondsSinceHit += World.Time.Delta;
        if (!_collider.Enabled || !(HitIntervalSeconds > 0 && _secondsSinceHit >= HitIntervalSeconds || RemoveReadyUnit())) return;
        _secondsSinceHit = 0;
        _collider.Enabled = false;
        _collider.Enabled = true;
    }

    private bool RemoveReadyUnit()
    {
        for (var i = 0; i < _pendingUnits.Count; i++)
        {
            var unit = _pendingUnits[i];
            if (unit != null && !unit.CanTakeHits) continue;
            _pendingUnits.RemoveAt(i);
            return unit != null;
        }
        return false;
    }
}
