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

    /// <summary>A part of another line; it is for the unit itself.</summary>
    public ModifierDamage(ModifierDamage origin, float value)
    {
        (AffectId, StatType, DamageType) = (origin.AffectId, origin.StatType, origin.DamageType);
        (CalculationType, StatTarget, StatValue) = (origin.CalculationType, origin.StatTarget, value);
    }

    private ModifierDamage(OptElement opt, float value)
    {
        ComputeDamageType(opt);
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

    /// <summary>Raw: the value is the damage. Otherwise it is that much of the stat.</summary>
    public CalculationType CalculationType { get; set; } = CalculationType.PercentMultiplier;

    public StatTarget StatTarget { get; set; }

    public float StatValue { get; set; } = 1;

    /// <summary>Makes it another kind of damage, at times.</summary>
    public void SetDamageType(float rate, DamageType target)
    {
        // The lot is drawn in any case, so that recorded battles run the same.
        if (RandNumber.Random01() < rate) DamageType = target;
    }

    private void ComputeDamageType(OptElement opt)
    {
        DamageType = (DamageType)opt.GetParamInt(OptParamType.DamageType);
        SetDamageType(opt.GetParamValue(OptParamType.RateDamageType), (DamageType)opt.GetParamInt(OptParamType.TypeRateDamageType));
    }
}
