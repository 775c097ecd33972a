namespace Eightfold;

/// <summary>
/// Damage and status effects of a hit, before the target's defence. The provider may reuse the instance for the next
/// hit, so copy it to keep it.
/// </summary>
public sealed class DamageAttacker : IDamage
{
    private StatCollection? _copiedStats;

    /// <summary>Attacker. Null for traps.</summary>
    public BaseCharacterController? Unit { get; set; }

    /// <summary>Stats of the attacker, from which the damage is calculated.</summary>
    public StatCollection? StatCollection { get; set; }

    /// <summary>Identifies the status effects that the hit applies.</summary>
    public Guid SourceId { get; set; }

    /// <summary>Object that hit the unit. Null for damage by status effects.</summary>
    public DamageController? SourceDamageController { get; set; }

    public List<ModifierDamage> ListModifierDamage { get; set; } = [];

    /// <summary>Fraction of the damage that this hit deals. An attack's damage is divided among its hits.</summary>
    public float DamageFraction { get; set; } = 1;

    public List<EffectData> ListEffect { get; set; } = [];

    public DamageSource DamageSourceType { get; set; } = DamageSource.Attack;

    public float GetStat(StatType stat) => StatCollection?.GetValue(stat) ?? DefaultStat.Instance.GetStat(stat);

    public DamageAttacker GetDamage(int index) => this;

    /// <summary>Copies the values of another hit into this instance. Repeated calls don't allocate memory.</summary>
    public DamageAttacker CopyFrom(DamageAttacker other)
    {
        if (other.StatCollection is not { } stats) return CopyFields(other, null);
        _copiedStats ??= new StatCollection();
        _copiedStats.CopyFrom(stats);
        return CopyFields(other, _copiedStats);
    }

    private DamageAttacker CopyFields(DamageAttacker other, StatCollection? stats)
    {
        (Unit, SourceId, SourceDamageController) = (other.Unit, other.SourceId, other.SourceDamageController);
        (DamageSourceType, DamageFraction) = (other.DamageSourceType, other.DamageFraction);
        StatCollection = stats;
        ListModifierDamage.Clear();
        ListModifierDamage.AddRange(other.ListModifierDamage);
        ListEffect.Clear();
        ListEffect.AddRange(other.ListEffect);
        return this;
    }
}
