namespace Eightfold;

/// <summary>Badges of the top arena rank by leaderboard position: 0 for the first player, 1 for the rest of the top ten, 2 for all others.</summary>
public static class ArenaBadges
{
    /// <summary>Minimum rating for badges by position. All players below it have badge 0.</summary>
    private const long MinRankedElo = 3300;

    private const int TopTen = 10;
    private const int PositionAfterTopTen = 11;

    /// <summary>Badge for the player's own row on the leaderboard.</summary>
    public static int GetOwnBadge(List<ArenaRankingRow>? ranking, long elo, long playerId) =>
        ranking is null ? 0 : GetBadge(elo, ranking.FindIndex(row => row.PlayerId == playerId));

    /// <summary>Badge for the position that a rating would have on the leaderboard.</summary>
    public static int GetBadgeByElo(List<ArenaRankingRow>? ranking, long elo) =>
        ranking is null ? 0 : GetBadge(elo, ranking.FindIndex(row => row.Elo <= elo));

    /// <summary>The player's leaderboard position, from 0 on; 11 for all positions after the top ten. Always 0 below the minimum rating.</summary>
    public static int GetPosition(List<ArenaRankingRow>? ranking, long elo, long playerId)
    {
        if (ranking is null || elo < MinRankedElo) return 0;
        return ranking.FindIndex(row => row.PlayerId == playerId && row.Elo == elo) is >= 0 and < TopTen and var position ? position : PositionAfterTopTen;
    }

    /// <param name="position">Position from 0 on; −1 if not on the leaderboard.</param>
    public static int GetBadge(long elo, int position) => elo < MinRankedElo || position == 0 ? 0 : position is > 0 and < TopTen ? 1 : 2;
}
