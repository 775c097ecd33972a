namespace Eightfold;

/// <summary>Value ranges of the main stats and random bonuses on new equipment, by rarity.</summary>
public sealed class OptRanges : SheetAsset<OptRanges>
{
    private readonly List<OptRange> _ranges = [];

    /// <summary>Finds the range of a main stat or bonus. Falls back to the next lower rarity in the table.</summary>
    public OptRange? Find(int id, RarityType rarity)
    {
        OptRange? best = null;
        foreach (var range in _ranges)
            if (range.Id == id && range.Rarity <= rarity && !(range.Rarity <= best?.Rarity)) best = range;
        return best;
    }

    public List<OptRange> GetRanges(RarityType rarity) => _ranges.FindAll(range => range.Rarity == rarity);

    /// <summary>Modifiers from the random bonuses of a piece of equipment or a pet that are unlocked at its level.</summary>
    public IEnumerable<Modifier> GetUnlockedModifiers(List<PlayerItemOpt> rolled, RarityType rarity, int level)
    {
        for (var i = 0; i < rolled.Count && OptHelper.IsEnabledOpt(i, level); i++)
            if (Find(rolled[i].Id, rarity) is { } range)
                yield return range.GetModifier(rolled[i]);
    }

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var group in Sheet.Group(rows, "id").SelectMany(option => Sheet.Group(option, "rarity")))
        {
            var (row, value) = (group[0], group[0].Vector2("value", '~'));
            var range = new OptRange(
                row.Int("id"), (RarityType)row.Int("rarity"), row.Enum<StatType>("stat_id"), row.Enum<CalculationType>("calculation"),
                new MinMaxRandom(value.X, value.Y), row.Float("up_value"), new StaticOpt(group, isRolled: true));
            var magic = new MinMaxRandom(row.Float("min_value_magic"), row.Float("max_value_magic"));
            _ranges.Add(magic.Max <= 0 ? range : range with
            {
                MagicalVariant = range with { Stat = StatType.MagicalDamage, Value = magic, LevelUpPoint = row.Float("up_value_magic") },
            });
        }
    }
}

/// <param name="Id">Equipment slot for a main stat, otherwise the id of the bonus.</param>
/// <param name="LevelUpPoint">Amount that each level of the piece adds to the value.</param>
/// <param name="Opt">Effects besides the stat, with random values of their own.</param>
public sealed record OptRange(
    int Id, RarityType Rarity, StatType Stat, CalculationType Calculation, MinMaxRandom Value, float LevelUpPoint, StaticOpt Opt)
{
    /// <summary>Replaces this range on weapons of heroes with magical damage.</summary>
    public OptRange? MagicalVariant { get; init; }

    /// <summary>The worst possible roll.</summary>
    public PlayerItemOpt MinRoll => RollWith(static range => range.Min);

    /// <summary>The best possible roll.</summary>
    public PlayerItemOpt MaxRoll => RollWith(static range => range.Max);

    public ModifierStat GetModifierStat(PlayerItemOpt rolled) =>
        new(Stat, Calculation, GetValue(rolled.Value));

    /// <summary>Rolls all random values.</summary>
    public PlayerItemOpt Roll(Random random) => RollWith(range => range.Roll(random));

    /// <summary>Modifiers of all affected stats, the main one first.</summary>
    public IEnumerable<ModifierStat> GetModifierStats(PlayerItemOpt rolled) => Opt.GetModifier(rolled).ListStat.Prepend(GetModifierStat(rolled));

    /// <summary>Modifiers of stats, damage and effects.</summary>
    public Modifier GetModifier(PlayerItemOpt rolled)
    {
        var modifier = Opt.GetModifier(rolled);
        modifier.ListStat.Add(GetModifierStat(rolled));
        return modifier;
    }

    /// <summary>Value of a roll at a level of the piece.</summary>
    public float GetValue(float rolled, int level = 0) => Value.GetValue(rolled) + LevelUpPoint * level;

    private PlayerItemOpt RollWith(Func<MinMaxRandom, float> choose)
    {
        var rolled = PlayerItemOpt.Create(Id, choose(Value));
        foreach (var element in Opt.ListOptData.OfType<DynamicOptElement>().Where(element => element.Dynamics.Count > 0))
            rolled.OptValues.Add(new PlayerParamValue
            {
                Id = element.GetParamInt(OptParamType.ElementId), Values = element.Dynamics.ToDictionary(entry => (int)entry.Key, entry => choose(entry.Value)),
            });
        return rolled;
    }
}
