namespace Eightfold;

/// <summary>Probabilities of the random bonuses on equipment, by equipment slot.</summary>
public sealed class OptionRates : SheetAsset<OptionRates>
{
    private readonly Dictionary<EquipmentType, List<SubOptRate>> _rates = [];

    public IReadOnlyList<SubOptRate> GetRates(EquipmentType type) => _rates.GetValueOrDefault(type, []);

    /// <summary>Probabilities for the first bonus of a new piece. Each bonus that a piece already has becomes less likely in further draws.</summary>
    public IEnumerable<(int Id, float Chance)> GetChances(EquipmentType type, RarityType rarity)
    {
        var possible = GetRates(type).Where(option => option.MinRarity <= (int)rarity && option.GetRate(0) > 0).ToList();
        return possible.Select(option => (option.OptId, option.GetRate(0) / possible.Sum(candidate => candidate.GetRate(0))));
    }

    /// <summary>Draws the id of another bonus for a piece of equipment; −1 if none is possible.</summary>
    public static int Draw(IReadOnlyList<SubOptRate> rates, IReadOnlyList<PlayerItemOpt> currentOpt, int rarity, Random random)
    {
        return RateHelper.GetIndex(rates, Rate, random.NextSingle()) is >= 0 and var index ? rates[index].OptId : -1;

        float Rate(SubOptRate option) => option.MinRarity <= rarity ? option.GetRate(currentOpt.Count(current => current.Id == option.OptId)) : 0;
    }

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var group in Sheet.Group(rows, "item_type"))
            _rates[(EquipmentType)group[0].Int("item_type")] = group.ConvertAll(row => new SubOptRate(row));
    }
}

/// <summary>Weights of a bonus in a draw, by the number of times that the piece already has it.</summary>
public sealed class SubOptRate
{
    private const int MaxRates = 10;

    public SubOptRate() { }

    public SubOptRate(SheetRow row)
    {
        (OptId, MinRarity) = (row.Int("id"), row.Int("rarity"));
        for (var i = 0; i < MaxRates && row.Has($"rate_{i}"); i++) Rates.Add(row.Float($"rate_{i}"));
    }

    public int OptId { get; set; }

    /// <summary>Minimum rarity of equipment for this bonus.</summary>
    public int MinRarity { get; set; }

    public List<float> Rates { get; set; } = [];

    public float GetRate(int index) => index < Rates.Count ? Rates[index] : 0;
}
