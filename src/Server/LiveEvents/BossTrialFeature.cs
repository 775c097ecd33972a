using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>Draws what the boss trial asks for: the same for everybody, anew each season. When it is over, each place is paid.</summary>
public sealed class BossTrialFeature : Feature
{
    /// <summary>One of the first tasks of a boss is met by striking in another way, one of the others by standing in another way.</summary>
    private const int OfStriking = 4;

    /// <summary>The heroes that everybody can have.</summary>
    private const int Heroes = 3;

    public BossTrialFeature()
    {
        On(OpCode.EVENT_TRIAL_BOSS_QUEST, TellTasks);
        Operations.Add((int)OpCode.EVENT_BOSS_TRIAL_SERVER_SHOP_GET, new Operation(request =>
        {
            var run = EventCalendar.Of(Server).Running(GameEventType.EVENT_BOSS_TRIAL_SHOP, Server.Now);
            Dictionary<int, int> bought = run is null ? [] : request.Account.BoughtByAll(run.EventType, run.Season);
            request.Answer.PutJson(bought);
            return LogicCode.SUCCESS;
        }, NeedsLogin: true, HasLogicCode: false));
    }

    /// <summary>Before the record of the new season takes the place of the old one.</summary>
    protected internal override void EndSeasons(Account account, TypeMode? fighting)
    {
        var (calendar, paid) = (EventCalendar.Of(Server), account.Get<Paid>());
        var (run, latest) = (calendar.Running(GameEventType.EVENT_BOSS_TRIAL, Server.Now), calendar.GetEventTime(GameEventType.EVENT_BOSS_TRIAL)?.Season ?? 0);
        if (fighting == TypeMode.EventBossTrialMode && run is null) return;
        // The clock was ahead: what it called over hasn't begun. Before the first season it is wrong itself.
        if (latest > 0 && paid.Season > latest) paid.Season = 0;
        foreach (var season in BossTrialBattles.RecordOf(account).SeasonHighestScoreMap.Keys)
        {
            if (season <= paid.Season || season > latest || season == run?.Season) continue;
            paid.Season = season;
            Server.Feature<RankingFeature>().Seasons.Pay(account, GameEventType.EVENT_BOSS_TRIAL, (int)season);
        }
    }

    private LogicCode TellTasks(Request request)
    {
        var season = request.Body.GetLong();
        var dice = new Random((int)season);
        var quests = Server.Rules(Loaders.EventTrialQuestGameData).Quests
            .Where(quest => quest.DataId == EventBossTrialData.BossOf(season))
            .ToLookup(quest => quest.Difficulty, quest => quest.QuestId);
        request.Answer.PutJson(new QuestBossTrial
        {
            QuestGroup1 = quests.ToDictionary(group => group.Key, group => Draw([.. group], dice)),
            QuestGroup2 = quests.ToDictionary(group => group.Key, _ => dice.Next(Heroes)),
        });
        return LogicCode.SUCCESS;
    }

    private static List<int> Draw(int[] quests, Random dice) =>
        [.. quests.GroupBy(quest => quest <= OfStriking).Select(kind => kind.ElementAt(dice.Next(kind.Count())))];

    [StoredAs("BossTrialPaid")]
    private sealed class Paid
    {
        /// <summary>The last one that was paid for.</summary>
        [JsonProperty("0")]
        public long Season { get; set; }
    }
}
