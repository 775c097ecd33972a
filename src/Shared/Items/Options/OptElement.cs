using System.Globalization;
using System.Text.RegularExpressions;

namespace Eightfold;

/// <summary>One thing that an option does, as numbers by what they mean.</summary>
public partial class OptElement
{
    /// <summary>What is meant where nothing is said.</summary>
    private static readonly Dictionary<OptParamType, float> Defaults = new()
    {
        [OptParamType.StatId] = 1, [OptParamType.Calculation] = 1, [OptParamType.ChanceApply] = 1, [OptParamType.AffectId] = -1,
        [OptParamType.TickTime] = 1, [OptParamType.DamageType] = 1, [OptParamType.TypeOpt] = 1, [OptParamType.Stack] = 1,
        [OptParamType.Attach] = -1, [OptParamType.Step] = 0.01f, [OptParamType.TriggerValueEnd] = 1, [OptParamType.Range] = 1,
        [OptParamType.ChanceActive] = 1, [OptParamType.VfxType] = -1, [OptParamType.MaxValue] = -1, [OptParamType.OtherStatId] = 1,
        [OptParamType.IsAutoUsing] = 1, [OptParamType.IsNew] = 1, [OptParamType.TypeRateDamageType] = 1,
    };

    /// <summary>Parts of one, whoever writes about them.</summary>
    private static readonly HashSet<OptParamType> Shares = [OptParamType.ChanceApply, OptParamType.ChanceActive, OptParamType.Step];

    public Dictionary<OptParamType, float> Statics { get; } = [];

    /// <summary>The key of a text that tells what it does: {5} stands for the parameter of that number, {%6} for it as a share.</summary>
    public string DescriptionKey { get; set; } = "";

    public static float GetDefaultValue(OptParamType param) => Defaults.GetValueOrDefault(param);

    public virtual bool IsContainParam(OptParamType param) => Statics.ContainsKey(param);

    public virtual float GetParamValue(OptParamType param) => Statics.TryGetValue(param, out var value) ? value : GetDefaultValue(param);

    /// <summary>The amount that was drawn for the player.</summary>
    public virtual float GetRolledValue(PlayerParamValue rolled) => rolled.GetValueSubOpt(OptParamType.Value);

    /// <summary>A value as a whole number; the rest is cut off.</summary>
    public int GetParamInt(OptParamType param) => (int)GetParamValue(param);

    /// <summary>As players read it; empty for what nobody explains.</summary>
    public string GetDescription() => DescriptionKey == "" ? "" : Placeholder().Replace(
        DescriptionKey.Localize(),
        place => Write((OptParamType)int.Parse(place.Groups[2].Value, CultureInfo.InvariantCulture), isShare: place.Groups[1].Length > 0));

    private string Write(OptParamType param, bool isShare)
    {
        var value = GetParamValue(param);
        if (param == OptParamType.StatId) return OptHelper.GetNameStat((StatType)value);
        if (param == OptParamType.DamageType) return OptHelper.GetNameDamage((DamageType)value);
        isShare |= Shares.Contains(param) || param == OptParamType.Value && GetParamInt(OptParamType.Calculation) > (int)CalculationType.Raw;
        return isShare ? OptHelper.Percent(value) : value.ToString("0.##", Text.Culture);
    }

    [GeneratedRegex(@"\{(%?)(\d+)\}")]
    private static partial Regex Placeholder();
}
