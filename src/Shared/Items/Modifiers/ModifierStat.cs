namespace Eightfold;

/// <summary>A change of one stat. Modifiers are compared by reference: remove the same instance that was added.</summary>
public sealed class ModifierStat
{
    /// <summary>Value of <see cref="AffectId"/> for all skills.</summary>
    public const int AllReceivers = -1;

    public ModifierStat() { }

    public ModifierStat(AffectType affectType, int statId, CalculationType calculationType, float value, int affectId = AllReceivers) =>
        (AffectType, StatId, CalculationType, Value, AffectId) = (affectType, statId, calculationType, value, affectId);

    public ModifierStat(StatType stat, CalculationType calculationType, float value)
        : this(AffectType.Player, (int)stat, calculationType, value) { }

    public ModifierStat(ModifierStat origin, float value)
        : this(origin.AffectType, origin.StatId, origin.CalculationType, value, origin.AffectId) { }

    public ModifierStat(OptElement opt) => CopyFrom(opt);

    public ModifierStat(OptElement opt, PlayerParamValue rolled) : this(opt) => Value = opt.GetRolledValue(rolled);

    public AffectType AffectType { get; set; }

    /// <summary>A skill's id, or <see cref="AllReceivers"/>.</summary>
    public int AffectId { get; set; } = AllReceivers;

    /// <summary>A <see cref="StatType"/>; for skills, one of their own stats.</summary>
    public int StatId { get; set; }

    public CalculationType CalculationType { get; set; }

    /// <summary>Amount or fraction, depending on the calculation: 0.1 is 10 %.</summary>
    public float Value { get; set; }

    /// <summary>Copies the values of a modifier element.</summary>
    public void CopyFrom(OptElement opt)
    {
        (AffectType, AffectId) = ((AffectType)opt.GetParamInt(OptParamType.AffectType), opt.GetParamInt(OptParamType.AffectId));
        (StatId, CalculationType) = (opt.GetParamInt(OptParamType.StatId), (CalculationType)opt.GetParamInt(OptParamType.Calculation));
        Value = opt.GetParamValue(OptParamType.Value);
    }

    public ModifierStat Clone() => new(this, Value);

    /// <summary>Formats a value of this modifier for display.</summary>
    public string ToStringValue(float value) => CalculationType == CalculationType.Raw
        ? value.ToString(Text.Culture)
        : (value * 100).ToString("0", Text.Culture) + "%";
}
