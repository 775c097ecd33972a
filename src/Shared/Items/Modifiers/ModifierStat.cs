namespace Eightfold;

/// <summary>A change of one stat. Modifiers are compared by reference: remove the same instance that was added.</summary>
public sealed class ModifierStat
{
    /// <summary>Value of <see cref="AffectedSkillId"/> for all skills.</summary>
    public const int AllSkills = -1;

    public ModifierStat() { }

    public ModifierStat(AffectType affectType, int statId, CalculationType calculationType, float value, int affectedSkillId = AllSkills) =>
        (AffectType, StatId, CalculationType, Value, AffectedSkillId) = (affectType, statId, calculationType, value, affectedSkillId);

    public ModifierStat(StatType stat, CalculationType calculationType, float value)
        : this(AffectType.Player, (int)stat, calculationType, value) { }

    public ModifierStat(ModifierStat origin, float value)
        : this(origin.AffectType, origin.StatId, origin.CalculationType, value, origin.AffectedSkillId) { }

    public ModifierStat(ModifierElement element) => CopyFrom(element);

    public ModifierStat(ModifierElement element, RolledModifierElement rolled) : this(element) => Value = element.GetRolledValue(rolled);

    public AffectType AffectType { get; set; }

    /// <summary>A skill's id, or <see cref="AllSkills"/>.</summary>
    public int AffectedSkillId { get; set; } = AllSkills;

    /// <summary>A <see cref="StatType"/>; for skills, one of their own stats.</summary>
    public int StatId { get; set; }

    public CalculationType CalculationType { get; set; }

    /// <summary>Amount or fraction, depending on the calculation: 0.1 is 10 %.</summary>
    public float Value { get; set; }

    /// <summary>Copies the values of a modifier element.</summary>
    public void CopyFrom(ModifierElement element)
    {
        (AffectType, AffectedSkillId) = ((AffectType)element.GetParamInt(ModifierParam.AffectType), element.GetParamInt(ModifierParam.AffectId));
        (StatId, CalculationType) = (element.GetParamInt(ModifierParam.StatId), (CalculationType)element.GetParamInt(ModifierParam.Calculation));
        Value = element.GetParamValue(ModifierParam.Value);
    }

    public ModifierStat Clone() => new(this, Value);

    /// <summary>Formats a value of this modifier for display.</summary>
    public string FormatValue(float value) => CalculationType == CalculationType.Raw
        ? value.ToString(Text.Culture)
        : (value * 100).ToString("0", Text.Culture) + "%";
}
