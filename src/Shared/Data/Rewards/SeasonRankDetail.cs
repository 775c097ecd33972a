namespace Eightfold;

/// <summary>What a range of places earns at the end of a season.</summary>
public sealed class SeasonRankDetail
{
    public TypeReward TypeReward { get; private init; }

    /// <summary>The first and the last place of the range, both included.</summary>
    public int StartTop { get; private init; }

    /// <inheritdoc cref="StartTop"/>
    public int EndTop { get; private init; }

    /// <summary>The badge; empty for none.</summary>
    public string IconName { get; private init; } = "";

    public string RankRangeKeyLocalize { get; private init; } = "";

    public List<Resource> Rewards { get; private init; } = [];

    /// <summary>Both ends are inside.</summary>
    public bool Holds(int value) => StartTop <= value && value <= EndTop;

    /// <summary>One for each id. Its first row tells all but the rewards, of which each row may add some.</summary>
    public static List<SeasonRankDetail> Read(List<SheetRow> rows) => [.. Sheet.Group(rows, "id").Select(range =>
    {
        var first = range[0];
        return new SeasonRankDetail
        {
            TypeReward = first.Enum("type", TypeReward.Number),
            StartTop = first.Int("top_start"),
            EndTop = first.Int("top_end"),
            IconName = first.String("icon_name"),
            RankRangeKeyLocalize = first.String("rank_range_key_localize"),
            Rewards = [.. range.SelectMany(row => row.Rewards())],
        };
    })];
}

/// <summary>Whether a range counts places or percents of all places.</summary>
public enum TypeReward
{
    Number,
    Percent,
}
