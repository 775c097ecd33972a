namespace Eightfold;

/// <summary>Between which values the stats of new gear are drawn, by what they are and how rare the piece is.</summary>
public sealed class OptRanges : SheetAsset<OptRanges>
{
    private readonly List<OptRange> _ranges = [];

    /// <summary>A grade that a table leaves out has the values of the next lower one.</summary>
    public OptRange? Find(int id, RarityType rarity)
    {
        OptRange? best = null;
        foreach (var range in _ranges)
            if (range.Id == id && range.Rarity <= rarity && !(range.Rarity <= best?.Rarity)) best = range;
        return best;
    }

    public List<OptRange> Of(RarityType rarity) => _ranges.FindAll(range => range.Rarity == rarity);

    /// <summary>What was drawn for a piece or a pet and isn't asleep at its level.</summary>
    public IEnumerable<Modifier> Awake(List<PlayerItemOpt> drawn, RarityType rarity, int level)
    {
        for (var i = 0; i < drawn.Count && OptHelper.IsEnabledOpt(i, level); i++)
            if (Find(drawn[i].Id, rarity) is { } range)
                yield return range.GetModifier(drawn[i]);
    }

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var group in Sheet.Group(rows, "id").SelectMany(option => Sheet.Group(option, "rarity")))
        {
            var (row, value) = (group[0], group[0].Vector2("value", '~'));
            var range = new OptRange(
                row.Int("id"), (RarityType)row.Int("rarity"), row.Enum<StatType>("stat_id"), row.Enum<CalculationType>("calculation"),
                new MinMaxRandom(value.X, value.Y), row.Float("up_value"), new StaticOpt(group, isDrawn: true));
            var magic = new MinMaxRandom(row.Float("min_value_magic"), row.Float("max_value_magic"));
            _ranges.Add(magic.Max <= 0 ? range : range with
            {
                ForMagic = range with { Stat = StatType.MagicalDamage, Value = magic, LevelUpPoint = row.Float("up_value_magic") },
            });
        }
    }
}

/// <param name="Id">The type of the piece for its main stat, else the option.</param>
/// <param name="LevelUpPoint">What each level of the piece adds.</param>
/// <param name="Opt">What it does beside its stat, with numbers of their own.</param>
public sealed record OptRange(
    int Id, RarityType Rarity, StatType Stat, CalculationType Calculation, MinMaxRandom Value, float LevelUpPoint, StaticOpt Opt)
{
    /// <summary>The same on weapons of heroes who fight with magic.</summary>
    public OptRange? ForMagic { get; init; }

    /// <summary>Drawn with all the bad luck that there is.</summary>
    public PlayerItemOpt Least => With(static range => range.Min);

    /// <summary>The same with all the good luck.</summary>
    public PlayerItemOpt Most => With(static range => range.Max);

    public ModifierStat GetModifierStat(PlayerItemOpt drawn) =>
        new(Stat, Calculation, GetValue(drawn.Value));

    /// <summary>A number for everything that luck decides.</summary>
    public PlayerItemOpt Draw(Random random) => With(range => range.Draw(random));

    /// <summary>The stats that it changes, its own first.</summary>
    public IEnumerable<ModifierStat> GetModifierStats(PlayerItemOpt drawn) => Opt.GetModifier(drawn).ListStat.Prepend(GetModifierStat(drawn));

    /// <summary>All that it changes.</summary>
    public Modifier GetModifier(PlayerItemOpt drawn)
    {
        var modifier = Opt.GetModifier(drawn);
        modifier.ListStat.Add(GetModifierStat(drawn));
        return modifier;
    }

    /// <summary>What was drawn for a piece comes to at its level.</summary>
    public float GetValue(float drawn, int level = 0) => Value.GetValue(drawn) + LevelUpPoint * level;

    private PlayerItemOpt With(Func<MinMaxRandom, float> choose)
    {
        var drawn = PlayerItemOpt.Of(Id, choose(Value));
        foreach (var element in Opt.ListOptData.OfType<DynamicOptElement>().Where(element => element.Dynamics.Count > 0))
            drawn.OptValues.Add(new PlayerParamValue
            {
                Id = element.GetParamInt(OptParamType.ElementId), Values = element.Dynamics.ToDictionary(entry => (int)entry.Key, entry => choose(entry.Value)),
            });
        return drawn;
    }
}
