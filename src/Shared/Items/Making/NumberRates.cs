namespace Eightfold;

/// <summary>Probabilities for the number of bonuses or sockets on new equipment, by rarity.</summary>
public sealed class NumberRates : SheetAsset<NumberRates>
{
    private readonly Dictionary<RarityType, List<NumberRate>> _rates = [];

    /// <summary>Probability of each exact number. Sorted by number, ascending; the probabilities add up to 1.</summary>
    public IReadOnlyList<NumberRate> GetRates(RarityType rarity) => _rates.GetValueOrDefault(rarity, []);

    /// <summary>Probabilities of at least one bonus or socket, at least two, and so on.</summary>
    public IEnumerable<float> GetChances(RarityType rarity) =>
        GetRates(rarity) is [.., var last] rates
            ? Enumerable.Range(1, last.Number).Select(number => rates.Where(rate => rate.Number >= number).Sum(rate => rate.Chance))
            : [];

    public int Draw(RarityType rarity, Random random) =>
        RateHelper.GetIndex(GetRates(rarity), rate => rate.Chance, random.NextSingle()) is >= 0 and var index ? GetRates(rarity)[index].Number : 0;

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var group in Sheet.Group(rows, "rarity"))
        {
            var total = group.Sum(row => row.Float("rate"));
            if (total <= 0) Log.Error($"{group[0].Position}: all rates are 0");
            _rates[(RarityType)group[0].Int("rarity")] = group.ConvertAll(row => new NumberRate(row.Int("number"), total > 0 ? row.Float("rate") / total : 0));
        }
    }
}

public readonly record struct NumberRate(int Number, float Chance);
