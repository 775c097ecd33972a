namespace Eightfold;

/// <summary>A change of one stat. It is known by its identity: what was added is what is removed.</summary>
public sealed class ModifierStat
{
    /// <summary>The affect id of what is for every receiver of its kind.</summary>
    public const int Everybody = -1;

    public ModifierStat() { }

    public ModifierStat(AffectType affectType, int statId, CalculationType calculationType, float value, int affectId = Everybody) =>
        (AffectType, StatId, CalculationType, Value, AffectId) = (affectType, statId, calculationType, value, affectId);

    public ModifierStat(StatType stat, CalculationType calculationType, float value)
        : this(AffectType.Player, (int)stat, calculationType, value) { }

    public ModifierStat(ModifierStat origin, float value)
        : this(origin.AffectType, origin.StatId, origin.CalculationType, value, origin.AffectId) { }

    public ModifierStat(OptElement opt) => Read(opt);

    public ModifierStat(OptElement opt, PlayerParamValue rolled) : this(opt) => Value = opt.GetRolledValue(rolled);

    public AffectType AffectType { get; set; }

    /// <summary>A skill's id, or <see cref="Everybody"/>.</summary>
    public int AffectId { get; set; } = Everybody;

    /// <summary>A <see cref="StatType"/>, or a stat of a skill where it is for skills.</summary>
    public int StatId { get; set; }

    public CalculationType CalculationType { get; set; }

    /// <summary>Where it is a share: 0.1 for 10 %.</summary>
    public float Value { get; set; }

    /// <summary>Becomes what an option says.</summary>
    public void Read(OptElement opt)
    {
        (AffectType, AffectId) = ((AffectType)opt.GetParamInt(OptParamType.AffectType), opt.GetParamInt(OptParamType.AffectId));
        (StatId, CalculationType) = (opt.GetParamInt(OptParamType.StatId), (CalculationType)opt.GetParamInt(OptParamType.Calculation));
        Value = opt.GetParamValue(OptParamType.Value);
    }

    public ModifierStat Clone() => new(this, Value);

    /// <summary>A value of this modifier as players read it.</summary>
    public string ToStringValue(float value) => CalculationType == CalculationType.Raw
        ? value.ToString(Text.Culture)
        : (value * 100).ToString("0", Text.Culture) + "%";
}
