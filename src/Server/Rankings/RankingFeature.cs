using System.Runtime.CompilerServices;

namespace Eightfold.Server;

/// <summary>
/// The boards of the best. One player alone on a board is no fun: others stand around him, the same ones every time, who
/// get better with the rank.
/// </summary>
public sealed class RankingFeature : Feature
{
    internal const int Places = 50;

    private readonly Dictionary<RankingType, Action<Request>> _boards;
    private readonly Dictionary<RankingType, IReadOnlyList<RankingRow>> _others = [];

    /// <summary>Rows that everybody is told alike are written out once: that takes longer than all the rest.</summary>
    private readonly ConditionalWeakTable<RankingRow, string> _written = [];

    public RankingFeature()
    {
        On(OpCode.RANKING_GET_DATA, GetBoards);
        _boards = new()
        {
            [RankingType.RANKING_SURVIVAL] = request => request.Answer.PutJson(Survival.OfSeason(request.Account)),
            [RankingType.RANKING_SURVIVAL_HALL_OF_FAME] = request => request.Answer.PutJson(Survival.OfAllTime(request.Account)),
            [RankingType.ARENA_GROUP_RANKING] = request => Put(request, Server.Ladder.OfGroup(request.Account)),
            [RankingType.ARENA_SERVER_RANKING] = request => Put(request, Server.Ladder.OfServer(request.Account)),
            [RankingType.EVENT_TRIAL_BOSS_SERVER_RANKING] = TellTrial,
            [RankingType.RANKING_SURVIVAL2] = request => request.Answer.PutJson(Survival.OfWaves(request.Account)),
        };
    }

    private SurvivalBoards Survival => Server.Feature<SurvivalFeature>().Boards;

    /// <summary>The fastest in the boss trial.</summary>
    internal void TellTrial(Request request) => Write(request, RankingType.EVENT_TRIAL_BOSS_SERVER_RANKING, BossTrialRow, OwnTrial(request.Account));

    private LogicCode GetBoards(Request request)
    {
        var wanted = request.Body.GetLong();
        var sent = _boards.Where(board => (wanted >> (int)board.Key & 1) != 0).OrderBy(board => board.Key).ToList();
        request.Answer.PutLong(sent.Aggregate(0L, (mask, board) => mask | 1L << (int)board.Key));
        foreach (var (_, write) in sent) write(request);
        return LogicCode.SUCCESS;
    }

    /// <param name="row">A made-up player whose skill goes from 0 to 1.</param>
    /// <param name="own">Null when the player has nothing to show yet.</param>
    private void Write<T>(Request request, RankingType type, Func<Random, double, T> row, T? own = null) where T : RankingRow
    {
        if (!_others.TryGetValue(type, out var others)) _others[type] = others = Make(type, row);
        var rows = others.Cast<T>().ToList();
        if (own is not null) rows.Add(Introduce(own, request.Account));
        rows.Sort();
        var order = own is null ? 0 : rows.IndexOf(own) + 1;
        if (type == RankingType.EVENT_TRIAL_BOSS_SERVER_RANKING) order--;
        Put(request, new RankingBoard<T> { RankingList = rows, RankOrder = order, RankPercent = order * 100 / rows.Count });
    }

    private void Put<T>(Request request, RankingBoard<T> board) where T : RankingRow
    {
        var rows = string.Join(',', board.RankingList.Select(row => _written.GetValue(row, static row => Json.Write(row))));
        request.Answer.PutJsonText($$"""{"0":[{{rows}}],"1":{{board.RankOrder}},"2":{{board.RankPercent}}}""");
    }

    private List<T> Make<T>(RankingType type, Func<Random, double, T> row) where T : RankingRow
    {
        var names = Server.Rules(Loaders.NameCollection);
        var random = new Random((int)type);
        var taken = new HashSet<string>();
        var rows = new List<T>();
        for (var place = 0; place < Places; place++)
        {
            var skill = 1 - place / (double)Places;
            var somebody = row(random, skill);
            somebody.PlayerId = -1 - place;
            somebody.Server = ConnectionFeature.ServerId;
            somebody.PlayerName = names.GetPlayerName(random, taken);
            somebody.PlayerAvatar = random.Next(Rivals.Avatars);
            somebody.PlayerLevel = 5 + (int)(50 * skill);
            rows.Add(somebody);
        }
        return rows;
    }

    private static T Introduce<T>(T row, Account account) where T : RankingRow
    {
        var info = account.Info;
        (row.PlayerId, row.Server, row.PlayerName, row.PlayerAvatar, row.PlayerLevel) = (account.Id, info.Server, info.Name, info.Avatar, info.Level);
        return row;
    }

    /// <summary>Null for who hasn't beaten the boss of this season.</summary>
    private EventBossTrialRanking? OwnTrial(Account account)
    {
        var season = EventCalendar.Of(Server).GetEventTime(GameEventType.EVENT_BOSS_TRIAL)?.Season ?? 0;
        if (!BossTrialFeature.TimesOf(account).TryGetValue(season, out var time)) return null;
        var heroes = account.Heroes.GetOwnFormation(TypeMode.EventBossTrialMode);
        return new() { BattleTime = time, CreatedTime = Server.Now, HeroList = heroes, FirstHeroId = heroes[0].HeroId };
    }

    private EventBossTrialRanking BossTrialRow(Random random, double skill)
    {
        var heroes = Heroes(random, skill);
        return new()
        {
            BattleTime = BossTrialFeature.TimeAt(skill) + random.Next(4), HeroList = heroes, FirstHeroId = heroes[0].HeroId, CpPoint = 2_000 + (int)(30_000 * skill * skill),
        };
    }

    private List<PlayerHero> Heroes(Random random, double skill) => Server.Ladder.TeamAt(skill - random.NextDouble() / Places);
}
