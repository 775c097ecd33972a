namespace Eightfold;

/// <summary>
/// Damage and status effects of a hit, before the target's defence. The provider may reuse the instance for the next
/// hit, so copy it to keep it.
/// </summary>
public sealed class AttackerDamage : IDamageProvider
{
    private StatCollection? _copiedStats;

    /// <summary>Attacker. Null for traps.</summary>
    public BaseCharacterController? Attacker { get; set; }

    /// <summary>Stats of the attacker, from which the damage is calculated.</summary>
    public StatCollection? StatCollection { get; set; }

    /// <summary>Identifies the source of the status effects that the hit applies.</summary>
    public Guid EffectSourceId { get; set; }

    /// <summary>Hitbox or projectile that hit the target. Null for damage by status effects.</summary>
    public DamageController? SourceHitbox { get; set; }

    public List<ModifierDamage> DamageModifiers { get; set; } = [];

    /// <summary>Fraction of the damage that this hit deals. An attack's damage is divided among its hits.</summary>
    public float DamageFraction { get; set; } = 1;

    public List<EffectData> Effects { get; set; } = [];

    public DamageSource Source { get; set; } = DamageSource.Attack;

    public float GetStat(StatType stat) => StatCollection?.GetValue(stat) ?? DefaultStats.Instance.GetStat(stat);

    public AttackerDamage GetDamage(int index) => this;

    /// <summary>Copies the values of another hit into this instance. Repeated calls don't allocate memory.</summary>
    public AttackerDamage CopyFrom(AttackerDamage other)
    {
        if (other.StatCollection is not { } stats) return CopyFields(other, null);
        _copiedStats ??= new StatCollection();
        _copiedStats.CopyFrom(stats);
        return CopyFields(other, _copiedStats);
    }

    private AttackerDamage CopyFields(AttackerDamage other, StatCollection? stats)
    {
        (Attacker, EffectSourceId, SourceHitbox) = (other.Attacker, other.EffectSourceId, other.SourceHitbox);
        (Source, DamageFraction) = (other.Source, other.DamageFraction);
        StatCollection = stats;
        DamageModifiers.Clear();
        DamageModifiers.AddRange(other.DamageModifiers);
        Effects.Clear();
        Effects.AddRange(other.Effects);
        return this;
    }
}
