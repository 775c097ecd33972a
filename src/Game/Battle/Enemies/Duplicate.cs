namespace Eightfold;

/// <summary>A double of the unit appears where it was. It can do less, hurts less, and goes by itself.</summary>
public sealed class Duplicate : Cue
{
    private EnemyController? _last;
    private Guid _life;

    /// <summary>How it comes.</summary>
    public string Appear { get; set; } = "appear";

    /// <summary>By which it can be told from the true one.</summary>
    public string Skin { get; set; } = "clone";

    /// <summary>So little is there of it: what stands behind it is seen through it.</summary>
    public float Alpha { get; set; } = 0.66f;

    public float Seconds { get; set; } = 30;

    /// <summary>Of the true one's.</summary>
    public float Health { get; set; } = 0.1f;

    /// <inheritdoc cref="Health"/>
    public float Strength { get; set; } = 0.2f;

    /// <summary>There is never more than one.</summary>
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
