namespace Eightfold;

/// <summary>Cache of the leaderboards.</summary>
public sealed class PlayerRanking
{
    private const int CacheSeconds = 60;

    private readonly Dictionary<RankingType, RankingBoard> _boards = [];

    /// <summary>Null if it hasn't been loaded yet.</summary>
    public RankingBoard? Get(RankingType type) => _boards.GetValueOrDefault(type);

    /// <summary>Marks leaderboards as outdated after a battle that may have changed the player's rank.</summary>
    public void Invalidate(params ReadOnlySpan<RankingType> types)
    {
        foreach (var type in types) Get(type)?.ForceRefresh = true;
    }

    /// <summary>Stores the received leaderboards, each for one minute.</summary>
    internal void SyncData(GameRankingInbound response)
    {
        foreach (var (type, board) in response.Data)
        {
            _boards[type] = board;
            board.SetTimeGetData(CacheSeconds);
            GetSignal(type)?.Post();
        }
    }

    private static Signal? GetSignal(RankingType type) => type switch
    {
        RankingType.RANKING_SURVIVAL => RankingSignals.SurvivalUpdateRankingPlayer,
        RankingType.ARENA_GROUP_RANKING => RankingSignals.ArenaUpdateYourRankingPlayer,
        RankingType.RANKING_SURVIVAL2 => RankingSignals.Survival2UpdateRankingPlayer,
        _ => null,
    };
}
