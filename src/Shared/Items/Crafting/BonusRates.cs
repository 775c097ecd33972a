namespace Eightfold;

/// <summary>Probabilities of the random bonuses on equipment, by equipment slot.</summary>
public sealed class BonusRates : SheetAsset<BonusRates>
{
    private readonly Dictionary<EquipmentType, List<BonusWeights>> _weights = [];

    public IReadOnlyList<BonusWeights> GetWeights(EquipmentType type) => _weights.GetValueOrDefault(type, []);

    /// <summary>
    /// Probabilities for the first bonus of a new piece. Later draws differ: a bonus that the piece already has becomes
    /// less likely.
    /// </summary>
    public IEnumerable<(int Id, float Chance)> GetChances(EquipmentType type, RarityType rarity)
    {
        var possible = GetWeights(type).Where(bonus => bonus.MinRarity <= (int)rarity && bonus.GetWeight(0) > 0).ToList();
        return possible.Select(bonus => (bonus.BonusId, bonus.GetWeight(0) / possible.Sum(candidate => candidate.GetWeight(0))));
    }

    /// <summary>Draws the id of another bonus for a piece of equipment; −1 if none is possible.</summary>
    public static int Draw(IReadOnlyList<BonusWeights> weights, IReadOnlyList<RolledBonus> currentBonuses, int rarity, Random random)
    {
        return WeightedRandom.DrawIndex(weights, Rate, random.NextSingle()) is >= 0 and var index ? weights[index].BonusId : -1;

        float Rate(BonusWeights bonus) => bonus.MinRarity <= rarity ? bonus.GetWeight(currentBonuses.Count(current => current.Id == bonus.BonusId)) : 0;
    }

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var group in Sheet.Group(rows, "item_type"))
            _weights[(EquipmentType)group[0].Int("item_type")] = group.ConvertAll(row => new BonusWeights(row));
    }
}

/// <summary>Weights of a bonus in a draw, by the number of times that the piece already has it.</summary>
public sealed class BonusWeights
{
    private const int MaxWeightColumns = 10;

    public BonusWeights() { }

    public BonusWeights(SheetRow row)
    {
        (BonusId, MinRarity) = (row.Int("id"), row.Int("rarity"));
        for (var i = 0; i < MaxWeightColumns && row.HasColumn($"rate_{i}"); i++) Weights.Add(row.Float($"rate_{i}"));
    }

    public int BonusId { get; set; }

    /// <summary>Minimum rarity of equipment for this bonus.</summary>
    public int MinRarity { get; set; }

    public List<float> Weights { get; set; } = [];

    public float GetWeight(int ownedCount) => ownedCount < Weights.Count ? Weights[ownedCount] : 0;
}
