namespace Eightfold;

/// <summary>A part of an enemy's figure: what meets it hurts more than elsewhere.</summary>
public sealed class WeakSpot
{
    private ModifierStat _softness = new();
    private StatCollection? _softened;

    /// <summary>Of the drawing.</summary>
    public string Part { get; set; } = "head";

    /// <summary>By how much, as a share.</summary>
    public float Harm { get; set; } = 0.4f;

    /// <summary>A hit is about to be reckoned.</summary>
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
