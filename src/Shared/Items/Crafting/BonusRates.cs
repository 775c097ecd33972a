namespace Eightfold;

/// <summary>Probabilities of the random bonuses on equipment, by equipment slot.</summary>
public sealed class BonusRates : SheetAsset<BonusRates>
{
    private readonly Dictionary<EquipmentType, List<BonusRate>> _rates = [];

    public IReadOnlyList<BonusRate> GetRates(EquipmentType type) => _rates.GetValueOrDefault(type, []);

    /// <summary>
    /// Probabilities for the first bonus of a new piece. Later draws differ: a bonus that the piece already has becomes
    /// less likely.
    /// </summary>
    public IEnumerable<(int Id, float Chance)> GetChances(EquipmentType type, RarityType rarity)
    {
        var possible = GetRates(type).Where(option => option.MinRarity <= (int)rarity && option.GetWeight(0) > 0).ToList();
        return possible.Select(option => (option.BonusId, option.GetWeight(0) / possible.Sum(candidate => candidate.GetWeight(0))));
    }

    /// <summary>Draws the id of another bonus for a piece of equipment; −1 if none is possible.</summary>
    public static int Draw(IReadOnlyList<BonusRate> rates, IReadOnlyList<RolledBonus> currentOpt, int rarity, Random random)
    {
        return WeightedRandom.DrawIndex(rates, Rate, random.NextSingle()) is >= 0 and var index ? rates[index].BonusId : -1;

        float Rate(BonusRate option) => option.MinRarity <= rarity ? option.GetWeight(currentOpt.Count(current => current.Id == option.BonusId)) : 0;
    }

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var group in Sheet.Group(rows, "item_type"))
            _rates[(EquipmentType)group[0].Int("item_type")] = group.ConvertAll(row => new BonusRate(row));
    }
}

/// <summary>Weights of a bonus in a draw, by the number of times that the piece already has it.</summary>
public sealed class BonusRate
{
    private const int MaxRates = 10;

    public BonusRate() { }

    public BonusRate(SheetRow row)
    {
        (BonusId, MinRarity) = (row.Int("id"), row.Int("rarity"));
        for (var i = 0; i < MaxRates && row.Has($"rate_{i}"); i++) Weights.Add(row.Float($"rate_{i}"));
    }

    public int BonusId { get; set; }

    /// <summary>Minimum rarity of equipment for this bonus.</summary>
    public int MinRarity { get; set; }

    public List<float> Weights { get; set; } = [];

    public float GetWeight(int index) => index < Weights.Count ? Weights[index] : 0;
}
