namespace Eightfold;

/// <summary>Ground that burns or is poisoned: it hurts a hero as he steps in, and again each second that he stays.</summary>
public sealed class LingeringDamageController : DamageController
{
    private const float Second = 1;

    /// <summary>Who stands in it, and when he is hurt next.</summary>
    private readonly List<(BaseCharacterController Unit, double Next)> _inside = [];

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
            // Who can't be hurt now is hurt as soon as he can.
            if (unit == null || !unit.TakesHits || World.Time.Now < next) continue;
            _inside[i] = (unit, World.Time.Now + Second);
            unit.TakeDamage.Execute(GetDamage(), this);
        }
    }

    protected override void OnDeactivated() => _inside.Clear();
}
