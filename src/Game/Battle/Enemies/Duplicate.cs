namespace Eightfold;

/// <summary>
/// Spawns a clone of the enemy at its position. The clone has less health and damage, can't use all skills, and
/// disappears after some time.
/// </summary>
public sealed class Duplicate : Cue
{
    private EnemyController? _last;
    private Guid _life;

    /// <summary>Entrance animation of the clone.</summary>
    public string Appear { get; set; } = "appear";

    /// <summary>Skin by which the player can tell the clone from the original.</summary>
    public string Skin { get; set; } = "clone";

    /// <summary>Opacity of the clone.</summary>
    public float Alpha { get; set; } = 0.66f;

    public float Seconds { get; set; } = 30;

    /// <summary>As a fraction of the original's.</summary>
    public float Health { get; set; } = 0.1f;

    /// <inheritdoc cref="Health"/>
    public float Strength { get; set; } = 0.2f;

    /// <summary>Whether a clone is alive. There is never more than one.</summary>
    public bool IsOut => _last.OrNull() is { State.IsDead: false } last && last.UnitGuid == _life && last.Object.IsActive;

    protected internal override bool IsInVain => IsOut;

    protected internal override void Do(StrikePlayer strike)
    {
        if (IsOut || strike.Unit.OrNull() is not EnemyController unit) return;
        var other = unit.Bring((EnemyIdEnum)unit.Id, unit.Level, unit.Position2D, counts: false, isDouble: true);
        (_last, _life) = (other, other.UnitGuid);
        other.SkeletonAnimation.Wear(Skin);
        other.SkeletonAnimation.Alpha = Alpha;
        other.SpineController.SetAnimation(SpineController.AppearTrack, Appear);
        other.Stat.Health.ChangeHealthTotal(unit.Stat.Health.Max * Health);
        foreach (var stat in (ReadOnlySpan<StatType>)[StatType.PhysicalDamage, StatType.MagicalDamage])
            other.Stat.StatCollection.AddModifier(new ModifierStat(stat, CalculationType.PercentMultiplier, Strength - 1));
        other.IfAliveAfter(Seconds, () => other.OnDead(default));
    }
}
