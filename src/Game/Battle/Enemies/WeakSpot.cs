namespace Eightfold;

/// <summary>Part of an enemy's skeleton that takes more damage than the rest.</summary>
public sealed class WeakSpot
{
    private ModifierStat _softness = new();
    private StatCollection? _softened;

    /// <summary>Name of the skeleton part.</summary>
    public string Part { get; set; } = "head";

    /// <summary>Additional damage as a fraction.</summary>
    public float Harm { get; set; } = 0.4f;

    /// <summary>Called before the damage of a hit is calculated. Lowers the enemy's damage reduction if the hit touches the weak spot.</summary>
    internal void Feel(EnemyController enemy, DamageAttacker attacker)
    {
        var stats = enemy.Stat.StatCollection;
        var isMet = attacker.SourceDamageController.OrNull()?.Object.Get<Collider>().OrNull()?.Bounds is { } blow
            && enemy.SkeletonAnimation.Part(Part) is { } part && blow.Overlaps(part.Bounds.Transformed(part.ToWorld));
        if (isMet == (_softened == stats)) return;
        if (isMet) stats.AddModifier(_softness = new ModifierStat(StatType.ReduceDamage, CalculationType.Raw, -Harm));
        else stats.RemoveModifier(_softness);
        _softened = isMet ? stats : null;
    }
}
