namespace Eightfold;

/// <summary>Probabilities for the number of bonuses or sockets on new equipment, by rarity.</summary>
public sealed class CountDistribution : SheetAsset<CountDistribution>
{
    private readonly Dictionary<RarityType, List<CountProbability>> _chances = [];

    /// <summary>Probability of each exact number. Sorted by number, ascending; the probabilities add up to 1.</summary>
    public IReadOnlyList<CountProbability> GetProbabilities(RarityType rarity) => _chances.GetValueOrDefault(rarity, []);

    /// <summary>Probabilities of at least one bonus or socket, at least two, and so on.</summary>
    public IEnumerable<float> GetAtLeastProbabilities(RarityType rarity) =>
        GetProbabilities(rarity) is [.., var last] chances
            ? Enumerable.Range(1, last.Count).Select(number => chances.Where(chance => chance.Count >= number).Sum(chance => chance.Chance))
            : [];

    public int Draw(RarityType rarity, Random random) =>
        WeightedRandom.DrawIndex(GetProbabilities(rarity), chance => chance.Chance, random.NextSingle()) is >= 0 and var index
            ? GetProbabilities(rarity)[index].Count : 0;

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var group in Sheet.Group(rows, "rarity"))
        {
            var total = group.Sum(row => row.Float("rate"));
            if (total <= 0) Log.Error($"{group[0].Position}: all rates are 0");
            _chances[(RarityType)group[0].Int("rarity")] = group.ConvertAll(row =>
                new CountProbability(row.Int("number"), total > 0 ? row.Float("rate") / total : 0));
        }
    }
}

public readonly record struct CountProbability(int Count, float Chance);
