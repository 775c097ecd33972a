/*
 * Sends claim requests to a server and compares the result codes with what the account holds
 * afterwards. Ask sends one request and returns its result, while ChangeAccount prepares the
 * account and is also used to inspect it. Claims are repeated on purpose, because the second one
 * has to be refused without paying again. Tests of daily rewards move Clock to the next day. The
 * calendar test needs no requests: it builds an EventCalendar from small tables.
 */
namespace Eightfold.Server.Tests;

/// <summary>Rewards of quests, mails and levels are paid once.</summary>
public sealed class RewardClaimTests : ServerTestBase
{
    /// <summary>
    /// xUnit creates a new instance for each test, so each starts on this day with its own account.
    /// The later date 2026-07-02 is therefore the day after.
    /// </summary>
    public RewardClaimTests() : base("2026-07-01") => Ask(OpCode.PLAYER_GET_DATA, PlayerDataMask.Of(PlayerDataType.QUEST));

    /// <summary>A rank counts as reached even if the rating drops again.</summary>
    [Fact]
    public void ArenaRankIsRewardedOnce()
    {
        // The first rating reaches rank 4 but not rank 5. The second one is far below, and rank 4
        // must stay claimable.
        SetElo(1600);
        SetElo(900);
        // The claims run from left to right, so the second Claim(4) meets a rank that was just
        // paid. 77 stands for an id that does not exist.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.QUEST_ALREADY_CLAIM, LogicCode.QUEST_NOT_COMPLETE, LogicCode.QUEST_NOT_FOUND],
            [Claim(4), Claim(4), Claim(5), Claim(77)]);
        ChangeAccount(account => Assert.Contains(16, account.Get<PlayerBasicInfo>().OwnedAvatarIds));
        // Rank 4 is already claimed, so the first request succeeds only through other reached
        // ranks. The second finds nothing left.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.QUEST_NOT_COMPLETE], [Ask(OpCode.ARENA_ACHIEVEMENT_CLAIM_ALL), Ask(OpCode.ARENA_ACHIEVEMENT_CLAIM_ALL)]);

        void SetElo(int elo) => ChangeAccount(account =>
        {
            // Writing the rating alone notifies nobody. The arena action counted next is what lets
            // the achievements take the new rating into account.
            account.Get<PlayerArena>().Elo = elo;
            Server.CountAction(account, QuestType.COMPLETE_PLAY_ARENA);
        });

        // The width of the number is part of the message: a short here, a byte for daily quests
        // and an int for VIP levels.
        LogicCode Claim(int achievement) => Ask(OpCode.ARENA_ACHIEVEMENT_CLAIM, new OutboundBuilder().PutShort(achievement));
    }

    [Fact]
    public void DailyQuestIsRewardedOncePerDay()
    {
        // Quest 1 asks for a login, quest 5 for earning 2,000 gold.
        ChangeAccount(account => Server.Treasury.Give(account, new Resource(ResourceType.Money, (int)MoneyType.Gold, 1999)));
        // 1,999 gold is one short of the goal, and the single coin given next completes the quest.
        Assert.Equal(LogicCode.QUEST_NOT_COMPLETE, Claim(5));
        ChangeAccount(account => Server.Treasury.Give(account, new Resource(ResourceType.Money, (int)MoneyType.Gold, 1)));
        Assert.Equal([LogicCode.SUCCESS, LogicCode.QUEST_ALREADY_CLAIM, LogicCode.QUEST_NOT_FOUND], [Claim(5), Claim(5), Claim(77)]);
        // The points of quest 5 alone do not open the chest. Claiming the rest below adds what is
        // missing, so the same request succeeds afterwards.
        Assert.Equal(LogicCode.QUEST_NOT_ENOUGH_POINT, ClaimLandmark());
        Assert.Equal([LogicCode.SUCCESS, LogicCode.QUEST_NOT_COMPLETE], [Ask(OpCode.QUEST_CLAIM_ALL), Ask(OpCode.QUEST_CLAIM_ALL)]);
        Assert.Equal([LogicCode.SUCCESS, LogicCode.QUEST_LANDMARK_ALREADY_CLAIM], [ClaimLandmark(), ClaimLandmark()]);
        ChangeAccount(account =>
        {
            // These are the totals after all claims of the day, including the repeated ones. A
            // reward that was paid twice would show up here.
            Assert.Equal(20, account.Get<PlayerBasicInfo>().GetMoney(MoneyType.QuestPoint));
            Assert.Equal(2, account.Get<PlayerInventory>().GetCount(ResourceType.EnhanceCrystal, 1));
        });

        Clock.Set("2026-07-02");
        Assert.Equal(LogicCode.SUCCESS, Claim(1));
        // The chest is refused for lack of points and not as already claimed. So the new day has
        // reset both the points and the chest, and the points of quest 1 are not enough to open
        // it.
        Assert.Equal([LogicCode.QUEST_NOT_COMPLETE, LogicCode.QUEST_NOT_ENOUGH_POINT], [Claim(5), ClaimLandmark()]);

        LogicCode Claim(int quest) => Ask(OpCode.QUEST_CLAIM, new OutboundBuilder().PutByte(quest));

        LogicCode ClaimLandmark() => Ask(OpCode.QUEST_LANDMARK_CLAIM, new OutboundBuilder().PutByte(1));
    }

    [Fact]
    public void MailsAreClaimedTogetherOrNotAtAll()
    {
        // A single mail already exceeds the range of a 32-bit number, which ends at 2,147,483,647.
        // A narrower type anywhere on the way would spoil the sum.
        const long GoldPerMail = 5_000_000_000;
        List<string> ids = [];
        ChangeAccount(account =>
        {
            var mailbox = account.Get<PlayerMailbox>();
            mailbox.GeneralMails.Clear();
            foreach (var id in (string[])["a", "b"])
                mailbox.GeneralMails.Add(new PlayerMail
                {
                    Id = id,
                    EquipmentRewards = [new EquipmentPiece { Id = 1001 }],
                    ResourceRewards = [new MailAttachment { Type = ResourceType.Money, Id = (int)MoneyType.Gold, Amount = GoldPerMail }],
                });
            ids = mailbox.GeneralMails.ConvertAll(mail => mail.Id);
            // Fills the bag so far that the gear of both mails does not fit. The claim must then
            // be refused as a whole.
            for (var i = 0; i < 59; i++) account.Get<PlayerInventory>().Equipments.Add(new EquipmentPiece());
        });
        Assert.Equal(LogicCode.ITEM_FULL_SLOT, Claim().LogicCode);
        // Mails whose rewards are still waiting cannot be deleted, or the rewards would be lost.
        Assert.NotEqual(LogicCode.SUCCESS, Ask(OpCode.MAIL_DELETE, new MailIdsOutbound(ids)));
        ChangeAccount(account =>
        {
            // The gold would have had room, but it must not be paid without the gear.
            Assert.Equal(0, account.Get<PlayerBasicInfo>().GetMoney(MoneyType.Gold));
            account.Get<PlayerInventory>().Equipments.Clear();
        });

        var response = Claim();
        Assert.Equal(ids, response.MailIds);
        // Both mails contain the same kind of gear, 1001, so the pieces can only be told apart by
        // their own unique ids.
        Assert.Equal(2, response.EquipmentList.Select(piece => piece.UId).Distinct().Count());
        Assert.False(Claim().IsSuccess);
        ChangeAccount(account =>
        {
            Assert.Equal(2, account.Get<PlayerInventory>().Equipments.Count);
            Assert.Equal(2 * GoldPerMail, account.Get<PlayerBasicInfo>().GetMoney(MoneyType.Gold));
        });
        // The same request that was refused above succeeds now that the rewards are claimed.
        Assert.Equal(ids, Ask<MailIdsInbound>(OpCode.MAIL_DELETE, new MailIdsOutbound(ids)).MailIds);

        MailClaimInbound Claim() => Ask<MailClaimInbound>(OpCode.MAIL_REWARD_CLAIM, new MailIdsOutbound(ids));
    }

    [Fact]
    public void MailedWeaponArrivesInBag()
    {
        // Removes the mails of a new account, so that those found later come from the purchase.
        ChangeAccount(account => account.Get<PlayerMailbox>().GeneralMails.Clear());
        var pack = Server.GetTable(AssetPaths.LifetimePacks).Packs[0];
        // The balance of 1,000,000 cents is 10,000 whole units, so that the purchase does not fail
        // for lack of pocket money.
        ChangeAccount(account => account.Get<PlayerShop>().PocketMoney.BalanceCents = 1_000_000);
        Assert.Equal(LogicCode.SUCCESS, Ask<FullRewardInbound>(PackFamily.LifetimePacks.StoreRequest!.Value, new PurchasingOutbound(
            new PurchaseParams(0, pack.Id, pack.StoreProductId, "paid", 0, "", IsTest: true))).LogicCode);
        List<string> ids = [];
        ChangeAccount(account =>
        {
            ids = account.Get<PlayerMailbox>().GeneralMails.ConvertAll(mail => mail.Id);
            // Removes the gear that the pack granted directly.
            account.Bag.Equipments.Clear();
        });
        var claimedGear = Ask<MailClaimInbound>(OpCode.MAIL_REWARD_CLAIM, new MailIdsOutbound(ids)).EquipmentList;
        Assert.NotEmpty(claimedGear);
        // The bag was emptied before the claim, so it must hold exactly the pieces named in the
        // response, in the same order and with the same ids.
        ChangeAccount(account => Assert.Equal(claimedGear.Select(piece => piece.UId), account.Bag.Equipments.Select(piece => piece.UId)));
    }

    [Fact]
    public void VipLevelIsRewardedOnceAndDaily()
    {
        ChangeAccount(account => Server.Treasury.Give(account, new Resource(ResourceType.Money, (int)MoneyType.VipPoint, 2500)));
        // 2,500 points reach level 5 but not level 6. Level 1 can still be claimed after level 5,
        // so each level is booked separately.
        Assert.Equal([true, false, true, false], [TryClaimLevelReward(5), TryClaimLevelReward(5), TryClaimLevelReward(1), TryClaimLevelReward(6)]);
        // Unlike the first-time reward, the daily one is refused for level 4 although that level
        // has been reached.
        Assert.Equal([true, false, false], [TryClaimDailyReward(5), TryClaimDailyReward(5), TryClaimDailyReward(4)]);
        Clock.Set("2026-07-02");
        Assert.Equal([false, true], [TryClaimLevelReward(5), TryClaimDailyReward(5)]);

        bool TryClaimLevelReward(int level) => Ask(OpCode.VIP_CLAIM_FIRST_TIME_REWARD, new OutboundBuilder().PutInt(level)) == LogicCode.SUCCESS;

        bool TryClaimDailyReward(int level) => Ask(OpCode.VIP_IAP_CLAIM_DAILY_REWARD, new OutboundBuilder().PutInt(level)) == LogicCode.SUCCESS;
    }

    /// <summary>Expects "data id, season" during a run, and null outside of it. The account was created on January 5th.</summary>
    [Theory]
    [InlineData(GameEventType.EVENT_WEEKLY_CHALLENGE, "2026-01-04 23:59:59", null)]
    [InlineData(GameEventType.EVENT_WEEKLY_CHALLENGE, "2026-01-05 00:00:00", "1 1")]
    [InlineData(GameEventType.EVENT_WEEKLY_CHALLENGE, "2026-01-09 23:59:59", "1 1")]
    [InlineData(GameEventType.EVENT_WEEKLY_CHALLENGE, "2026-01-10 00:00:00", null)]
    [InlineData(GameEventType.EVENT_WEEKLY_CHALLENGE, "2026-01-12 00:00:00", "1 2")]
    [InlineData(GameEventType.EVENT_BUNDLE, "2026-01-18 23:59:59", null)]
    [InlineData(GameEventType.EVENT_BUNDLE, "2026-01-20 00:00:00", "4 2")]
    [InlineData(GameEventType.EVENT_BUNDLE, "2026-02-02 00:00:00", "3 3")]
    [InlineData(GameEventType.EVENT_BINGO, "2026-01-12 00:00:00", "1 1")]
    [InlineData(GameEventType.EVENT_BINGO, "2026-02-09 00:00:00", "1 3")]
    [InlineData(GameEventType.EVENT_NEW_SERVER_CHECKIN, "2026-01-18 23:59:59", "1 1")]
    [InlineData(GameEventType.EVENT_NEW_SERVER_CHECKIN, "2026-01-19 00:00:00", null)]
    public void EventsFollowCalendar(GameEventType type, string time, string? expected)
    {
        // A row starts either on a date, at a programme of the week table, or with the account
        // (Newcomer). The value of after shifts the start: Chests begins on January 19, so bundle
        // 4 starts on the 20th. Bundle 3 has from_day 15 and skips the Forge week of January 12,
        // which lies within the account's first 14 days.
        var rows = Sheet.Read("""
            event,data_id,first_day,after,days,every,from_day
            EVENT_WEEKLY_CHALLENGE,1,2026-01-05,,5,7,
            EVENT_BUNDLE,3,Forge,0,7,,15
            EVENT_BUNDLE,4,Chests,1,2,,
            EVENT_BINGO,1,Forge,0,1,7,
            EVENT_NEW_SERVER_CHECKIN,1,Newcomer,0,14,,
            """, "events");
        // For events tied to a programme, the season is the number of the week's row. The Forge
        // week of February 2 is the third row, so bingo still has season 3 on its weekly
        // repetition on February 9.
        var weeks = Sheet.Read("first_day,programmes\n2026-01-12,Forge Peddler\n2026-01-19,Chests\n2026-02-02,Forge", "weeks");
        // The account is created at noon, yet the newcomer event ends at midnight after 14
        // calendar days. It counts from the start of that day.
        var run = new EventCalendar(rows, weeks).GetEventTimes(ToSeconds(time), ToSeconds("2026-01-05 12:00:00")).GetRun(type);
        // GetRun may return a run that is not going on at this time, so the bounds are checked
        // here. The start belongs to the run and the end does not: January 9 at 23:59:59 is
        // inside, one second later is outside.
        Assert.Equal(expected, run is not null && run.StartTime <= ToSeconds(time) && ToSeconds(time) < run.EndTime ? $"{run.DataId} {run.Season}" : null);

        // The Z makes the time UTC, so the result does not depend on the time zone of the machine.
        static long ToSeconds(string time) => DateTimeOffset.Parse(time + "Z", System.Globalization.CultureInfo.InvariantCulture).ToUnixTimeSeconds();
    }
}
