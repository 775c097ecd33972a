namespace Eightfold;

/// <summary>The boards of the best that were asked for during this run.</summary>
public sealed class PlayerRanking
{
    private const int GoodFor = 60;

    private readonly Dictionary<RankingType, RankingBoard> _boards = [];

    /// <summary>Null before its first answer.</summary>
    public RankingBoard? Get(RankingType type) => _boards.GetValueOrDefault(type);

    /// <summary>The player has fought, and stands elsewhere on these: who looks at them next asks anew.</summary>
    public void Outdate(params ReadOnlySpan<RankingType> types)
    {
        foreach (var type in types) Get(type)?.ForceRefresh = true;
    }

    /// <summary>Takes over the boards of an answer; each is good for a minute.</summary>
    internal void SyncData(GameRankingInbound answer)
    {
        foreach (var (type, board) in answer.Data)
        {
            _boards[type] = board;
            board.SetTimeGetData(GoodFor);
            SignalOf(type)?.Post();
        }
    }

    private static Signal? SignalOf(RankingType type) => type switch
    {
        RankingType.RANKING_SURVIVAL => RankingSignals.SurvivalUpdateRankingPlayer,
        RankingType.ARENA_GROUP_RANKING => RankingSignals.ArenaUpdateYourRankingPlayer,
        RankingType.RANKING_SURVIVAL2 => RankingSignals.Survival2UpdateRankingPlayer,
        _ => null,
    };
}
