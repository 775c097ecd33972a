namespace Eightfold;

/// <summary>All that a hit brings along. Whoever made it may fill it anew for the next hit: copy it to keep it.</summary>
public sealed class DamageAttacker : IDamage
{
    private StatCollection? _stats;

    /// <summary>Who hits; a trap has nobody.</summary>
    public BaseCharacterController? Unit { get; set; }

    /// <summary>What the lines go by.</summary>
    public StatCollection? StatCollection { get; set; }

    /// <summary>The effects that come with the hit are known by it.</summary>
    public Guid SourceId { get; set; }

    /// <summary>What met the unit, if it was something in the scene.</summary>
    public DamageController? SourceDamageController { get; set; }

    public List<ModifierDamage> ListModifierDamage { get; set; } = [];

    /// <summary>How much of its lines counts: what a strike does is shared out among its hits.</summary>
    public float Share { get; set; } = 1;

    public List<EffectData> ListEffect { get; set; } = [];

    public DamageSource DamageSourceType { get; set; } = DamageSource.Attack;

    public float GetStat(StatType stat) => StatCollection?.GetValue(stat) ?? DefaultStat.Instance.GetStat(stat);

    public DamageAttacker GetDamage(int index) => this;

    /// <summary>Becomes what another one is now. Done again and again, it makes nothing new.</summary>
    public DamageAttacker CopyFrom(DamageAttacker other)
    {
        if (other.StatCollection is not { } stats) return Take(other, null);
        _stats ??= new StatCollection();
        _stats.CopyFrom(stats);
        return Take(other, _stats);
    }

    private DamageAttacker Take(DamageAttacker other, StatCollection? stats)
    {
        (Unit, SourceId, SourceDamageController) = (other.Unit, other.SourceId, other.SourceDamageController);
        (DamageSourceType, Share) = (other.DamageSourceType, other.Share);
        StatCollection = stats;
        ListModifierDamage.Clear();
        ListModifierDamage.AddRange(other.ListModifierDamage);
        ListEffect.Clear();
        ListEffect.AddRange(other.ListEffect);
        return this;
    }
}
