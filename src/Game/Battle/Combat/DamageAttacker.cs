namespace Eightfold;

/// <summary>All that a hit brings along. Whoever made it may fill it anew for the next hit: clone it to keep it.</summary>
public sealed class DamageAttacker : IDamage
{
    /// <summary>Who hits; a trap has nobody.</summary>
    public BaseCharacterController? Unit { get; set; }

    /// <summary>What the lines go by.</summary>
    public StatCollection? StatCollection { get; set; }

    /// <summary>The effects that come with the hit are known by it.</summary>
    public Guid SourceId { get; set; }

    /// <summary>What met the unit, if it was something in the scene.</summary>
    public DamageController? SourceDamageController { get; set; }

    public List<ModifierDamage> ListModifierDamage { get; set; } = [];

    public List<EffectData> ListEffect { get; set; } = [];

    public DamageSource DamageSourceType { get; set; } = DamageSource.Attack;

    public float GetStat(StatType stat) => StatCollection?.GetValue(stat) ?? DefaultStat.Instance.GetStat(stat);

    public DamageAttacker GetDamage(int index) => this;

    /// <summary>With lists and stats of its own.</summary>
    public DamageAttacker Clone() => new DamageAttacker().CopyFrom(this);

    /// <summary>Becomes what another one is now. A clone that does it again and again makes nothing new.</summary>
    public DamageAttacker CopyFrom(DamageAttacker other)
    {
        (Unit, SourceId, SourceDamageController, DamageSourceType) = (other.Unit, other.SourceId, other.SourceDamageController, other.DamageSourceType);
        if (other.StatCollection is { } stats) (StatCollection ??= new StatCollection()).CopyFrom(stats);
        else StatCollection = null;
        ListModifierDamage.Clear();
        ListModifierDamage.AddRange(other.ListModifierDamage);
        ListEffect.Clear();
        ListEffect.AddRange(other.ListEffect);
        return this;
    }
}
