namespace Eightfold;

/// <summary>One component of the damage of a hit.</summary>
public sealed class ModifierDamage
{
    public ModifierDamage() { }

    public ModifierDamage(OptElement opt) : this(opt, opt.GetParamValue(OptParamType.Value)) { }

    /// <summary>
    /// Creates the component with the values that were rolled for the player's item. Raw amounts are truncated to whole
    /// numbers, factors aren't.
    /// </summary>
    public ModifierDamage(OptElement opt, PlayerParamValue rolled) : this(opt, opt.GetRolledValue(rolled))
    {
        if (CalculationType == CalculationType.Raw) StatValue = MathF.Truncate(StatValue);
    }

    /// <summary>Copies a component with another value. <see cref="AffectType"/> isn't copied, so the copy applies to the unit itself.</summary>
    public ModifierDamage(ModifierDamage origin, float value)
    {
        (AffectId, StatType, CalculationType, StatTarget, StatValue) = (origin.AffectId, origin.StatType, origin.CalculationType, origin.StatTarget, value);
        (DamageType, RateDamageType, TypeRateDamageType) = (origin.DamageType, origin.RateDamageType, origin.TypeRateDamageType);
    }

    private ModifierDamage(OptElement opt, float value)
    {
        DamageType = (DamageType)opt.GetParamInt(OptParamType.DamageType);
        RateDamageType = opt.GetParamValue(OptParamType.RateDamageType);
        TypeRateDamageType = (DamageType)opt.GetParamInt(OptParamType.TypeRateDamageType);
        AffectType = (AffectType)opt.GetParamInt(OptParamType.AffectType);
        AffectId = opt.GetParamInt(OptParamType.AffectId);
        StatType = (StatType)opt.GetParamInt(OptParamType.StatId);
        CalculationType = (CalculationType)opt.GetParamInt(OptParamType.Calculation);
        StatTarget = (StatTarget)opt.GetParamInt(OptParamType.StatTarget);
        StatValue = value;
    }

    public AffectType AffectType { get; set; }

    public int AffectId { get; set; }

    /// <summary>Stat that the damage is based on.</summary>
    public StatType StatType { get; set; } = StatType.PhysicalDamage;

    public DamageType DamageType { get; set; } = DamageType.PhysicalDamage;

    /// <summary>Probability that a hit has <see cref="TypeRateDamageType"/> instead, from 0 to 1.</summary>
    public float RateDamageType { get; set; }

    public DamageType TypeRateDamageType { get; set; }

    /// <summary>For a raw calculation, <see cref="StatValue"/> is the damage. Otherwise it's a factor of the stat.</summary>
    public CalculationType CalculationType { get; set; } = CalculationType.PercentMultiplier;

    public StatTarget StatTarget { get; set; }

    public float StatValue { get; set; } = 1;

    /// <summary>Changes the damage type with a probability from 0 to 1.</summary>
    public void SetDamageType(float rate, DamageType target)
    {
        if (RandNumber.Random01() < rate) DamageType = target;
    }

    /// <summary>Draws the damage type of the next hit.</summary>
    public DamageType DrawDamageType() => RateDamageType > 0 && RandNumber.Random01() < RateDamageType ? TypeRateDamageType : DamageType;
}
