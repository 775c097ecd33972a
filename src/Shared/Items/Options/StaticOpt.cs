using System.Globalization;

namespace Eightfold;

/// <summary>What a piece of gear, a rune or a level of a skill does: stats, lines of damage, effects.</summary>
public sealed class StaticOpt
{
    private const int MostElements = 11;

    /// <summary>Where an element stands, and where what it has from one level on.</summary>
    private static readonly (string Key, string Value, string LevelKey, string LevelValue)[] Columns =
        [.. Enumerable.Range(0, MostElements).Select(i => ($"key_{i}", $"value_{i}", $"up_key_{i}", $"up_value_{i}"))];

    private static readonly Dictionary<string, OptParamType> Names = Enum.GetValues<OptParamType>()
        .ToDictionary(param =>
            string.Concat(param.ToString().Select((letter, i) => i > 0 && char.IsUpper(letter) ? $"_{letter}" : $"{letter}")).ToLowerInvariant());

    /// <summary>What can be written by its name.</summary>
    private static readonly Dictionary<OptParamType, Type> Named = new()
    {
        [OptParamType.StatId] = typeof(StatType), [OptParamType.OtherStatId] = typeof(StatType), [OptParamType.EffectType] = typeof(EffectId),
        [OptParamType.Calculation] = typeof(CalculationType), [OptParamType.AffectType] = typeof(AffectType), [OptParamType.TypeOpt] = typeof(OptType),
        [OptParamType.DamageType] = typeof(DamageType), [OptParamType.StatTarget] = typeof(StatTarget), [OptParamType.StackType] = typeof(StackType),
        [OptParamType.TriggerStart] = typeof(CharacterEventType), [OptParamType.TriggerEnd] = typeof(CharacterEventType),
    };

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
    /// <param name="isDrawn">Each player gets numbers of his own where the table has a range, "0.1~0.2".</param>
    public StaticOpt(List<SheetRow> rows, int level = 0, bool isDrawn = false)
    {
        foreach (var (key, value, levelKey, levelValue) in Columns)
        {
            // All rows have the columns of their table.
            if (rows is [] || !rows[0].Has(key) && !rows[0].Has(levelKey)) continue;
            var element = isDrawn ? new DynamicOptElement() : new OptElement();
            var at = 0;
            foreach (var row in rows)
            {
                at = row.Int("level", at);
                Read(element, row, key, value);
                if (at == level) Read(element, row, levelKey, levelValue);
            }
            if (element.Statics.Count == 0) continue;
            AddShares(element);
            ListOptData.Add(element);
        }
    }

    public List<OptElement> ListOptData { get; } = [];

    public List<ModifierStat> GetModifierStats() => Of(OptType.StatChanger).ConvertAll(element => new ModifierStat(element));

    public List<ModifierStat> GetModifierDamageStats() => Of(OptType.StatDamageChanger).ConvertAll(element => new ModifierStat(element));

    public List<ModifierDamage> GetModifierDamages() => Of(OptType.Damage).ConvertAll(element => new ModifierDamage(element));

    public List<EffectData> GetModifierEffects() => Effects(element => new EffectData(element));

    /// <summary>All that it changes about a unit.</summary>
    /// <param name="stats">Which of its changes of stats count.</param>
    public Modifier GetModifier(OptType stats = OptType.StatChanger)
    {
        var modifier = new Modifier();
        modifier.ListStat.AddRange(Of(stats).ConvertAll(element => new ModifierStat(element)));
        modifier.ListDamage.AddRange(GetModifierDamages());
        modifier.ListEffect.AddRange(GetModifierEffects());
        return modifier;
    }

    /// <summary>The same with the amounts that were drawn for the player.</summary>
    public Modifier GetModifier(PlayerItemOpt drawn)
    {
        var modifier = new Modifier();
        modifier.ListStat.AddRange(Of(OptType.StatChanger).ConvertAll(element => new ModifierStat(element, Drawn(element))));
        modifier.ListDamage.AddRange(Of(OptType.Damage).ConvertAll(element => new ModifierDamage(element, Drawn(element))));
        modifier.ListEffect.AddRange(Effects(element => new EffectData(element, Drawn(element))));
        return modifier;

        PlayerParamValue Drawn(OptElement element) => drawn.GetOptParams(element.GetParamInt(OptParamType.ElementId));
    }

    /// <summary>A line for each thing that it does.</summary>
    public IEnumerable<string> GetDescription() => ListOptData
        .Select(element => element.GetParamInt(OptParamType.TypeOpt) == (int)OptType.StatChanger
            ? OptHelper.GetLineContentStatBonus(new ModifierStat(element)) : element.GetDescription())
        .Where(line => line != "");

    /// <summary>Effects that are attached to another one come with it.</summary>
    private List<EffectData> Effects(Converter<OptElement, EffectData> make)
    {
        var effects = new List<EffectData>();
        foreach (var effect in Of(OptType.Effect).ConvertAll(make))
        {
            var parent = effect.GetParamInt(OptParamType.Attach);
            if (parent == -1) effects.Add(effect);
            else foreach (var other in effects.FindAll(other => other.GetParamInt(OptParamType.ElementId) == parent)) other.AdditionEffect.Add(effect);
        }
        return effects;
    }

    private static void Read(OptElement element, SheetRow row, string key, string value)
    {
        if (row.String(key).Trim() is not { Length: > 0 } name) return;
        if (name == "description") element.DescriptionKey = row.String(value).Trim();
        else if (!Names.TryGetValue(name, out var param)) Log.Error($"{row.Place}: options know nothing called \"{name}\"");
        else if (element is DynamicOptElement drawn && row.String(value).Contains('~'))
            drawn.Dynamics[param] = new MinMaxRandom(row.Vector2(value, '~').X, row.Vector2(value, '~').Y);
        else if (float.TryParse(row.String(value), CultureInfo.InvariantCulture, out var number)) element.Statics[param] = number;
        else if (Named.TryGetValue(param, out var kind) && Enum.TryParse(kind, row.String(value), out var known)) element.Statics[param] = (int)known;
        else Log.Error($"{row.Place}: {name} can't be \"{row.String(value)}\"");
    }

    /// <summary>A unit's stats that are shares themselves don't grow by a share: 5 % of critical hits are 5 of a hundred hits.</summary>
    private static void AddShares(OptElement element)
    {
        if (element.GetParamInt(OptParamType.TypeOpt) == (int)OptType.StatChanger && element.GetParamInt(OptParamType.AffectType) == (int)AffectType.Player
            && OptHelper.IsPercent((StatType)element.GetParamInt(OptParamType.StatId)))
            element.Statics[OptParamType.Calculation] = (int)CalculationType.Raw;
    }

    private List<OptElement> Of(OptType type) => ListOptData.FindAll(element => element.GetParamInt(OptParamType.TypeOpt) == (int)type);
}
