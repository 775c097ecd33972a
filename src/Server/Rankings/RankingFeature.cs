namespace Eightfold.Server;

/// <summary>Tells the boards of the best.</summary>
public sealed class RankingFeature : Feature
{
    private static readonly RankingType[] All =
    [
        RankingType.RANKING_SURVIVAL, RankingType.RANKING_SURVIVAL_HALL_OF_FAME, RankingType.ARENA_GROUP_RANKING, RankingType.ARENA_SERVER_RANKING,
        RankingType.EVENT_TRIAL_BOSS_SERVER_RANKING, RankingType.RANKING_SURVIVAL2,
    ];

    /// <summary>As each board was told last. While its rows stay the same they aren't packed again: that takes longer than all the rest.</summary>
    private readonly Dictionary<RankingType, (List<RankingRow> Rows, byte[] Packed)> _told = [];

    public RankingFeature() => On(OpCode.RANKING_GET_DATA, GetBoards);

    internal SeasonBoards Seasons => field ??= new SeasonBoards(Server);

    /// <summary>The best in the boss trial.</summary>
    internal void TellTrial(Request request) => Tell(request, RankingType.EVENT_TRIAL_BOSS_SERVER_RANKING);

    private LogicCode GetBoards(Request request)
    {
        var wanted = request.Body.GetLong();
        var sent = All.Where(board => (wanted >> (int)board & 1) != 0).Order().ToList();
        request.Answer.PutLong(sent.Aggregate(0L, (mask, board) => mask | 1L << (int)board));
        foreach (var type in sent) Tell(request, type);
        return LogicCode.SUCCESS;
    }

    private void Tell(Request request, RankingType type)
    {
        var (standing, place, percent) = type switch
        {
            RankingType.ARENA_GROUP_RANKING => Server.Ladder.OfGroup(request.Account),
            RankingType.ARENA_SERVER_RANKING => Server.Ladder.OfServer(request.Account),
            _ => Seasons.Show(type, request.Account),
        };
        // Only the boss trial counts from 0. Whoever stands nowhere is told so by a number below it.
        if (place == 0 || type == RankingType.EVENT_TRIAL_BOSS_SERVER_RANKING) place--;
        if (!_told.TryGetValue(type, out var told) || !told.Rows.SequenceEqual(standing)) _told[type] = told = (standing, StringCompressor.Pack($$"""{"0":{{Json.Write(standing)}}"""));
        request.Answer.PutPacked([.. told.Packed, .. StringCompressor.Pack($$""","1":{{place}},"2":{{percent}}}""")]);
    }
}
