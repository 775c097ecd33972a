namespace Eightfold;

/// <summary>Event boxes that drop in the campaign.</summary>
public sealed class BoxDrops : SheetAsset<BoxDrops>
{
    public IReadOnlyList<BoxDrop> MapDrops { get; private set; } = [];

    /// <summary>Id of the chest that drops.</summary>
    public int ChestId { get; private set; }

    /// <summary>Maximum number of boxes per day; 0 for no limit.</summary>
    public int MaxPerDay { get; private set; }

    /// <summary>Returns a random number of boxes for a victory, and adds it to the player's daily count.</summary>
    /// <param name="map">Number of the campaign map, which is the same in all worlds and difficulties.</param>
    public int Roll(PlayerEventBoxes record, int map, Random random)
    {
        if (MapDrops.FirstOrDefault(entry => entry.MapNumber == map) is not { } drop || random.Next(100) >= drop.ChancePercent) return 0;
        var count = random.Next(drop.MinCount, drop.MaxCount + 1);
        if (MaxPerDay > 0) count = Math.Clamp(MaxPerDay - record.DailyBoxCount, 0, count);
        record.DailyBoxCount += count;
        return count;
    }

    /// <summary>Merges the rows of each campaign map: the widest range of amounts applies, and the chance of the last row.</summary>
    protected override void LoadData(List<SheetRow> rows)
    {
        (ChestId, MaxPerDay) = (rows[0].Int("chest"), rows[0].Int("limit"));
        MapDrops = [.. rows.GroupBy(row => row.Int("map_id") % 10).OrderBy(entry => entry.Key).Select(entry =>
            new BoxDrop(entry.Key, entry.Min(row => row.Int("min_drop")), entry.Max(row => row.Int("max_drop")), entry.Last().Int("rate_client", 100)))];
    }
}

/// <param name="ChancePercent">Chance of a drop per victory, in percent.</param>
public sealed record BoxDrop(int MapNumber, int MinCount, int MaxCount, int ChancePercent);
