namespace Eightfold;

/// <summary>Boxes of a season that lie about in the campaign.</summary>
public sealed class BoxDrops : SheetAsset<BoxDrops>
{
    public IReadOnlyList<BoxDrop> Lands { get; private set; } = [];

    /// <summary>Which chest they are.</summary>
    public int Chest { get; private set; }

    /// <summary>So many a day; 0 for as many as one finds.</summary>
    public int Limit { get; private set; }

    /// <summary>What a victory brings beside the rest; the record counts it.</summary>
    /// <param name="map">The number of the land, whatever its form.</param>
    public int Find(PlayerEventBoxes found, int map, Random random)
    {
        if (Lands.FirstOrDefault(land => land.Map == map) is not { } drop || random.Next(100) >= drop.Chance) return 0;
        var count = random.Next(drop.Least, drop.Most + 1);
        if (Limit > 0) count = Math.Clamp(Limit - found.DailyBoxCount, 0, count);
        found.DailyBoxCount += count;
        return count;
    }

    /// <summary>Several rows can be about one land: the last chance counts, and the widest range.</summary>
    protected override void LoadData(List<SheetRow> rows)
    {
        (Chest, Limit) = (rows[0].Int("chest"), rows[0].Int("limit"));
        Lands = [.. rows.GroupBy(row => row.Int("map_id") % 10).OrderBy(land => land.Key).Select(land =>
            new BoxDrop(land.Key, land.Min(row => row.Int("min_drop")), land.Max(row => row.Int("max_drop")), land.Last().Int("rate_client", 100)))];
    }
}

/// <param name="Chance">In a hundred victories.</param>
public sealed record BoxDrop(int Map, int Least, int Most, int Chance);
