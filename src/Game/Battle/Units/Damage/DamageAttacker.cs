namespace Eightfold;

/// <summary>All that a hit brings along.</summary>
public sealed class DamageAttacker : IDamage
{
    /// <summary>Who hits; a trap has nobody.</summary>
    public BaseCharacterController? Unit { get; set; }

    /// <summary>What the lines go by.</summary>
    public StatCollection? StatCollection { get; set; }

    public Guid SourceId { get; set; }

    public List<ModifierDamage> ListModifierDamage { get; set; } = [];

    public List<EffectData> ListEffect { get; set; } = [];

    public DamageSource DamageSourceType { get; set; } = DamageSource.Attack;

    public DamageAttacker GetDamage(int index) => this;
}
