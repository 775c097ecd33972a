using System.Globalization;
using System.Text.RegularExpressions;

namespace Eightfold;

/// <summary>One part of a modifier, such as a stat bonus or a status effect, as a number for each parameter.</summary>
public partial class OptElement
{
    /// <summary>Default values of the parameters. Parameters that aren't listed default to 0.</summary>
    private static readonly Dictionary<OptParamType, float> Defaults = new()
    {
        [OptParamType.StatId] = 1, [OptParamType.Calculation] = 1, [OptParamType.ChanceApply] = 1, [OptParamType.AffectId] = -1,
        [OptParamType.TickTime] = 1, [OptParamType.DamageType] = 1, [OptParamType.TypeOpt] = 1, [OptParamType.Stack] = 1,
        [OptParamType.Attach] = -1, [OptParamType.Step] = 0.01f, [OptParamType.TriggerValueEnd] = 1, [OptParamType.Range] = 1,
        [OptParamType.ChanceActive] = 1, [OptParamType.VfxType] = -1, [OptParamType.MaxValue] = -1, [OptParamType.OtherStatId] = 1,
        [OptParamType.IsAutoUsing] = 1, [OptParamType.IsNew] = 1, [OptParamType.TypeRateDamageType] = 1,
    };

    /// <summary>Parameters that are always displayed as percentages.</summary>
    private static readonly HashSet<OptParamType> PercentageParams = [OptParamType.ChanceApply, OptParamType.ChanceActive, OptParamType.Step];

    public Dictionary<OptParamType, float> Statics { get; } = [];

    /// <summary>Text key of the description: {5} is replaced by the parameter with that number, {%6} by the parameter as a percentage.</summary>
    public string DescriptionKey { get; set; } = "";

    public static float GetDefaultValue(OptParamType param) => Defaults.GetValueOrDefault(param);

    public virtual bool IsContainParam(OptParamType param) => Statics.ContainsKey(param);

    public virtual float GetParamValue(OptParamType param) => Statics.TryGetValue(param, out var value) ? value : GetDefaultValue(param);

    /// <summary>The value that was rolled for the player.</summary>
    public virtual float GetRolledValue(PlayerParamValue rolled) => rolled.GetValueSubOpt(OptParamType.Value);

    /// <summary>A value truncated to a whole number.</summary>
    public int GetParamInt(OptParamType param) => (int)GetParamValue(param);

    /// <summary>Localised description; empty if there is none.</summary>
    public string GetDescription() => DescriptionKey == "" ? "" : Placeholder().Replace(
        DescriptionKey.Localize(),
        match => Format((OptParamType)int.Parse(match.Groups[2].Value, CultureInfo.InvariantCulture), isPercentage: match.Groups[1].Length > 0));

    private string Format(OptParamType param, bool isPercentage)
    {
        var value = GetParamValue(param);
        if (param == OptParamType.StatId) return OptHelper.GetNameStat((StatType)value);
        if (param == OptParamType.DamageType) return OptHelper.GetNameDamage((DamageType)value);
        isPercentage |= PercentageParams.Contains(param) || param == OptParamType.Value && GetParamInt(OptParamType.Calculation) > (int)CalculationType.Raw;
        return isPercentage ? OptHelper.Percent(value) : value.ToString("0.##", Text.Culture);
    }

    [GeneratedRegex(@"\{(%?)(\d+)\}")]
    private static partial Regex Placeholder();
}
