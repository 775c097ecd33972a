namespace Eightfold.Server;

/// <summary>Tells the boards of the best.</summary>
public sealed class RankingFeature : Feature
{
    private static readonly RankingType[] All =
    [
        RankingType.RANKING_SURVIVAL, RankingType.RANKING_SURVIVAL_HALL_OF_FAME, RankingType.ARENA_GROUP_RANKING, RankingType.ARENA_SERVER_RANKING,
        RankingType.EVENT_TRIAL_BOSS_SERVER_RANKING, RankingType.RANKING_SURVIVAL2,
    ];

    /// <summary>Bytes of a packed board: all of them fit into one answer.</summary>
    private const int Room = 18_000;

    /// <summary>As each board was told last. While its rows stay the same they aren't packed again: that takes longer than all the rest.</summary>
    private readonly Dictionary<RankingType, (List<RankingRow> Rows, byte[] Packed)> _told = [];

    public RankingFeature() => On(OpCode.RANKING_GET_DATA, GetBoards);

    internal SeasonBoards Seasons => field ??= new SeasonBoards(Server);

    /// <summary>The best in the boss trial.</summary>
    internal void TellTrial(Request request) => Tell(request, RankingType.EVENT_TRIAL_BOSS_SERVER_RANKING);

    private LogicCode GetBoards(Request request)
    {
        var (wanted, player) = (request.Body.GetLong(), request.Body.GetLong());
        var sent = All.Where(board => (wanted >> (int)board & 1) != 0).Order().ToList();
        request.Answer.PutLong(sent.Aggregate(0L, (mask, board) => mask | 1L << (int)board));
        foreach (var type in sent) Tell(request, type, player);
        return LogicCode.SUCCESS;
    }

    /// <param name="player">The only one who is asked about; 0 for the whole board.</param>
    private void Tell(Request request, RankingType type, long player = 0)
    {
        var (standing, place, percent) = type switch
        {
            RankingType.ARENA_GROUP_RANKING => Server.Ladder.OfGroup(request.Account),
            RankingType.ARENA_SERVER_RANKING => Server.Ladder.OfServer(request.Account),
            _ => Seasons.Show(type, request.Account),
        };
        // Only the boss trial counts from 0. Whoever stands nowhere is told so by a number below it.
        if (place == 0 || type == RankingType.EVENT_TRIAL_BOSS_SERVER_RANKING) place--;
        var rows = player == 0 ? PackOnce(type, standing) : Pack(standing.FindAll(row => row.PlayerId == player));
        request.Answer.PutPacked([.. rows, .. StringCompressor.Pack($$""","1":{{place}},"2":{{percent}}}""")]);
    }

    private byte[] PackOnce(RankingType type, List<RankingRow> rows)
    {
        if (!_told.TryGetValue(type, out var told) || !told.Rows.SequenceEqual(rows)) _told[type] = told = (rows, Pack(rows));
        return told.Packed;
    }

    /// <summary>With all that the heroes wear, or as much of it as there is room for.</summary>
    private static byte[] Pack(List<RankingRow> rows)
    {
        var packed = Write(rows);
        return packed.Length <= Room
            ? packed
            : Write(rows.ConvertAll(row => row is HeroRankingRow { HeroList: { } heroes } shown ? shown.With(Ladder.AsShown(heroes)) : row));

        static byte[] Write(List<RankingRow> rows) => StringCompressor.Pack($$"""{"0":{{Json.Write(rows)}}""");
    }
}
