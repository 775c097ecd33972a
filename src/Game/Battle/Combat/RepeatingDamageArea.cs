namespace Eightfold;

/// <summary>
/// Damage area that hits units when they enter, and can hit them repeatedly while they stay inside: fire, poisoned ground.
/// Invulnerable units are hit as soon as they are vulnerable again.
/// </summary>
public sealed class RepeatingDamageArea : DamageController
{
    /// <summary>Seconds after a hit in which a unit that enters the area again counts as having stayed inside.</summary>
    private const float KnockbackSeconds = 0.25f;

    /// <summary>Units in the area, each with the time since its last hit. Null if another hit is due.</summary>
    private readonly List<(BaseCharacterController Unit, float? SecondsSinceHit)> _unitsInside = [];

    /// <summary>Unit that was hit last, and the time of that hit, which can push the unit out of the area for a moment.</summary>
    private (BaseCharacterController? Unit, double Time) _lastHit;

    /// <summary>Seconds between two hits on a unit. 0 for a single hit.</summary>
    public float HitIntervalSeconds { get; set; }

    public override bool DetectsContacts => true;

    /// <summary>Requests another hit on a unit as soon as the unit can be hurt again.</summary>
    public override void RequestAnotherHit(BaseCharacterController unit)
    {
        for (var i = 0; i < _unitsInside.Count; i++)
            if (_unitsInside[i].Unit == unit)
                _unitsInside[i] = (unit, null);
    }

    protected override void OnContactBegin(Collider other)
    {
        if (!other.IsTrigger || other.Unit() is not { } unit) return;
        var secondsSinceLastHit = (float)(World.Time.Now - _lastHit.Time);
        _unitsInside.Add((unit, unit == _lastHit.Unit && secondsSinceLastHit < KnockbackSeconds ? secondsSinceLastHit : null));
        HitIfDue(_unitsInside.Count - 1);
    }

    protected override void OnContactEnd(Collider other)
    {
        if (!other.IsTrigger || other.Unit() is not { } unit) return;
        for (var i = _unitsInside.Count - 1; i >= 0; i--)
            if (_unitsInside[i].Unit == unit)
                _unitsInside.RemoveAt(i);
    }

    protected override void OnFixedStep()
    {
        for (var i = 0; i < _unitsInside.Count; i++)
        {
            _unitsInside[i] = (_unitsInside[i].Unit, _unitsInside[i].SecondsSinceHit + World.Time.Delta);
            HitIfDue(i);
        }
    }

    protected override void OnDeactivated()
    {
        _unitsInside.Clear();
        _lastHit = default;
    }

    private void HitIfDue(int index)
    {
        var (unit, seconds) = _unitsInside[index];
        if (seconds is { } time && (HitIntervalSeconds == 0 || time < HitIntervalSeconds) || unit == null || !unit.CanTakeHits || !CanHit(unit)) return;
        // After a dash, the hero's body is disabled for a step. Then the hero enters the area again.
        if (unit.Links.HitCollider.OrNull() is { Enabled: false }) return;
        _unitsInside[index] = (unit, 0);
        _lastHit = (unit, World.Time.Now);
        unit.HitReceiver.Receive(GetDamage(), this);
    }
}
