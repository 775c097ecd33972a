using System.Globalization;
using System.Text.RegularExpressions;

namespace Eightfold;

/// <summary>One part of a modifier, such as a stat bonus or a status effect, as a number for each parameter.</summary>
public partial class ModifierElement
{
    /// <summary>Default values of the parameters. Parameters that aren't listed default to 0.</summary>
    private static readonly Dictionary<ModifierParam, float> Defaults = new()
    {
        [ModifierParam.StatId] = 1, [ModifierParam.Calculation] = 1, [ModifierParam.ChanceApply] = 1, [ModifierParam.AffectId] = -1,
        [ModifierParam.TickTime] = 1, [ModifierParam.DamageType] = 1, [ModifierParam.TypeOpt] = 1, [ModifierParam.Stack] = 1,
        [ModifierParam.Attach] = -1, [ModifierParam.Step] = 0.01f, [ModifierParam.TriggerValueEnd] = 1, [ModifierParam.Range] = 1,
        [ModifierParam.ChanceActive] = 1, [ModifierParam.VfxType] = -1, [ModifierParam.MaxValue] = -1, [ModifierParam.OtherStatId] = 1,
        [ModifierParam.IsAutoUsing] = 1, [ModifierParam.IsNew] = 1, [ModifierParam.TypeRateDamageType] = 1,
    };

    /// <summary>Parameters that are always displayed as percentages.</summary>
    private static readonly HashSet<ModifierParam> PercentageParams = [ModifierParam.ChanceApply, ModifierParam.ChanceActive, ModifierParam.Step];

    public Dictionary<ModifierParam, float> Values { get; } = [];

    /// <summary>Text key of the description: {5} is replaced by the parameter with that number, {%6} by the parameter as a percentage.</summary>
    public string DescriptionKey { get; set; } = "";

    public static float GetDefaultValue(ModifierParam param) => Defaults.GetValueOrDefault(param);

    public virtual bool HasParam(ModifierParam param) => Values.ContainsKey(param);

    public virtual float GetParamValue(ModifierParam param) => Values.TryGetValue(param, out var value) ? value : GetDefaultValue(param);

    /// <summary>The value that was rolled for the player.</summary>
    public virtual float GetRolledValue(RolledModifierElement rolled) => rolled.GetValue(ModifierParam.Value);

    /// <summary>A value truncated to a whole number.</summary>
    public int GetParamInt(ModifierParam param) => (int)GetParamValue(param);

    /// <summary>Localised description; empty if there is none.</summary>
    public string GetDescription() => DescriptionKey == "" ? "" : Placeholder().Replace(
        DescriptionKey.Localize(),
        match => Format((ModifierParam)int.Parse(match.Groups[2].Value, CultureInfo.InvariantCulture), isPercentage: match.Groups[1].Length > 0));

    private string Format(ModifierParam param, bool isPercentage)
    {
        var value = GetParamValue(param);
        if (param == ModifierParam.StatId) return StatFormatter.GetStatName((StatType)value);
        if (param == ModifierParam.DamageType) return StatFormatter.GetDamageTypeName((DamageType)value);
        isPercentage |= PercentageParams.Contains(param) || param == ModifierParam.Value && GetParamInt(ModifierParam.Calculation) > (int)CalculationType.Raw;
        return isPercentage ? StatFormatter.FormatPercent(value) : value.ToString("0.##", Text.Culture);
    }

    [GeneratedRegex(@"\{(%?)(\d+)\}")]
    private static partial Regex Placeholder();
}
