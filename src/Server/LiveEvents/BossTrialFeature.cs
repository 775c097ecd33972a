using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>
/// Draws the quests of the boss trial, which are new in each season and the same for all players. Grants the rewards
/// when a season is over.
/// </summary>
public sealed class BossTrialFeature : Feature
{
    /// <summary>Highest id of a boss's attack quests. Higher ids are positioning quests. One quest of each kind is drawn.</summary>
    private const int MaxAttackQuestId = 4;

    /// <summary>Number of heroes that are available to every player. Their ids start at 0. Each difficulty requires one of them.</summary>
    private const int StarterHeroCount = 3;

    public BossTrialFeature()
    {
        On(OpCode.EVENT_TRIAL_BOSS_QUEST, SendQuests);
        Operations.Add((int)OpCode.EVENT_BOSS_TRIAL_SERVER_SHOP_GET, new Operation(request =>
        {
            var run = EventCalendar.Of(Server).GetActiveRun(GameEventType.EVENT_BOSS_TRIAL_SHOP, Server.Now);
            Dictionary<int, int> purchaseCounts = run is null ? [] : request.Account.GetServerPurchases(run.EventType, run.Season);
            request.Answer.PutJson(purchaseCounts);
            return LogicCode.SUCCESS;
        }, NeedsLogin: true, HasLogicCode: false));
    }

    /// <summary>Grants the rewards of past seasons, before the record of the new one replaces the old one.</summary>
    protected internal override void EndSeasons(Account account, TypeMode? currentMode)
    {
        var (calendar, rewarded) = (EventCalendar.Of(Server), account.Get<RewardedSeason>());
        var run = calendar.GetActiveRun(GameEventType.EVENT_BOSS_TRIAL, Server.Now);
        var latestSeason = calendar.GetRun(GameEventType.EVENT_BOSS_TRIAL)?.Season ?? 0;
        if (currentMode == TypeMode.EventBossTrialMode && run is null) return;
        // If the clock was ahead, a future season may be recorded as paid. This is corrected, unless the clock shows a
        // time before the first season and is wrong itself.
        if (latestSeason > 0 && rewarded.Season > latestSeason) rewarded.Season = 0;
        foreach (var season in BossTrialBattles.RecordOf(account).SeasonBestTimes.Keys)
        {
            if (season <= rewarded.Season || season > latestSeason || season == run?.Season) continue;
            rewarded.Season = season;
            Server.Feature<RankingFeature>().SeasonBoards.MailReward(account, GameEventType.EVENT_BOSS_TRIAL, (int)season);
        }
    }

    private LogicCode SendQuests(Request request)
    {
        var season = request.Body.GetLong();
        var random = new Random((int)season);
        var quests = Server.GetTable(AssetPaths.BossTrialQuestPool).Quests
            .Where(quest => quest.DataId == EventBossTrialData.BossNumberOf(season))
            .ToLookup(quest => quest.Difficulty, quest => quest.QuestId);
        request.Answer.PutJson(new BossTrialQuests
        {
            QuestIds = quests.ToDictionary(group => group.Key, group => DrawQuests([.. group], random)),
            RequiredHeroIds = quests.ToDictionary(group => group.Key, _ => random.Next(StarterHeroCount)),
        });
        return LogicCode.SUCCESS;
    }

    private static List<int> DrawQuests(int[] quests, Random random) =>
        [.. quests.GroupBy(quest => quest <= MaxAttackQuestId).Select(kind => kind.ElementAt(random.Next(kind.Count())))];

    [StoredAs("BossTrialPaid")]
    private sealed class RewardedSeason
    {
        /// <summary>Latest season whose rewards were granted.</summary>
        [JsonProperty("0")]
        public long Season { get; set; }
    }
}
