namespace Eightfold;

/// <summary>Which options gear gets, and how often, by the kind of piece.</summary>
public sealed class OptionRates : SheetAsset<OptionRates>
{
    private readonly Dictionary<EquipmentType, List<SubOptRate>> _rates = [];

    public IReadOnlyList<SubOptRate> Of(EquipmentType type) => _rates.GetValueOrDefault(type, []);

    /// <summary>What the first option of a new piece can be; what it has already comes less often.</summary>
    public IEnumerable<(int Id, float Chance)> Chances(EquipmentType type, RarityType rarity)
    {
        var possible = Of(type).Where(option => option.MinRarity <= (int)rarity && option.GetRate(0) > 0).ToList();
        return possible.Select(option => (option.OptId, option.GetRate(0) / possible.Sum(other => other.GetRate(0))));
    }

    /// <summary>Draws another option for a piece of gear; −1 when it can't get any.</summary>
    public static int Draw(IReadOnlyList<SubOptRate> origin, IReadOnlyList<PlayerItemOpt> currentOpt, int rarity, Random random)
    {
        return RateHelper.GetIndex(origin, Rate, random.NextSingle()) is >= 0 and var drawn ? origin[drawn].OptId : -1;

        float Rate(SubOptRate option) => option.MinRarity <= rarity ? option.GetRate(currentOpt.Count(current => current.Id == option.OptId)) : 0;
    }

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var group in Sheet.Group(rows, "item_type"))
            _rates[(EquipmentType)group[0].Int("item_type")] = group.ConvertAll(row => new SubOptRate(row));
    }
}

/// <summary>How often an option is drawn for a piece of gear that has it so many times already.</summary>
public sealed class SubOptRate
{
    private const int Most = 10;

    public SubOptRate() { }

    public SubOptRate(SheetRow row)
    {
        (OptId, MinRarity) = (row.Int("id"), row.Int("rarity"));
        for (var i = 0; i < Most && row.Has($"rate_{i}"); i++) Rates.Add(row.Float($"rate_{i}"));
    }

    public int OptId { get; set; }

    /// <summary>The lowest rarity of gear that can get it.</summary>
    public int MinRarity { get; set; }

    public List<float> Rates { get; set; } = [];

    public float GetRate(int index) => index < Rates.Count ? Rates[index] : 0;
}
