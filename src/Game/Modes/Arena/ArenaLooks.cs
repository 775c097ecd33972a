namespace Eightfold;

/// <summary>How a rank of the arena is shown.</summary>
public static class ArenaLooks
{
    /// <summary>Null between two ranks.</summary>
    public static ArenaRank? RankOf(long elo) => Loaders.RewardArenaData.Get()!.GetArenaRank(elo);

    public static int OwnPlace => PlaceOf(NetworkController.ConnectionHandler?.PlayerId ?? 0, DataAccountPlayer.PlayerArena?.Elo ?? 0);

    /// <summary>Which of the last rank's names and badges a player has, by the server's board; until that is known, those of most.</summary>
    public static int PlaceOf(long playerId, long elo) =>
        DataAccountPlayer.PlayerRanking.Get(RankingType.ARENA_SERVER_RANKING) is RankingBoard<ArenaRankingInBound> board
            ? ArenaBadges.GetIndexYourRank(board.RankingList, elo, playerId)
            : 2;

    /// <summary>The same with points that the board doesn't know yet.</summary>
    public static int PlaceWith(long playerId, long elo) =>
        DataAccountPlayer.PlayerRanking.Get(RankingType.ARENA_SERVER_RANKING) is RankingBoard<ArenaRankingInBound> { RankingList.Count: > 0 } board
            ? ArenaBadges.GetIndex(elo, board.RankingList.Count(row => row.PlayerId != playerId && row.Elo > elo))
            : 2;

    extension(ArenaRank rank)
    {
        /// <inheritdoc cref="GetTop"/>
        public Sprite? GetBadge(int place = 2) => rank.GetTop(place).GetBadge();

        public Color GetColor() => Loaders.ArenaRankDefinitionData.Get()!.GetColor(rank.RankType);

        /// <inheritdoc cref="GetTop"/>
        public string GetName(int place = 2) => rank.GetTop(place).RankRangeKeyLocalize.Localize();

        /// <summary>The last rank has a name and a badge for each place.</summary>
        /// <param name="place">0 for the first, 1 for the first ten, 2 for all others.</param>
        public RewardTop GetTop(int place) => rank.RewardTops[Math.Min(place, rank.RewardTops.Count - 1)];
    }

    public static Sprite? GetBadge(this RewardTop top) => World.Assets.Sprite($"arena/{top.IconName}");
}
