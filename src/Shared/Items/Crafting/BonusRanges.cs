namespace Eightfold;

/// <summary>Value ranges of the main stats and random bonuses on new equipment, by rarity.</summary>
public sealed class BonusRanges : SheetAsset<BonusRanges>
{
    private readonly List<BonusRange> _ranges = [];

    /// <summary>Finds the range of a main stat or bonus. Falls back to the next lower rarity in the table.</summary>
    public BonusRange? Find(int id, RarityType rarity)
    {
        BonusRange? best = null;
        foreach (var range in _ranges)
            if (range.Id == id && range.Rarity <= rarity && !(range.Rarity <= best?.Rarity)) best = range;
        return best;
    }

    public List<BonusRange> GetRanges(RarityType rarity) => _ranges.FindAll(range => range.Rarity == rarity);

    /// <summary>Modifiers from the random bonuses of a piece of equipment or a pet that are unlocked at its level.</summary>
    public IEnumerable<Modifier> GetUnlockedModifiers(List<RolledBonus> rolled, RarityType rarity, int level)
    {
        for (var i = 0; i < rolled.Count && StatFormatter.IsBonusUnlocked(i, level); i++)
            if (Find(rolled[i].Id, rarity) is { } range)
                yield return range.GetModifier(rolled[i]);
    }

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var group in Sheet.Group(rows, "id").SelectMany(bonusRows => Sheet.Group(bonusRows, "rarity")))
        {
            var (row, value) = (group[0], group[0].Vector2("value", '~'));
            var range = new BonusRange(
                row.Int("id"), (RarityType)row.Int("rarity"), row.Enum<StatType>("stat_id"), row.Enum<CalculationType>("calculation"),
                new ValueRange(value.X, value.Y), row.Float("up_value"), new ModifierDefinition(group, isRolled: true));
            var magic = new ValueRange(row.Float("min_value_magic"), row.Float("max_value_magic"));
            _ranges.Add(magic.Max <= 0 ? range : range with
            {
                MagicalVariant = range with { Stat = StatType.MagicalDamage, ValueRange = magic, ValuePerLevel = row.Float("up_value_magic") },
            });
        }
    }
}

/// <summary>Range of values that a main stat or a random bonus can have on equipment of one rarity.</summary>
/// <param name="Id">Equipment slot for a main stat, otherwise the id of the bonus.</param>
/// <param name="ValuePerLevel">Amount that each level of the piece adds to the value.</param>
/// <param name="Effects">Effects besides the stat, with random values of their own.</param>
public sealed record BonusRange(
    int Id, RarityType Rarity, StatType Stat, CalculationType Calculation, ValueRange ValueRange, float ValuePerLevel, ModifierDefinition Effects)
{
    /// <summary>Replaces this range on weapons of heroes with magical damage.</summary>
    public BonusRange? MagicalVariant { get; init; }

    /// <summary>The worst possible roll.</summary>
    public RolledBonus MinRoll => RollWith(static range => range.Min);

    /// <summary>The best possible roll.</summary>
    public RolledBonus MaxRoll => RollWith(static range => range.Max);

    public ModifierStat GetMainStatModifier(RolledBonus rolled) =>
        new(Stat, Calculation, GetValue(rolled.Value));

    /// <summary>Rolls all random values.</summary>
    public RolledBonus Roll(Random random) => RollWith(range => range.Roll(random));

    /// <summary>Modifiers of all affected stats, the main one first.</summary>
    public IEnumerable<ModifierStat> GetModifierStats(RolledBonus rolled) => Effects.GetModifier(rolled).Stats.Prepend(GetMainStatModifier(rolled));

    /// <summary>Modifiers of stats, damage and effects.</summary>
    public Modifier GetModifier(RolledBonus rolled)
    {
        var modifier = Effects.GetModifier(rolled);
        modifier.Stats.Add(GetMainStatModifier(rolled));
        return modifier;
    }

    /// <summary>Value of a roll at a level of the piece.</summary>
    public float GetValue(float rolled, int level = 0) => ValueRange.Clamp(rolled) + ValuePerLevel * level;

    private RolledBonus RollWith(Func<ValueRange, float> choose)
    {
        var rolled = RolledBonus.Create(Id, choose(ValueRange));
        foreach (var element in Effects.Elements.OfType<RangedModifierElement>().Where(element => element.Ranges.Count > 0))
            rolled.Elements.Add(new RolledModifierElement
            {
                Id = element.GetParamInt(ModifierParam.ElementId), Values = element.Ranges.ToDictionary(entry => (int)entry.Key, entry => choose(entry.Value)),
            });
        return rolled;
    }
}
