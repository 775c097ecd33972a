namespace Eightfold;

/// <summary>One line of the damage of a hit.</summary>
public sealed class ModifierDamage
{
    public ModifierDamage() { }

    public ModifierDamage(OptElement opt) : this(opt, opt.GetParamValue(OptParamType.Value)) { }

    /// <summary>Raw amounts are whole; a factor keeps what is behind the point.</summary>
    public ModifierDamage(OptElement opt, PlayerParamValue rolled) : this(opt, opt.GetRolledValue(rolled))
    {
        if (CalculationType == CalculationType.Raw) StatValue = MathF.Truncate(StatValue);
    }

    /// <summary>A part of a line: the same with another value, for the unit itself.</summary>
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

    /// <summary>What the line goes by.</summary>
    public StatType StatType { get; set; } = StatType.PhysicalDamage;

    public DamageType DamageType { get; set; } = DamageType.PhysicalDamage;

    /// <summary>How often a hit is of <see cref="TypeRateDamageType"/> instead.</summary>
    public float RateDamageType { get; set; }

    public DamageType TypeRateDamageType { get; set; }

    /// <summary>Raw: the value is the damage. Otherwise it is that much of the stat.</summary>
    public CalculationType CalculationType { get; set; } = CalculationType.PercentMultiplier;

    public StatTarget StatTarget { get; set; }

    public float StatValue { get; set; } = 1;

    /// <summary>Makes it another kind, as often as the rate says.</summary>
    public void SetDamageType(float rate, DamageType target)
    {
        if (RandNumber.Random01() < rate) DamageType = target;
    }

    /// <summary>The kind of the next hit.</summary>
    public DamageType DrawDamageType() => RateDamageType > 0 && RandNumber.Random01() < RateDamageType ? TypeRateDamageType : DamageType;
}
