namespace Eightfold;

/// <summary>Damage area that can hit units repeatedly while they stay inside: at an interval, or on request.</summary>
public sealed class RepeatingDamageArea : DamageController
{
    private readonly List<BaseCharacterController> _pendingUnits = [];
    private Collider _collider = null!;
    private float _secondsSinceHit;
    private bool _isColliderPaused;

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
        if (_isColliderPaused) EnableCollider();
    }

    /// <summary>When another hit is due, disables the collider for one step, so that all contacts begin again.</summary>
    protected override void OnFixedStep()
    {
        _secondsSinceHit += World.Time.Delta;
        if (_isColliderPaused) EnableCollider();
        else if (_collider.Enabled && (HitIntervalSeconds > 0 && _secondsSinceHit >= HitIntervalSeconds || RemoveReadyUnit()))
            (_secondsSinceHit, _isColliderPaused, _collider.Enabled) = (0, true, false);
    }

    private void EnableCollider() => (_isColliderPaused, _collider.Enabled) = (false, true);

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
