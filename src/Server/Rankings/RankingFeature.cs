namespace Eightfold.Server;

/// <summary>Sends the leaderboards.</summary>
public sealed class RankingFeature : Feature
{
    private static readonly RankingType[] SupportedRankings =
    [
        RankingType.RANKING_SURVIVAL, RankingType.RANKING_SURVIVAL_HALL_OF_FAME, RankingType.ARENA_GROUP_RANKING, RankingType.ARENA_SERVER_RANKING,
        RankingType.EVENT_TRIAL_BOSS_SERVER_RANKING, RankingType.RANKING_SURVIVAL2,
    ];

    /// <summary>Maximum bytes of a compressed leaderboard, so that all of them fit into one answer.</summary>
    private const int MaxCompressedSize = 18_000;

    /// <summary>
    /// Cache of the compressed leaderboards, since compressing them is the slowest part of a request. They are
    /// compressed again when their rows have changed.
    /// </summary>
    private readonly Dictionary<RankingType, (List<RankingRow> Rows, byte[] Packed)> _compressedBoards = [];

    public RankingFeature() => On(OpCode.RANKING_GET_DATA, SendBoards);

    internal SeasonBoards SeasonBoards => field ??= new SeasonBoards(Server);

    /// <summary>Sends the leaderboard of the boss trial.</summary>
    internal void SendBossTrialBoard(Request request) => Send(request, RankingType.EVENT_TRIAL_BOSS_SERVER_RANKING);

    private LogicCode SendBoards(Request request)
    {
        var (requestedMask, playerId) = (request.Body.GetLong(), request.Body.GetLong());
        var sent = SupportedRankings.Where(board => (requestedMask >> (int)board & 1) != 0).Order().ToList();
        request.Answer.PutLong(sent.Aggregate(0L, (mask, board) => mask | 1L << (int)board));
        foreach (var type in sent) Send(request, type, playerId);
        return LogicCode.SUCCESS;
    }

    /// <param name="playerId">Sends only the row of the player with this id; 0 for the whole leaderboard.</param>
    private void Send(Request request, RankingType type, long playerId = 0)
    {
        var (allRows, position, percent) = type switch
        {
            RankingType.ARENA_GROUP_RANKING => Server.ArenaLeaderboard.GetGroupBoard(request.Account),
            RankingType.ARENA_SERVER_RANKING => Server.ArenaLeaderboard.GetServerBoard(request.Account),
            _ => SeasonBoards.GetRows(type, request.Account),
        };
        // Clients expect the position from 0 for the boss trial, from 1 for the others, and −1 if the player has none.
        if (position == 0 || type == RankingType.EVENT_TRIAL_BOSS_SERVER_RANKING) position--;
        var rows = playerId == 0 ? CompressCached(type, allRows) : Compress(allRows.FindAll(row => row.PlayerId == playerId));
        request.Answer.PutCompressed([.. rows, .. StringCompressor.CompressToBytes($$""","1":{{position}},"2":{{percent}}}""")]);
    }

    private byte[] CompressCached(RankingType type, List<RankingRow> rows)
    {
        if (!_compressedBoards.TryGetValue(type, out var cached) || !cached.Rows.SequenceEqual(rows)) _compressedBoards[type] = cached = (rows, Compress(rows));
        return cached.Packed;
    }

    /// <summary>Compresses the rows. If the result is too long, the heroes' gear is reduced.</summary>
    private static byte[] Compress(List<RankingRow> rows)
    {
        var compressed = Write(rows);
        return compressed.Length <= MaxCompressedSize
            ? compressed
            : Write(rows.ConvertAll(row =>
                row is HeroRankingRow { HeroList: { } heroes } heroRow ? heroRow.WithHeroes(ArenaLeaderboard.ReduceGear(heroes)) : row));

        static byte[] Write(List<RankingRow> rows) => StringCompressor.CompressToBytes($$"""{"0":{{Json.Write(rows)}}""");
    }
}
