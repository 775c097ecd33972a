namespace Eightfold;

/// <summary>Which of the three badges of the arena's best somebody wears: the first, the first ten, all others.</summary>
public static class ArenaBadges
{
    /// <summary>Below, nobody has a badge by his place: the first picture stands for all.</summary>
    private const long RankedFrom = 3300;

    private const int FirstTen = 10;
    private const int BehindFirstTen = 11;

    /// <summary>By the player's own row on the board.</summary>
    public static int GetIndexYourRank(List<ArenaRankingInBound>? ranking, long elo, long playerId) =>
        ranking is null ? 0 : Of(elo, ranking.FindIndex(row => row.PlayerId == playerId));

    /// <summary>By where the points would stand on the board.</summary>
    public static int GetIndexLeaderBoardYourRank(List<ArenaRankingInBound>? ranking, long elo) =>
        ranking is null ? 0 : Of(elo, ranking.FindIndex(row => row.Elo <= elo));

    /// <summary>The player's place with these points, from 0 on; 11 for all after the tenth.</summary>
    public static int GetCurrentRank(List<ArenaRankingInBound>? ranking, long elo, long playerId)
    {
        if (ranking is null || elo < RankedFrom) return 0;
        return ranking.FindIndex(row => row.PlayerId == playerId && row.Elo == elo) is >= 0 and < FirstTen and var place ? place : BehindFirstTen;
    }

    /// <param name="place">From 0 on; -1 for who isn't on the board.</param>
    public static int Of(long elo, int place) => elo < RankedFrom || place == 0 ? 0 : place is > 0 and < FirstTen ? 1 : 2;
}
