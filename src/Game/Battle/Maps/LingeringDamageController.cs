namespace Eightfold;

/// <summary>Burning or poisoned ground. It damages units when they enter it, and every second while they stay.</summary>
public sealed class LingeringDamageController : DamageController
{
    private const float Second = 1;

    /// <summary>Units in the area, each with the time of its next damage.</summary>
    private readonly List<(BaseCharacterController Unit, double NextDamageAt)> _inside = [];

    public override bool IsPersistentAoe => true;

    protected override void OnContactBegin(Collider other)
    {
        if (other.IsTrigger && other.Unit() is { } unit && CanHit(unit)) _inside.Add((unit, World.Time.Now));
    }

    protected override void OnContactEnd(Collider other)
    {
        if (other.IsTrigger && other.Unit() is { } unit) _inside.RemoveAll(one => one.Unit == unit);
    }

    protected override void OnFixedStep()
    {
        for (var i = 0; i < _inside.Count; i++)
        {
            var (unit, next) = _inside[i];
            // Invulnerable units take the damage as soon as they are vulnerable again.
            if (unit == null || !unit.TakesHits || World.Time.Now < next) continue;
            _inside[i] = (unit, World.Time.Now + Second);
            unit.TakeDamage.Execute(GetDamage(), this);
        }
    }

    protected override void OnDeactivated() => _inside.Clear();
}
