namespace Eightfold;

/// <summary>Names, badges and colours of arena ranks.</summary>
public static class ArenaRankDisplay
{
    /// <summary>Null if no rank covers this rating.</summary>
    public static ArenaRank? GetRank(long elo) => Loaders.ArenaRanks.Get()!.GetArenaRank(elo);

    public static int OwnBadgeIndex => GetBadgeIndex(NetworkController.ConnectionHandler?.PlayerId ?? 0, DataAccountPlayer.PlayerArena?.Elo ?? 0);

    /// <summary>
    /// Badge index of a player in the highest rank, by the server's leaderboard: 0 for the first, 1 for the rest of the
    /// top ten, 2 for all others and while the leaderboard isn't loaded.
    /// </summary>
    public static int GetBadgeIndex(long playerId, long elo) =>
        DataAccountPlayer.PlayerRanking.Get(RankingType.ARENA_SERVER_RANKING) is RankingBoard<ArenaRankingInBound> board
            ? ArenaBadges.GetOwnBadge(board.RankingList, elo, playerId)
            : 2;

    /// <summary>Badge index for a rating that the leaderboard doesn't contain yet.</summary>
    public static int PredictBadgeIndex(long playerId, long elo) =>
        DataAccountPlayer.PlayerRanking.Get(RankingType.ARENA_SERVER_RANKING) is RankingBoard<ArenaRankingInBound> { RankingList.Count: > 0 } board
            ? ArenaBadges.GetBadge(elo, board.RankingList.Count(row => row.PlayerId != playerId && row.Elo > elo))
            : 2;

    extension(ArenaRank rank)
    {
        /// <inheritdoc cref="GetTop"/>
        public Sprite? GetBadge(int badgeIndex = 2) => rank.GetTop(badgeIndex).GetBadge();

        public Color GetColor() => Loaders.ArenaRankDefinitionData.Get()!.GetColor(rank.RankType);

        /// <inheritdoc cref="GetTop"/>
        public string GetName(int badgeIndex = 2) => rank.GetTop(badgeIndex).RankRangeKeyLocalize.Localize();

        /// <summary>Returns the rank's name, badge and rewards. In the highest rank, they depend on the leaderboard position.</summary>
        /// <param name="badgeIndex">0 for the first, 1 for the rest of the top ten, 2 for all others.</param>
        public RewardTop GetTop(int badgeIndex) => rank.RewardTops[Math.Min(badgeIndex, rank.RewardTops.Count - 1)];
    }

    public static Sprite? GetBadge(this RewardTop top) => World.Assets.Sprite($"arena/{top.IconName}");
}
