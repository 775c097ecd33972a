/*
 * Sends boss trial requests to a test server and checks the rewards, records, ranking, mails and
 * shop stock that result. State is prepared or inspected directly on the account inside
 * ChangeAccount, while battles and purchases mostly go through the same requests a client sends. A
 * battle has to be started before it can be completed, which FightForMedals does in one go. The
 * clock decides which season is running, so the season tests set it before they touch anything
 * else. ReadSeason takes a snapshot that can be compared before and after such a change.
 */
namespace Eightfold.Server.Tests;

/// <summary>Rewards, leaderboard and shop of the boss trial.</summary>
public sealed class BossTrialTests : ServerTestBase
{
    /// <summary>Pack with a stock of 20 for the whole server.</summary>
    private const int EggPackId = 102;

    private long MedalBalance => FetchData<PlayerBasicInfo>(PlayerDataType.BASIC_INFO).GetMoney(MoneyType.HonorMedal);

    [Fact]
    public void EveryVictoryIsRewardedButEachTaskOnlyOnce()
    {
        ChangeAccount(account =>
        {
            Server.Feature<LiveEventFeature>().StartForDeveloper(account, LiveEvents.BossTrial, day: 0);
            Server.Treasury.Give(account, new Resource(ResourceType.Money, (int)MoneyType.Stamina, 100));
        });
        // Nothing has been won yet, so the second difficulty is still locked.
        Assert.Equal(LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK, StartBattle(difficulty: 2));
        // The last task is the victory itself. Without it, nothing is rewarded.
        Assert.Equal([0, 90, 90, 160], [FightForMedals(), FightForMedals(1, 4), FightForMedals(2, 4), FightForMedals(1, 2, 4) + 90]);
        // The last fight already used up its started battle, so a completion without a new start
        // finds none.
        Assert.Equal(LogicCode.BATTLE_NOT_FOUND, CompleteBattle(4).LogicCode);
        // The sum of the four fights: 0 + 90 + 90 + 70.
        Assert.Equal(250, MedalBalance);
        ChangeAccount(account =>
        {
            var record = GetRecord(account);
            Assert.Equal([1, 2, 4], record.CompletedQuests[1]);
            // The fights with two tasks took 70 seconds and the last one, with three, took 71. The
            // slower victory must not replace the best time.
            Assert.Equal(70, Assert.Single(record.SeasonBestTimes).Value);
        });
    }

    /// <summary>The autumn pass asks for a victory in each difficulty, and for a total number of stars.</summary>
    [Fact]
    public void VictoriesCountForPassQuests()
    {
        ChangeAccount(account =>
        {
            foreach (var liveEvent in (LiveEvent[])[LiveEvents.BossTrial, LiveEvents.MidAutumnPass])
                Server.Feature<LiveEventFeature>().StartForDeveloper(account, liveEvent, day: 0);
            Server.Treasury.Give(account, new Resource(ResourceType.Money, (int)MoneyType.Stamina, 100));
            // Puts two stars into the second difficulty without a victory there. They count for
            // the total of stars but not as a win.
            GetRecord(account).CompletedQuests[2] = [1, 4];
        });
        // Lacks task 4, so it is no victory and its task 3 must not add a star.
        FightForMedals(1, 3);
        FightForMedals(1, 4);
        FightForMedals(2, 4);
        ChangeAccount(account =>
        {
            var quests = ((PlayerEventBattlePassMidAutumn)Server.Feature<LiveEventFeature>().FindProgress(
                account, LiveEvents.MidAutumnPass).Progress!).TrialBossQuests.QuestProgress;
            // Two victories in the first difficulty still give a progress of 1. The 5 stars are
            // tasks 1, 2 and 4 from the victories plus the two stored above; a counted task 3
            // would make it 6.
            Assert.Equal([(1L, QuestState.Done), (0, QuestState.Doing), (5, QuestState.Doing)],
                quests.OrderBy(quest => quest.Key).Select(quest => (quest.Value.Progress, quest.Value.State)));
        });
    }

    /// <summary>The season is rewarded even if a later one was rewarded before, while the clock was years ahead.</summary>
    [Fact]
    public void PastSeasonIsRewardedOnce()
    {
        var rewardMails = new List<List<PlayerMail>>();
        // The later season comes first on purpose of the check: a server that remembers just the
        // highest rewarded season would skip season 1 afterwards.
        foreach (var (day, season) in ((string, int)[])[("2036-08-25", 132), ("2026-08-05", 1)])
        {
            Clock.Set(day);
            ChangeAccount(account => (GetRecord(account).SeasonBestTimes, GetRecord(account).BestTimes[3]) = (new() { [season] = 40 }, 40));
            // The second forced start of the day must not send another mail for the same season.
            for (var i = 0; i < 2; i++)
            {
                ChangeAccount(account => Server.BeginDay(account, isForced: true));
                rewardMails.Add(FetchData<PlayerMailbox>(PlayerDataType.MAIL).GeneralMails.FindAll(mail => mail.SubjectKey == "mail_boss_trial"));
            }
        }
        // The mailbox keeps earlier mails, so the counts add up: one after each start in the first
        // round, two after each in the second.
        Assert.Equal([1, 1, 2, 2], rewardMails.ConvertAll(mails => mails.Count));
        Assert.Equal(1000, rewardMails[0][0].ResourceRewards.Find(reward => reward.Type == ResourceType.Money)!.Amount);
    }

    /// <summary>
    /// A victory in a higher difficulty ranks above a faster one in a lower difficulty. The mailed reward matches the
    /// displayed rank.
    /// </summary>
    [Fact]
    public void LeaderboardSortsByDifficultyThenTime()
    {
        Clock.Set("2026-07-20");
        ReadSeason();
        var accounts = new List<Account>();
        ChangeAccount(account =>
        {
            // Gives 62 results. The player has the fastest time, 8 seconds, but in the lowest
            // difficulty; the other 61 belong to new accounts in difficulty 3. The first entry,
            // with 80 seconds, is the slowest of those and is recorded first, so the order of
            // recording can't pass for the ranking.
            foreach (var (difficulty, time) in ((int, int)[])[(3, 80), (1, 8), .. Enumerable.Range(0, 60).Select(i => (3, 20 + i))])
            {
                var ranked = difficulty == 1 ? account : Server.CreateAccount();
                var result = BossTrialBattles.ResultOf(new() { Difficulty = difficulty, DurationSeconds = time, CompletedQuests = [4] });
                BattleModes.BossTrial.RecordVictory(Server.ContextOf(ranked), BossTrialBattles.PlaceOf((DifficultyLevel)difficulty), result);
                Server.Feature<RankingFeature>().SeasonBoards.UpdateScores(ranked, TypeMode.EventBossTrialMode, season: 1);
                accounts.Add(ranked);
            }
        });
        var leaderboard = (RankingBoard<BossTrialRankingRow>)Ask<GameRankingInbound>(
            OpCode.RANKING_GET_DATA,
            new OutboundBuilder().PutLong(1L << (int)RankingType.EVENT_TRIAL_BOSS_SERVER_RANKING)).Data[RankingType.EVENT_TRIAL_BOSS_SERVER_RANKING];
        // Index 2 is the account with 20 seconds, the first of the generated range. The list stops
        // at 50 rows although 62 results exist.
        Assert.Equal((accounts[2].Id, 20, 50), (leaderboard.RankingList[0].PlayerId, leaderboard.RankingList[0].BattleTime, leaderboard.RankingList.Count));
        Assert.Equal(leaderboard.RankingList.Order(), leaderboard.RankingList);
        // The rank counts from zero, and 61 accounts are ahead of the player. The player is
        // therefore ranked even though the list doesn't show the row.
        Assert.True(leaderboard.Rank >= 61);

        Clock.Set("2026-08-03", "00:01");
        var displayedRank = ReadSeason().Rank;
        // The mail counts ranks from one, so a displayed rank of 61 has to appear as "62".
        Assert.Equal([$"{displayedRank + 1}"],
            FetchData<PlayerMailbox>(PlayerDataType.MAIL).GeneralMails.Find(mail => mail.SubjectKey == "mail_boss_trial")!.ContentArguments);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(-5)]
    public void ImpossibleBattleTimeIsRefused(long seconds)
    {
        Clock.Set("2026-07-20");
        ChangeAccount(GiveStaminaAndMedals);
        // With a battle started and the victory task included below, the duration is what is left
        // to refuse.
        Assert.Equal(LogicCode.SUCCESS, StartBattle());
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, Ask(OpCode.EVENT_TRIAL_BOSS_BATTLE,
            new OutboundBuilder().PutJson(new BossTrialResultMessage { Difficulty = 1, DurationSeconds = seconds, CompletedQuests = [4] })));
    }

    /// <summary>The new season has other tasks, an empty leaderboard and a restocked shop.</summary>
    [Fact]
    public void NewSeasonResetsTrialAndRewardsOldSeason()
    {
        Clock.Set("2026-07-20");
        ChangeAccount(GiveStaminaAndMedals);
        // 70 for the victory and 20 for each of the two other tasks.
        Assert.Equal(110, FightForMedals(1, 2, 4));
        Assert.Equal(LogicCode.SUCCESS, Buy(EggPackId));
        var oldSeason = ReadSeason();
        Assert.True(oldSeason.Rank >= 0);
        Assert.Equal((1, 0), (oldSeason.PacksSold, oldSeason.RewardMails));

        Clock.Set("2026-08-17");
        var newSeason = ReadSeason();
        Assert.NotEqual(oldSeason.Tasks, newSeason.Tasks);
        // A rank of -1 means that the player has no place in the new season. The one mail is the
        // reward for the old season.
        Assert.Equal((-1, 0, 1), (newSeason.Rank, newSeason.PacksSold, newSeason.RewardMails));
        ChangeAccount(account =>
            Assert.Empty(((PlayerEventBossTrial)Server.Feature<LiveEventFeature>().FindProgress(account, LiveEvents.BossTrial).Progress!).CompletedQuests));
        Clock.Set("2026-08-18");
        // A day later the whole snapshot must be unchanged, which also rules out a second reward
        // mail.
        Assert.Equal(newSeason, ReadSeason());
    }

    [Fact]
    public void SharedStockIsSoldOutForAllPlayers()
    {
        Clock.Set("2026-07-20");
        ChangeAccount(account =>
        {
            GiveStaminaAndMedals(account);
            // Leaves one pack of the 20, so the first purchase below succeeds and the second finds
            // the stock empty.
            account.GetServerPurchases(GameEventType.EVENT_BOSS_TRIAL_SHOP, season: 1)[EggPackId] = 19;
        });
        Assert.Equal([LogicCode.SUCCESS, LogicCode.PURCHASE_PACK_SOLD_OUT], [Buy(EggPackId), Buy(EggPackId)]);
        ChangeAccount(_ =>
        {
            // The other player has bought nothing, so a refusal here can't come from a limit per
            // player.
            var (shop, otherPlayer) = (LiveEvents.BossTrialShop.Shops[1], Server.ContextOf(Server.Accounts.Create()));
            Assert.Equal(LogicCode.PURCHASE_PACK_SOLD_OUT,
                shop.CheckAvailability(shop.Packs.OnSale(otherPlayer).Single(pack => pack.Id == EggPackId), otherPlayer));
        });
    }

    private void GiveStaminaAndMedals(Account account)
    {
        Server.Treasury.Give(account, new Resource(ResourceType.Money, (int)MoneyType.Stamina, 100));
        // Enough medals that the purchases in these tests aren't refused for their price.
        Server.Treasury.Give(account, new Resource(ResourceType.Money, (int)MoneyType.HonorMedal, 20_000));
    }

    private LogicCode Buy(int pack) =>
        Ask<ShortIdAndFullRewardInbound>(OpCode.EVENT_BOSS_TRIAL_SERVER_SHOP_BUY, new OutboundBuilder().PutShort(pack).PutBool(false)).LogicCode;

    /// <summary>Reads the season's tasks, the player's rank, the sold packs and the number of reward mails.</summary>
    private (string Tasks, int Rank, int PacksSold, int RewardMails) ReadSeason()
    {
        var season = FetchData<PlayerEventTimes>(PlayerDataType.EVENT_TIME).GetRun(GameEventType.EVENT_BOSS_TRIAL)!.Season;
        return (Json.Write(Ask<QuestBossTrialInBound>(OpCode.EVENT_TRIAL_BOSS_QUEST, new OutboundBuilder().PutLong(season)).Quests),
            Ask<GameRankingInbound>(OpCode.RANKING_GET_DATA,
                new OutboundBuilder().PutLong(
                    1L << (int)RankingType.EVENT_TRIAL_BOSS_SERVER_RANKING)).Data[RankingType.EVENT_TRIAL_BOSS_SERVER_RANKING].Rank,
            Ask<BossTrialServerPurchasesInbound>(OpCode.EVENT_BOSS_TRIAL_SERVER_SHOP_GET).PurchasesByPack.GetValueOrDefault(EggPackId),
            FetchData<PlayerMailbox>(PlayerDataType.MAIL).GeneralMails.Count(mail => mail.SubjectKey == "mail_boss_trial"));
    }

    private static PlayerEventBossTrial GetRecord(Account account) =>
        (PlayerEventBossTrial)account.Get(GameEventType.EVENT_BOSS_TRIAL, LiveEvents.BossTrial.CreateRecord);

    /// <summary>
    /// Plays a whole battle in the first difficulty and returns the medals from the response, not
    /// the balance. Without task 4 there is no medal reward, and the sum is 0.
    /// </summary>
    private long FightForMedals(params int[] tasks)
    {
        Assert.Equal(LogicCode.SUCCESS, StartBattle());
        return CompleteBattle(tasks).FullReward.Resources
            .Where(reward => reward is { Type: ResourceType.Money, Id: (int)MoneyType.HonorMedal })
            .Sum(reward => reward.Value);
    }

    private LogicCode StartBattle(int difficulty = 1) =>
        Ask<BattleLogicCodeInBound>(OpCode.EVENT_TRIAL_BOSS_BATTLE_PLAY, new OutboundBuilder().PutInt(difficulty)).LogicCode;

    /// <summary>
    /// The duration depends on the number of tasks: 70 seconds for an even number, 71 for an odd
    /// one. This gives fights different times without another parameter.
    /// </summary>
    private FullRewardInbound CompleteBattle(params int[] tasks) => Ask<FullRewardInbound>(
        OpCode.EVENT_TRIAL_BOSS_BATTLE,
        new OutboundBuilder().PutJson(new BossTrialResultMessage { Difficulty = 1, DurationSeconds = 70 + tasks.Length % 2, CompletedQuests = [.. tasks] }));
}
