using System.Runtime.CompilerServices;

namespace Eightfold.Server;

/// <summary>Tells the boards of the best.</summary>
public sealed class RankingFeature : Feature
{
    private static readonly RankingType[] All =
    [
        RankingType.RANKING_SURVIVAL, RankingType.RANKING_SURVIVAL_HALL_OF_FAME, RankingType.ARENA_GROUP_RANKING, RankingType.ARENA_SERVER_RANKING,
        RankingType.EVENT_TRIAL_BOSS_SERVER_RANKING, RankingType.RANKING_SURVIVAL2,
    ];

    /// <summary>Rows that everybody is told alike are written out once: that takes longer than all the rest.</summary>
    private readonly ConditionalWeakTable<RankingRow, string> _written = [];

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
        var rows = string.Join(',', standing.Select(row => _written.GetValue(row, static row => Json.Write(row))));
        request.Answer.PutJsonText($$"""{"0":[{{rows}}],"1":{{place}},"2":{{percent}}}""");
    }
}
