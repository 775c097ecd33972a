using System.Globalization;

namespace Eightfold;

/// <summary>Defines the modifiers of a piece of equipment, a rune or a skill level: changes of stats and damage, and status effects.</summary>
public sealed class StaticOpt
{
    private const int MaxElements = 11;

    /// <summary>Column names of each element. The last two are for values that apply to a single level.</summary>
    private static readonly (string Key, string Value, string LevelKey, string LevelValue)[] Columns =
        [.. Enumerable.Range(0, MaxElements).Select(i => ($"key_{i}", $"value_{i}", $"up_key_{i}", $"up_value_{i}"))];

    private static readonly Dictionary<string, OptParamType> ParamNames = Enum.GetValues<OptParamType>()
        .ToDictionary(param =>
            string.Concat(param.ToString().Select((character, i) => i > 0 && char.IsUpper(character) ? $"_{character}" : $"{character}")).ToLowerInvariant());

    /// <summary>Parameters whose values can be enum members in the table.</summary>
    private static readonly Dictionary<OptParamType, Type> EnumParams = new()
    {
        [OptParamType.StatId] = typeof(StatType), [OptParamType.OtherStatId] = typeof(StatType), [OptParamType.EffectType] = typeof(EffectId),
        [OptParamType.Calculation] = typeof(CalculationType), [OptParamType.AffectType] = typeof(AffectType), [OptParamType.TypeOpt] = typeof(OptType),
        [OptParamType.DamageType] = typeof(DamageType), [OptParamType.StatTarget] = typeof(StatTarget), [OptParamType.StackType] = typeof(StackType),
        [OptParamType.TriggerStart] = typeof(CharacterEventType), [OptParamType.TriggerEnd] = typeof(CharacterEventType),
    };

    static StaticOpt()
    {
        (ParamNames["opt_type"], ParamNames["tick"], ParamNames["attach_to"]) = (OptParamType.TypeOpt, OptParamType.TickTime, OptParamType.Attach);
        (ParamNames["start_trigger"], ParamNames["end_trigger"]) = (OptParamType.TriggerStart, OptParamType.TriggerEnd);
    }

    public StaticOpt() { }

    /// <summary>
    /// Reads the pairs in the columns key_0, value_0 and so on of all rows. Pairs in up_key_0, up_value_0 are only read
    /// from the rows of <paramref name="level"/>.
    /// </summary>
    /// <param name="isRolled">Whether ranges in the table, such as "0.1~0.2", are rolled separately for each player.</param>
    public StaticOpt(List<SheetRow> rows, int level = 0, bool isRolled = false)
    {
        foreach (var (key, value, levelKey, levelValue) in Columns)
        {
            // All rows of a table have the same columns.
            if (rows is [] || !rows[0].Has(key) && !rows[0].Has(levelKey)) continue;
            var element = isRolled ? new DynamicOptElement() : new OptElement();
            var currentLevel = 0;
            foreach (var row in rows)
            {
                currentLevel = row.Int("level", currentLevel);
                Read(element, row, key, value);
                if (currentLevel == level) Read(element, row, levelKey, levelValue);
            }
            if (element.Statics.Count == 0) continue;
            MakeFractionsAdditive(element);
            ListOptData.Add(element);
        }
    }

    public List<OptElement> ListOptData { get; } = [];

    public List<ModifierStat> GetModifierStats() => GetElements(OptType.StatChanger).ConvertAll(element => new ModifierStat(element));

    public List<ModifierStat> GetModifierDamageStats() => GetElements(OptType.StatDamageChanger).ConvertAll(element => new ModifierStat(element));

    public List<ModifierDamage> GetModifierDamages() => GetElements(OptType.Damage).ConvertAll(element => new ModifierDamage(element));

    public List<EffectData> GetModifierEffects() => CreateEffects(element => new EffectData(element));

    /// <summary>Creates the modifier for a unit.</summary>
    /// <param name="stats">Kind of the elements that change stats.</param>
    public Modifier GetModifier(OptType stats = OptType.StatChanger)
    {
        var modifier = new Modifier();
        modifier.ListStat.AddRange(GetElements(stats).ConvertAll(element => new ModifierStat(element)));
        modifier.ListDamage.AddRange(GetModifierDamages());
        modifier.ListEffect.AddRange(GetModifierEffects());
        return modifier;
    }

    /// <summary>Creates the modifier with the values rolled for the player.</summary>
    public Modifier GetModifier(PlayerItemOpt rolled)
    {
        var modifier = new Modifier();
        modifier.ListStat.AddRange(GetElements(OptType.StatChanger).ConvertAll(element => new ModifierStat(element, Drawn(element))));
        modifier.ListDamage.AddRange(GetElements(OptType.Damage).ConvertAll(element => new ModifierDamage(element, Drawn(element))));
        modifier.ListEffect.AddRange(CreateEffects(element => new EffectData(element, Drawn(element))));
        return modifier;

        PlayerParamValue Drawn(OptElement element) => rolled.GetOptParams(element.GetParamInt(OptParamType.ElementId));
    }

    /// <summary>Description with a line for each element. Elements without a description are left out.</summary>
    public IEnumerable<string> GetDescription() => ListOptData
        .Select(element => element.GetParamInt(OptParamType.TypeOpt) == (int)OptType.StatChanger
            ? OptHelper.GetLineContentStatBonus(new ModifierStat(element)) : element.GetDescription())
        .Where(line => line != "");

    /// <summary>Creates the effects. An effect that is attached to another one is added to its <see cref="EffectData.AdditionEffect"/>.</summary>
    private List<EffectData> CreateEffects(Converter<OptElement, EffectData> create)
    {
        var effects = new List<EffectData>();
        foreach (var effect in GetElements(OptType.Effect).ConvertAll(create))
        {
            var parentId = effect.GetParamInt(OptParamType.Attach);
            if (parentId == -1) effects.Add(effect);
            else foreach (var target in effects.FindAll(target => target.GetParamInt(OptParamType.ElementId) == parentId)) target.AdditionEffect.Add(effect);
        }
        return effects;
    }

    private static void Read(OptElement element, SheetRow row, string key, string value)
    {
        if (row.String(key).Trim() is not { Length: > 0 } name) return;
        if (name == "description") element.DescriptionKey = row.String(value).Trim();
        else if (!ParamNames.TryGetValue(name, out var param)) Log.Error($"{row.Position}: unknown option parameter \"{name}\"");
        else if (element is DynamicOptElement rolled && row.String(value).Contains('~'))
            rolled.Dynamics[param] = new MinMaxRandom(row.Vector2(value, '~').X, row.Vector2(value, '~').Y);
        else if (float.TryParse(row.String(value), CultureInfo.InvariantCulture, out var number)) element.Statics[param] = number;
        else if (EnumParams.TryGetValue(param, out var type) && Enum.TryParse(type, row.String(value), out var member)) element.Statics[param] = (int)member;
        else Log.Error($"{row.Position}: invalid value \"{row.String(value)}\" for {name}");
    }

    /// <summary>
    /// Makes percentage bonuses on a unit's fractional stats additive instead of multiplicative: 5 % more critical rate
    /// means 5 more critical hits in 100.
    /// </summary>
    private static void MakeFractionsAdditive(OptElement element)
    {
        if (element.GetParamInt(OptParamType.TypeOpt) == (int)OptType.StatChanger && element.GetParamInt(OptParamType.AffectType) == (int)AffectType.Player
            && OptHelper.IsPercent((StatType)element.GetParamInt(OptParamType.StatId)))
            element.Statics[OptParamType.Calculation] = (int)CalculationType.Raw;
    }

    private List<OptElement> GetElements(OptType type) => ListOptData.FindAll(element => element.GetParamInt(OptParamType.TypeOpt) == (int)type);
}
