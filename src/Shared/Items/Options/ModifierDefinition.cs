using System.Globalization;

namespace Eightfold;

/// <summary>Defines the modifiers of a piece of equipment, a rune or a skill level: changes of stats and damage, and status effects.</summary>
public sealed class ModifierDefinition
{
    private const int MaxElements = 11;

    /// <summary>Column names of each element. The last two are for values that apply to a single level.</summary>
    private static readonly (string Key, string Value, string LevelKey, string LevelValue)[] Columns =
        [.. Enumerable.Range(0, MaxElements).Select(i => ($"key_{i}", $"value_{i}", $"up_key_{i}", $"up_value_{i}"))];

    private static readonly Dictionary<string, ModifierParam> ParamNames = Enum.GetValues<ModifierParam>()
        .ToDictionary(param =>
            string.Concat(param.ToString().Select((character, i) => i > 0 && char.IsUpper(character) ? $"_{character}" : $"{character}")).ToLowerInvariant());

    /// <summary>Parameters whose values can be enum members in the table.</summary>
    private static readonly Dictionary<ModifierParam, Type> EnumParams = new()
    {
        [ModifierParam.StatId] = typeof(StatType), [ModifierParam.OtherStatId] = typeof(StatType), [ModifierParam.EffectType] = typeof(EffectId),
        [ModifierParam.Calculation] = typeof(CalculationType), [ModifierParam.AffectType] = typeof(AffectType),
            [ModifierParam.TypeOpt] = typeof(ModifierElementType),
        [ModifierParam.DamageType] = typeof(DamageType), [ModifierParam.StatTarget] = typeof(StatTarget), [ModifierParam.StackType] = typeof(StackType),
        [ModifierParam.TriggerStart] = typeof(CharacterEventType), [ModifierParam.TriggerEnd] = typeof(CharacterEventType),
    };

    static ModifierDefinition()
    {
        (ParamNames["opt_type"], ParamNames["tick"], ParamNames["attach_to"]) = (ModifierParam.TypeOpt, ModifierParam.TickTime, ModifierParam.Attach);
        (ParamNames["start_trigger"], ParamNames["end_trigger"]) = (ModifierParam.TriggerStart, ModifierParam.TriggerEnd);
    }

    public ModifierDefinition() { }

    /// <summary>
    /// Reads the pairs in the columns key_0, value_0 and so on of all rows. Pairs in up_key_0, up_value_0 are only read
    /// from the rows of <paramref name="level"/>.
    /// </summary>
    /// <param name="isRolled">Whether ranges in the table, such as "0.1~0.2", are rolled separately for each player.</param>
    public ModifierDefinition(List<SheetRow> rows, int level = 0, bool isRolled = false)
    {
        foreach (var (keyColumn, valueColumn, levelKeyColumn, levelValueColumn) in Columns)
        {
            // All rows of a table have the same columns.
            if (rows is [] || !rows[0].HasColumn(keyColumn) && !rows[0].HasColumn(levelKeyColumn)) continue;
            var element = isRolled ? new RangedModifierElement() : new ModifierElement();
            var currentLevel = 0;
            foreach (var row in rows)
            {
                currentLevel = row.Int("level", currentLevel);
                Read(element, row, keyColumn, valueColumn);
                if (currentLevel == level) Read(element, row, levelKeyColumn, levelValueColumn);
            }
            if (element.Values.Count == 0) continue;
            if (element.GetParamInt(ModifierParam.Calculation) == (int)CalculationType.None) Log.Error($"{rows[0].Position}: no calculation in {valueColumn}");
            MakeFractionsAdditive(element);
            Elements.Add(element);
        }
    }

    public List<ModifierElement> Elements { get; } = [];

    public List<ModifierStat> GetModifierStats() => GetElements(ModifierElementType.StatChanger).ConvertAll(element => new ModifierStat(element));

    /// <summary>Returns the stat changes that only apply to the damage of a hit.</summary>
    public List<ModifierStat> GetPerHitModifierStats() => GetElements(ModifierElementType.StatDamageChanger).ConvertAll(element => new ModifierStat(element));

    public List<ModifierDamage> GetModifierDamages() => GetElements(ModifierElementType.Damage).ConvertAll(element => new ModifierDamage(element));

    public List<EffectData> GetModifierEffects() => CreateEffects(element => new EffectData(element));

    /// <summary>Creates the modifier for a unit.</summary>
    /// <param name="statElementType">Kind of the elements that change stats.</param>
    public Modifier GetModifier(ModifierElementType statElementType = ModifierElementType.StatChanger)
    {
        var modifier = new Modifier();
        modifier.Stats.AddRange(GetElements(statElementType).ConvertAll(element => new ModifierStat(element)));
        modifier.Damages.AddRange(GetModifierDamages());
        modifier.Effects.AddRange(GetModifierEffects());
        return modifier;
    }

    /// <summary>Creates the modifier with the values rolled for the player.</summary>
    public Modifier GetModifier(RolledBonus rolled)
    {
        var modifier = new Modifier();
        modifier.Stats.AddRange(GetElements(ModifierElementType.StatChanger).ConvertAll(element => new ModifierStat(element, GetRolledValues(element))));
        modifier.Damages.AddRange(GetElements(ModifierElementType.Damage).ConvertAll(element => new ModifierDamage(element, GetRolledValues(element))));
        modifier.Effects.AddRange(CreateEffects(element => new EffectData(element, GetRolledValues(element))));
        return modifier;

        RolledModifierElement GetRolledValues(ModifierElement element) => rolled.GetElement(element.GetParamInt(ModifierParam.ElementId));
    }

    /// <summary>Description with a line for each element. Elements without a description are left out.</summary>
    public IEnumerable<string> GetDescription() => Elements
        .Select(element => element.GetParamInt(ModifierParam.TypeOpt) == (int)ModifierElementType.StatChanger
            ? StatFormatter.FormatBonusWithStat(new ModifierStat(element)) : element.GetDescription())
        .Where(line => line != "");

    /// <summary>Creates the effects. An effect that is attached to another one is added to its <see cref="EffectData.AttachedEffects"/>.</summary>
    private List<EffectData> CreateEffects(Converter<ModifierElement, EffectData> create)
    {
        var effects = new List<EffectData>();
        foreach (var effect in GetElements(ModifierElementType.Effect).ConvertAll(create))
        {
            var parentId = effect.GetParamInt(ModifierParam.Attach);
            if (parentId == -1) effects.Add(effect);
            else foreach (var target in effects.FindAll(target => target.GetParamInt(ModifierParam.ElementId) == parentId)) target.AttachedEffects.Add(effect);
        }
        return effects;
    }

    private static void Read(ModifierElement element, SheetRow row, string keyColumn, string valueColumn)
    {
        if (row.String(keyColumn).Trim() is not { Length: > 0 } name) return;
        if (name == "description") element.DescriptionKey = row.String(valueColumn).Trim();
        else if (!ParamNames.TryGetValue(name, out var param)) Log.Error($"{row.Position}: unknown option parameter \"{name}\"");
        else if (element.HasParam(param)) Log.Error($"{row.Position}: second value for {name}");
        else if (element is RangedModifierElement rolled && row.String(valueColumn).Contains('~'))
            rolled.Ranges[param] = new ValueRange(row.Vector2(valueColumn, '~').X, row.Vector2(valueColumn, '~').Y);
        else if (float.TryParse(row.String(valueColumn), CultureInfo.InvariantCulture, out var number)) element.Values[param] = number;
        else if (EnumParams.TryGetValue(param, out var type) && Enum.TryParse(type, row.String(valueColumn), out var member))
            element.Values[param] = (int)member;
        else Log.Error($"{row.Position}: invalid value \"{row.String(valueColumn)}\" for {name}");
    }

    /// <summary>
    /// Makes percentage bonuses on a unit's fractional stats additive instead of multiplicative: 5 % more critical rate
    /// means 5 more critical hits in 100.
    /// </summary>
    private static void MakeFractionsAdditive(ModifierElement element)
    {
        if (element.GetParamInt(ModifierParam.TypeOpt) == (int)ModifierElementType.StatChanger
            && element.GetParamInt(ModifierParam.AffectType) == (int)AffectType.Player
            && StatFormatter.IsFraction((StatType)element.GetParamInt(ModifierParam.StatId)))
            element.Values[ModifierParam.Calculation] = (int)CalculationType.Raw;
    }

    private List<ModifierElement> GetElements(ModifierElementType type) => Elements.FindAll(element => element.GetParamInt(ModifierParam.TypeOpt) == (int)type);
}
