using System.Globalization;

namespace Eightfold;

/// <summary>What a piece of gear, a rune or a level of a skill does: stats, lines of damage, effects.</summary>
public sealed class StaticOpt
{
    private const int MostElements = 11;

    private static readonly Dictionary<string, OptParamType> Names = Enum.GetValues<OptParamType>()
        .ToDictionary(param => string.Concat(param.ToString().Select((letter, i) => i > 0 && char.IsUpper(letter) ? $"_{letter}" : $"{letter}")).ToLowerInvariant());

    static StaticOpt()
    {
        (Names["opt_type"], Names["tick"], Names["attach_to"]) = (OptParamType.TypeOpt, OptParamType.TickTime, OptParamType.Attach);
        (Names["start_trigger"], Names["end_trigger"]) = (OptParamType.TriggerStart, OptParamType.TriggerEnd);
    }

    public StaticOpt() { }

    /// <summary>
    /// Reads the pairs in the columns key_0, value_0 and so on of all rows; those in up_key_0, up_value_0 count from the
    /// rows of one level.
    /// </summary>
    public StaticOpt(List<SheetRow> rows, int level = 0)
    {
        for (var i = 0; i < MostElements; i++)
        {
            var element = new OptElement();
            var at = 0;
            foreach (var row in rows)
            {
                at = row.Int("level", at);
                Read(element, row, $"key_{i}", $"value_{i}");
                if (at == level) Read(element, row, $"up_key_{i}", $"up_value_{i}");
            }
            if (element.Statics.Count > 0) ListOptData.Add(element);
        }
    }

    public List<OptElement> ListOptData { get; } = [];

    public List<ModifierStat> GetModifierStats() => Of(OptType.StatChanger).ConvertAll(element => new ModifierStat(element));

    /// <summary>Those that only the display of stats counts.</summary>
    public List<ModifierStat> GetModifierStats_StatModifier() => Of(OptType.StatModifier).ConvertAll(element => new ModifierStat(element));

    public List<ModifierStat> GetModifierDamageStats() => Of(OptType.StatDamageChanger).ConvertAll(element => new ModifierStat(element));

    public List<ModifierDamage> GetModifierDamages() => Of(OptType.Damage).ConvertAll(element => new ModifierDamage(element));

    /// <summary>Effects that are attached to another one come with it.</summary>
    public List<EffectData> GetModifierEffects()
    {
        var effects = new List<EffectData>();
        foreach (var effect in Of(OptType.Effect).ConvertAll(element => new EffectData(element)))
        {
            var parent = effect.GetParamInt(OptParamType.Attach);
            if (parent == -1) effects.Add(effect);
            else foreach (var other in effects.FindAll(other => other.GetParamInt(OptParamType.ElementId) == parent)) other.AdditionEffect.Add(effect);
        }
        return effects;
    }

    /// <summary>Stats are no part of it: whoever wants them asks for them.</summary>
    public void FillModifierDamageAndEffect(Modifier modifier)
    {
        modifier.ListDamage.AddRange(GetModifierDamages());
        modifier.ListEffect.AddRange(GetModifierEffects());
    }

    private static void Read(OptElement element, SheetRow row, string key, string value)
    {
        if (row.String(key).Trim() is not { Length: > 0 } name) return;
        if (!Names.TryGetValue(name, out var param)) Log.Error($"{row.Place}: options know nothing called \"{name}\"");
        else if (float.TryParse(row.String(value), CultureInfo.InvariantCulture, out var number)) element.Statics[param] = number;
        else Log.Error($"{row.Place}: \"{row.String(value)}\" is no number for {name}");
    }

    private List<OptElement> Of(OptType type) => ListOptData.FindAll(element => element.GetParamInt(OptParamType.TypeOpt) == (int)type);
}
