using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>Draws what the boss trial asks for: the same for everybody, anew each season. When it is over, the fastest are paid.</summary>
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
        var (run, paid) = (EventCalendar.Of(Server).Running(GameEventType.EVENT_BOSS_TRIAL, Server.Now), account.Get<Paid>());
        if (fighting == TypeMode.EventBossTrialMode && run is null) return;
        foreach (var (season, time) in TimesOf(account))
        {
            if (season <= paid.Season || season == run?.Season) continue;
            paid.Season = season;
            var place = PlaceOf(time);
            if (Server.Rules(Loaders.EventBossTrialLeaderBoard).Find(place, place * 100 / RankingFeature.Places) is not { } reached) continue;
            Server.Mails.Send(account, new PlayerMail
            {
                Subject = "mail_boss_trial", Content = "mail_survival_content", SenderName = "Eightfold", SenderType = PlayerMail.Formatted, ContentMetadata = [$"{place:N0}"],
                ResourcesRewards = reached.Rewards.ConvertAll(reward => Reward.Of(reward)),
            });
        }
    }

    /// <summary>His best time by season.</summary>
    internal static Dictionary<long, long> TimesOf(Account account) => ((PlayerEventBossTrial)account.Get(GameEventType.EVENT_BOSS_TRIAL, LiveEvents.BossTrial.Begin)).SeasonHighestScoreMap;

    /// <summary>Of those who are made up for the board, in seconds.</summary>
    internal static long TimeAt(double skill) => 40 + (long)(200 * (1 - skill));

    private LogicCode TellTasks(Request request)
    {
        var season = request.Body.GetLong();
        var dice = new Random((int)season);
        var quests = Server.Rules(Loaders.EventTrialQuestGameData).Quests.Where(quest => quest.DataId == EventBossTrialData.BossOf(season)).ToLookup(quest => quest.Difficulty, quest => quest.QuestId);
        request.Answer.PutJson(new QuestBossTrial
        {
            QuestGroup1 = quests.ToDictionary(group => group.Key, group => Draw([.. group], dice)),
            QuestGroup2 = quests.ToDictionary(group => group.Key, _ => dice.Next(Heroes)),
        });
        return LogicCode.SUCCESS;
    }

    private static int PlaceOf(long time) => Enumerable.Range(0, RankingFeature.Places).Count(place => TimeAt(1 - place / (double)RankingFeature.Places) < time) + 1;

    private static List<int> Draw(int[] quests, Random dice) => [.. quests.GroupBy(quest => quest <= OfStriking).Select(kind => kind.ElementAt(dice.Next(kind.Count())))];

    [StoredAs("BossTrialPaid")]
    private sealed class Paid
    {
        /// <summary>The last one that was paid for.</summary>
        [JsonProperty("0")]
        public long Season { get; set; }
    }
}
