namespace Eightfold;

/// <summary>Names, badges and colours of arena ranks.</summary>
public static class ArenaRankDisplay
{
    /// <summary>Returns the rank for a rating; null if no rank covers it.</summary>
    public static ArenaRank? GetRank(long elo) => AssetPaths.ArenaRanks.Get()!.GetArenaRank(elo);

    public static int OwnBadgeIndex => GetBadgeIndex(NetworkController.ConnectionHandler?.PlayerId ?? 0, DataAccountPlayer.PlayerArena?.Elo ?? 0);

    /// <summary>
    /// Returns the index of a player's badge in the highest rank, by the server's leaderboard: 0 for the first player,
    /// 1 for the rest of the top ten, 2 for all others and while the leaderboard isn't loaded.
    /// </summary>
    public static int GetBadgeIndex(long playerId, long elo) =>
        DataAccountPlayer.Leaderboards.Get(RankingType.ARENA_SERVER_RANKING) is RankingBoard<ArenaRankingRow> board
            ? ArenaBadges.GetOwnBadge(board.RankingList, elo, playerId)
            : 2;

    /// <summary>Returns the badge index as <see cref="GetBadgeIndex"/> does, for a rating that the leaderboard doesn't contain yet.</summary>
    public static int PredictBadgeIndex(long playerId, long elo) =>
        DataAccountPlayer.Leaderboards.Get(RankingType.ARENA_SERVER_RANKING) is RankingBoard<ArenaRankingRow> { RankingList.Count: > 0 } board
            ? ArenaBadges.GetBadge(elo, board.RankingList.Count(row => row.PlayerId != playerId && row.Elo > elo))
            : 2;

    extension(ArenaRank rank)
    {
        /// <summary>Returns the rank's badge. In the highest rank, it depends on the badge index, see <see cref="GetRewardTier"/>.</summary>
        public Sprite? GetBadge(int badgeIndex = 2) => rank.GetRewardTier(badgeIndex).GetBadge();

        public Color GetColor() => AssetPaths.ArenaRankDefinitionData.Get()!.GetColor(rank.Number);

        /// <summary>Returns the rank's localized name. In the highest rank, it depends on the badge index, see <see cref="GetRewardTier"/>.</summary>
        public string GetName(int badgeIndex = 2) => rank.GetRewardTier(badgeIndex).PositionsTextKey.Localize();

        /// <summary>Returns the rank's name, badge and rewards. In the highest rank, they depend on the leaderboard position.</summary>
        /// <param name="badgeIndex">0 for the first, 1 for the rest of the top ten, 2 for all others.</param>
        public ArenaRewardTier GetRewardTier(int badgeIndex) => rank.RewardTiers[Math.Min(badgeIndex, rank.RewardTiers.Count - 1)];
    }

    public static Sprite? GetBadge(this ArenaRewardTier tier) => World.Assets.Sprite($"arena/{tier.IconName}");
}
