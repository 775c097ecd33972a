namespace Eightfold;

/// <summary>Part of an enemy's skeleton that takes more damage than the rest.</summary>
public sealed class WeakSpot
{
    private ModifierStat _modifier = new();
    private StatCollection? _modifiedStats;

    /// <summary>Name of the skeleton part.</summary>
    public string PartName { get; set; } = "head";

    /// <summary>Additional damage as a fraction.</summary>
    public float ExtraDamageFraction { get; set; } = 0.4f;

    /// <summary>Called before the damage of a hit is calculated. Lowers the enemy's damage reduction if the hit touches the weak spot.</summary>
    internal void BeforeHit(EnemyController enemy, AttackerDamage hit)
    {
        var stats = enemy.Stats.StatCollection;
        var isHit = hit.SourceHitbox.OrNull()?.Object.Get<Collider>().OrNull()?.Bounds is { } hitBounds
            && enemy.SkeletonAnimation.Part(PartName) is { } part && hitBounds.Overlaps(part.Bounds.Transformed(part.ToWorld));
        if (isHit == (_modifiedStats == stats)) return;
        if (isHit) stats.AddModifier(_modifier = new ModifierStat(StatType.ReduceDamage, CalculationType.Raw, -ExtraDamageFraction));
        else stats.RemoveModifier(_modifier);
        _modifiedStats = isHit ? stats : null;
    }
}
