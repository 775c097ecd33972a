namespace Eightfold;

/// <summary>Asks for boards of the best; <see cref="RankingSignals.GetGameRanking"/> tells when they are there.</summary>
public sealed class RankingHandler : AbstractHandler
{
    public RankingHandler(Connector connector) : base(connector) =>
        RegisterReceiver(OpCode.RANKING_GET_DATA, new GameRankingInbound(), OnRanking);

    public void GetRankingData(params ReadOnlySpan<RankingType> types)
    {
        var mask = 0L;
        foreach (var type in types) mask |= 1L << (int)type;
        Connector.Send(OpCode.RANKING_GET_DATA, new UnknownOutbound().PutLong(mask));
    }

    private static void OnRanking(GameRankingInbound answer)
    {
        if (answer.IsSuccess) DataAccountPlayer.PlayerRanking.SyncData(answer);
        RankingSignals.GetGameRanking.Post(answer);
    }
}
