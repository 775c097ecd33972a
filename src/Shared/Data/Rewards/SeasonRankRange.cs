namespace Eightfold;

/// <summary>Rewards for a range of ranks at the end of a season.</summary>
public sealed class SeasonRankRange
{
    public RankUnit Unit { get; private init; }

    /// <summary>First rank or percentage of the range, inclusive.</summary>
    public int FirstRank { get; private init; }

    /// <summary>Last rank or percentage of the range, inclusive.</summary>
    public int LastRank { get; private init; }

    /// <summary>Name of the badge; empty for none.</summary>
    public string IconName { get; private init; } = "";

    public string RangeTextKey { get; private init; } = "";

    public List<Resource> Rewards { get; private init; } = [];

    /// <summary>Whether the range contains a rank or percentage, in the range's own unit.</summary>
    public bool Contains(int rankOrPercent) => FirstRank <= rankOrPercent && rankOrPercent <= LastRank;

    /// <summary>Reads one range for each id. Its first row has all values; the others only add rewards.</summary>
    public static List<SeasonRankRange> Read(List<SheetRow> rows) => [.. Sheet.Group(rows, "id").Select(range =>
    {
        var first = range[0];
        return new SeasonRankRange
        {
            Unit = first.Enum("type", RankUnit.Number),
            FirstRank = first.Int("top_start"),
            LastRank = first.Int("top_end"),
            IconName = first.String("icon_name"),
            RangeTextKey = first.String("rank_range_key_localize"),
            Rewards = [.. range.SelectMany(row => row.Rewards())],
        };
    })];
}

/// <summary>Unit of a range: ranks, or rank as a percentage of all players.</summary>
public enum RankUnit
{
    Number,
    Percent,
}
