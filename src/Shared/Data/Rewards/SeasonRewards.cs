namespace Eightfold;

/// <summary>
/// Rewards at the end of a season. For the top players, they depend on the rank; for all others, on the rank as a
/// percentage of all players.
/// </summary>
public sealed class SeasonRewards : SheetAsset<SeasonRewards>
{
    public List<SeasonRankRange> Ranges { get; private set; } = [];

    /// <summary>The range that contains a player; null if unranked.</summary>
    /// <param name="percent">Rank as a percentage of all players.</param>
    public SeasonRankRange? Find(int rank, int percent) => Ranges.Find(range => range.Contains(range.Unit == RankUnit.Percent ? percent : rank));

    /// <summary>
    /// Badge for a rank on a leaderboard. The number of all players is unknown there, so everybody after the top
    /// players has the badge of the first percentage range.
    /// </summary>
    public string GetBadge(int rank) => Ranges.Find(range => range.Unit == RankUnit.Percent || range.Contains(rank))?.IconName ?? "";

    /// <summary>
    /// Caption of a range. The first percentage range follows the top players. Its caption therefore begins with a rank
    /// instead of a percentage: "Rank 101 to 5%".
    /// </summary>
    public string GetCaption(SeasonRankRange range)
    {
        var previous = Ranges.ElementAtOrDefault(Ranges.IndexOf(range) - 1);
        return (range.Unit, previous?.Unit) switch
        {
            (RankUnit.Number, _) => $"{"rank".Localize()} {range.FirstRank}{(range.LastRank > range.FirstRank ? $" - {range.LastRank}" : "")}",
            (_, RankUnit.Number) => UtilityGame.Format("first_percent_rank".Localize(), previous.LastRank + 1, range.LastRank),
            _ => $"{range.FirstRank}% - {range.LastRank}%",
        };
    }

    protected override void LoadData(List<SheetRow> rows) => Ranges = SeasonRankRange.Read(rows);
}
