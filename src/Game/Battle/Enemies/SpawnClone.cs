namespace Eightfold;

/// <summary>
/// Spawns a clone of the enemy at its position. The clone has less health and damage, can't use all skills, and
/// disappears after some time.
/// </summary>
public sealed class SpawnClone : AttackAction
{
    private EnemyController? _clone;

    /// <summary>Unit id of the clone. The object gets another one when the pool reuses it for another enemy.</summary>
    private Guid _cloneGuid;

    /// <summary>Entrance animation of the clone.</summary>
    public string AppearAnimation { get; set; } = "appear";

    /// <summary>Skin by which the player can tell the clone from the original.</summary>
    public string Skin { get; set; } = "clone";

    /// <summary>Opacity of the clone.</summary>
    public float Alpha { get; set; } = 0.66f;

    public float LifetimeSeconds { get; set; } = 30;

    /// <summary>Maximum health of the clone as a fraction of the original's.</summary>
    public float HealthFraction { get; set; } = 0.1f;

    /// <summary>Damage of the clone as a fraction of the original's.</summary>
    public float DamageFraction { get; set; } = 0.2f;

    /// <summary>Whether a clone is alive. There is never more than one.</summary>
    public bool IsCloneAlive => _clone.OrNull() is { State.IsDead: false } clone && clone.UnitGuid == _cloneGuid && clone.Object.IsActive;

    protected internal override bool IsRedundant => IsCloneAlive;

    protected internal override void Execute(AttackRunner attack)
    {
        if (IsCloneAlive || attack.Unit.OrNull() is not EnemyController unit) return;
        var clone = unit.SpawnAlly((EnemyIdEnum)unit.Id, unit.Level, unit.Position2D, countsForVictory: false, isClone: true);
        (_clone, _cloneGuid) = (clone, clone.UnitGuid);
        clone.SkeletonAnimation.ApplySkins(Skin);
        clone.SkeletonAnimation.Alpha = Alpha;
        clone.Animator.SetAnimation(UnitAnimator.AppearTrack, AppearAnimation);
        clone.Stats.Health.ReplaceMax(unit.Stats.Health.Max * HealthFraction);
        foreach (var stat in (ReadOnlySpan<StatType>)[StatType.PhysicalDamage, StatType.MagicalDamage])
            clone.Stats.StatCollection.AddModifier(new ModifierStat(stat, CalculationType.PercentMultiplier, DamageFraction - 1));
        clone.RunIfAliveAfter(LifetimeSeconds, () => clone.OnDead(default));
    }
}
