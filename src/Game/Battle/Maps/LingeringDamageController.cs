namespace Eightfold;

/// <summary>Burning or poisoned ground. It damages units when they enter it, and every second while they stay.</summary>
public sealed class LingeringDamageController : DamageController
{
    private const float DamageInterval = 1;

    /// <summary>Units in the area, each with the time of its next damage.</summary>
    private readonly List<(BaseCharacterController Unit, double NextDamageAt)> _unitsInside = [];

    public override bool DetectsContacts => true;

    protected override void OnContactBegin(Collider other)
    {
        if (other.IsTrigger && other.Unit() is { } unit && CanHit(unit)) _unitsInside.Add((unit, World.Time.Now));
    }

    protected override void OnContactEnd(Collider other)
    {
        if (other.IsTrigger && other.Unit() is { } unit) _unitsInside.RemoveAll(entry => entry.Unit == unit);
    }

    protected override void OnFixedStep()
    {
        for (var i = 0; i < _unitsInside.Count; i++)
        {
            var (unit, next) = _unitsInside[i];
            // Invulnerable units take the damage as soon as they are vulnerable again.
            if (unit == null || !unit.CanTakeHits || World.Time.Now < next) continue;
            _unitsInside[i] = (unit, World.Time.Now + DamageInterval);
            unit.HitReceiver.Receive(GetDamage(), this);
        }
    }

    protected override void OnDeactivated() => _unitsInside.Clear();
}
