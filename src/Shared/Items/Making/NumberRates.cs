namespace Eightfold;

/// <summary>How many options or sockets new gear has, by its rarity.</summary>
public sealed class NumberRates : SheetAsset<NumberRates>
{
    private readonly Dictionary<RarityType, List<NumberRate>> _rates = [];

    /// <summary>The fewest come first; the shares of all are 1 together.</summary>
    public IReadOnlyList<NumberRate> Of(RarityType rarity) => _rates.GetValueOrDefault(rarity, []);

    /// <summary>How likely there is a first one, a second, and so on.</summary>
    public IEnumerable<float> Chances(RarityType rarity) =>
        Of(rarity) is [.., var last] rates
            ? Enumerable.Range(1, last.Number).Select(number => rates.Where(rate => rate.Number >= number).Sum(rate => rate.Share))
            : [];

    public int Draw(RarityType rarity, Random random) =>
        RateHelper.GetIndex(Of(rarity), rate => rate.Share, random.NextSingle()) is >= 0 and var drawn ? Of(rarity)[drawn].Number : 0;

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var group in Sheet.Group(rows, "rarity"))
        {
            var total = group.Sum(row => row.Float("rate"));
            if (total <= 0) Log.Error($"{group[0].Place}: nothing of this can ever be drawn");
            _rates[(RarityType)group[0].Int("rarity")] = group.ConvertAll(row => new NumberRate(row.Int("number"), total > 0 ? row.Float("rate") / total : 0));
        }
    }
}

public readonly record struct NumberRate(int Number, float Share);
