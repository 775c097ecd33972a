namespace Eightfold;

/// <summary>Requests leaderboards. <see cref="RankingSignals.GetGameRanking"/> is posted with the response.</summary>
public static class RankingHandler
{
    public static void GetRankingData(params ReadOnlySpan<RankingType> types) => GetRankingData(null, types);

    /// <param name="answered">Called with the response, also if it is an error.</param>
    public static void GetRankingData(Action<AbstractLogicCode>? answered, params ReadOnlySpan<RankingType> types)
    {
        var mask = 0L;
        foreach (var type in types) mask |= 1L << (int)type;
        Requests.AskQuietly<GameRankingInbound>(OpCode.RANKING_GET_DATA, new UnknownOutbound().PutLong(mask), answer =>
        {
            if (answer.IsSuccess) DataAccountPlayer.PlayerRanking.SyncData(answer);
            RankingSignals.GetGameRanking.Post(answer);
            answered?.Invoke(answer);
        });
    }

    /// <summary>Loads the heroes of a player on a leaderboard, with all equipment. The leaderboard itself may contain only a short form.</summary>
    /// <param name="got">Receives null if the player is no longer on the leaderboard.</param>
    public static void GetHeroes(RankingType board, long playerId, Action<List<PlayerHero>?> got) => Requests.Ask<GameRankingInbound>(
        OpCode.RANKING_GET_DATA, new UnknownOutbound().PutLong(1L << (int)board).PutLong(playerId),
        answer => got(answer.Data.GetValueOrDefault(board)?.GetHeroes(playerId)));
}
