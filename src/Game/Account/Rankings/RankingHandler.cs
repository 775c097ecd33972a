namespace Eightfold;

/// <summary>Asks for boards of the best; <see cref="RankingSignals.GetGameRanking"/> tells when they are there.</summary>
public static class RankingHandler
{
    public static void GetRankingData(params ReadOnlySpan<RankingType> types) => GetRankingData(null, types);

    /// <param name="answered">Told how it went.</param>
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

    /// <summary>The heroes of somebody on a board, with all that they wear: in the board there may have been no room for it.</summary>
    /// <param name="got">Null for who isn't on it any more.</param>
    public static void GetHeroes(RankingType board, long playerId, Action<List<PlayerHero>?> got) => Requests.Ask<GameRankingInbound>(
        OpCode.RANKING_GET_DATA, new UnknownOutbound().PutLong(1L << (int)board).PutLong(playerId),
        answer => got(answer.Data.GetValueOrDefault(board)?.GetHeroes(playerId)));
}
