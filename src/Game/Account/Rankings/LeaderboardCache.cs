namespace Eightfold;

/// <summary>Leaderboards that were received from the server.</summary>
public sealed class LeaderboardCache
{
    private const int CacheSeconds = 60;

    private readonly Dictionary<RankingType, RankingBoard> _boards = [];

    /// <summary>Returns the cached leaderboard, even if it is outdated; null if it hasn't been loaded yet.</summary>
    public RankingBoard? Get(RankingType type) => _boards.GetValueOrDefault(type);

    /// <summary>Marks leaderboards as outdated after a battle that may have changed the player's rank.</summary>
    public void Invalidate(params ReadOnlySpan<RankingType> types)
    {
        foreach (var type in types) Get(type)?.NeedsRefresh = true;
    }

    /// <summary>Stores the received leaderboards, each for one minute.</summary>
    internal void Store(GameRankingInbound response)
    {
        foreach (var (type, board) in response.Data)
        {
            _boards[type] = board;
            board.ExpireAfter(CacheSeconds);
            GetSignal(type)?.Post();
        }
    }

    private static Signal? GetSignal(RankingType type) => type switch
    {
        RankingType.RANKING_SURVIVAL => RankingSignals.SurvivalRankingReceived,
        RankingType.ARENA_GROUP_RANKING => RankingSignals.ArenaGroupRankingReceived,
        RankingType.RANKING_SURVIVAL2 => RankingSignals.Survival2RankingReceived,
        _ => null,
    };
}
