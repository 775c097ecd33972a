namespace Eightfold;

/// <summary>One component of the damage of a hit.</summary>
public sealed class ModifierDamage
{
    public ModifierDamage() { }

    public ModifierDamage(ModifierElement element) : this(element, element.GetParamValue(ModifierParam.Value)) { }

    /// <summary>
    /// Creates the component with the values that were rolled for the player's item. Raw amounts are truncated to whole
    /// numbers, factors aren't.
    /// </summary>
    public ModifierDamage(ModifierElement element, RolledModifierElement rolled) : this(element, element.GetRolledValue(rolled))
    {
        if (CalculationType == CalculationType.Raw) StatValue = MathF.Truncate(StatValue);
    }

    /// <summary>Copies a component with another value. The copy always applies to the unit itself.</summary>
    public ModifierDamage(ModifierDamage origin, float value)
    {
        AffectedSkillId = origin.AffectedSkillId;
        StatType = origin.StatType;
        CalculationType = origin.CalculationType;
        StatTarget = origin.StatTarget;
        StatValue = value;
        DamageType = origin.DamageType;
        AlternativeTypeChance = origin.AlternativeTypeChance;
        AlternativeDamageType = origin.AlternativeDamageType;
    }

    private ModifierDamage(ModifierElement element, float value)
    {
        DamageType = (DamageType)element.GetParamInt(ModifierParam.DamageType);
        AlternativeTypeChance = element.GetParamValue(ModifierParam.RateDamageType);
        AlternativeDamageType = (DamageType)element.GetParamInt(ModifierParam.TypeRateDamageType);
        AffectType = (AffectType)element.GetParamInt(ModifierParam.AffectType);
        AffectedSkillId = element.GetParamInt(ModifierParam.AffectId);
        StatType = (StatType)element.GetParamInt(ModifierParam.StatId);
        CalculationType = (CalculationType)element.GetParamInt(ModifierParam.Calculation);
        StatTarget = (StatTarget)element.GetParamInt(ModifierParam.StatTarget);
        StatValue = value;
    }

    /// <summary>Whether the component applies to the unit itself, to its skills or to its attacks.</summary>
    public AffectType AffectType { get; set; }

    /// <summary>Id of the affected skill; −1 for all.</summary>
    public int AffectedSkillId { get; set; }

    /// <summary>Stat that the damage is based on.</summary>
    public StatType StatType { get; set; } = StatType.PhysicalDamage;

    public DamageType DamageType { get; set; } = DamageType.PhysicalDamage;

    /// <summary>Probability that a hit has <see cref="AlternativeDamageType"/> instead, from 0 to 1.</summary>
    public float AlternativeTypeChance { get; set; }

    public DamageType AlternativeDamageType { get; set; }

    public CalculationType CalculationType { get; set; } = CalculationType.PercentMultiplier;

    /// <summary>Owner of the stat in <see cref="StatType"/>: the attacker or the defender.</summary>
    public StatTarget StatTarget { get; set; }

    /// <summary>The damage itself if <see cref="CalculationType"/> is raw. Otherwise a factor of the stat.</summary>
    public float StatValue { get; set; } = 1;

    /// <summary>Changes the damage type with a probability from 0 to 1.</summary>
    public void SetDamageType(float chance, DamageType newType)
    {
        if (RandNumber.Random01() < chance) DamageType = newType;
    }

    /// <summary>Draws the damage type of the next hit.</summary>
    public DamageType RollDamageType() => AlternativeTypeChance > 0 && RandNumber.Random01() < AlternativeTypeChance ? AlternativeDamageType : DamageType;
}
