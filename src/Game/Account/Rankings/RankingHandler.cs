namespace Eightfold;

/// <summary>Requests leaderboards. <see cref="RankingSignals.RequestAnswered"/> is posted with the response.</summary>
public static class RankingHandler
{
    public static void RequestLeaderboards(params ReadOnlySpan<RankingType> types) => RequestLeaderboards(null, types);

    /// <param name="onResponse">Called with the response, also if it is an error.</param>
    public static void RequestLeaderboards(Action<ResultInbound>? onResponse, params ReadOnlySpan<RankingType> types)
    {
        var mask = 0L;
        foreach (var type in types) mask |= 1L << (int)type;
        Requests.AskInBackground<GameRankingInbound>(OpCode.RANKING_GET_DATA, new OutboundBuilder().PutLong(mask), response =>
        {
            if (response.IsSuccess) DataAccountPlayer.Leaderboards.Store(response);
            RankingSignals.RequestAnswered.Post(response);
            onResponse?.Invoke(response);
        });
    }

    /// <summary>Loads the heroes of a player on a leaderboard, with all equipment. The leaderboard itself may contain only a short form.</summary>
    /// <param name="onLoaded">Receives null if the player is no longer on the leaderboard.</param>
    public static void RequestHeroes(RankingType rankingType, long playerId, Action<List<PlayerHero>?> onLoaded) => Requests.Ask<GameRankingInbound>(
        OpCode.RANKING_GET_DATA, new OutboundBuilder().PutLong(1L << (int)rankingType).PutLong(playerId),
        response => onLoaded(response.Data.GetValueOrDefault(rankingType)?.GetHeroes(playerId)));
}
