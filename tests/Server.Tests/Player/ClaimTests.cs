/*
 * Claims rewards through a client connected to the server, and checks that repeated claims pay
 * nothing more; one test checks the event calendar instead. The constructor registers a reader for
 * each operation code, and all of them put their answer into the same field. Ask empties that
 * field, sends a request and steps until it is filled, so only one request may be open at a time.
 * Change reaches into the account on the server to set up a case or to check its outcome.
 */
namespace Eightfold.Server.Tests;

/// <summary>What quests and mails bring, they bring once.</summary>
public sealed class ClaimTests : PlayerOnServer
{
    /// <summary>
    /// The same instance goes to the base class, so a test can move the time while the server is
    /// running.
    /// </summary>
    private readonly MovedClock _clock;
    /// <summary>
    /// Null while an answer is awaited.
    /// </summary>
    private AbstractLogicCode? _answer;

    /// <summary>
    /// The clock is needed by the base constructor and by the field. Passing it through a second
    /// constructor gives both the same object.
    /// </summary>
    public ClaimTests() : this(new MovedClock()) { }

    private ClaimTests(MovedClock clock) : base(clock)
    {
        _clock = clock;
        // The operation code decides how an answer is read. One that isn't registered here would
        // leave Ask waiting without an answer.
        Client.On(OpCode.QUEST_CLAIM, new ByteIdAndFullRewardInbound(), answer => _answer = answer);
        Client.On(OpCode.QUEST_LANDMARK_CLAIM, new ByteIdAndFullRewardInbound(), answer => _answer = answer);
        Client.On(OpCode.QUEST_CLAIM_ALL, new FullRewardInbound(), answer => _answer = answer);
        Client.On(OpCode.ARENA_ACHIEVEMENT_CLAIM, new ShortIdAndFullRewardInbound(), answer => _answer = answer);
        Client.On(OpCode.ARENA_ACHIEVEMENT_CLAIM_ALL, new FullRewardInbound(), answer => _answer = answer);
        Client.On(OpCode.MAIL_REWARD_CLAIM, new MailClaimInBound(), answer => _answer = answer);
        Client.On(OpCode.MAIL_DELETE, new MailIdsInbound(), answer => _answer = answer);
        Client.On(OpCode.VIP_CLAIM_FIRST_TIME_REWARD, new FullRewardAndIntIdInbound(), answer => _answer = answer);
        Client.On(OpCode.VIP_IAP_CLAIM_DAILY_REWARD, new FullRewardAndIntIdInbound(), answer => _answer = answer);
        Client.On(OpCode.PLAYER_GET_DATA, new PlayerDataInbound(), answer => _answer = answer);
        Connect();
        Ask(OpCode.PLAYER_GET_DATA, PlayerDataMask.Of(PlayerDataType.QUEST));
    }

    /// <summary>A rank once reached is paid once, whatever becomes of the points.</summary>
    [Fact]
    public void ARankOfTheArenaIsPaidOnce()
    {
        Elo(1600);
        Elo(900);
        // The player has dropped to 900 points by now, so achievement 4 is paid for the 1600
        // counted earlier. Achievement 5 wasn't reached, and 77 doesn't exist. The claims run from
        // left to right, so the second Claim(4) is the repetition.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.QUEST_ALREADY_CLAIM, LogicCode.QUEST_NOT_COMPLETE, LogicCode.QUEST_NOT_FOUND], [Claim(4), Claim(4), Claim(5), Claim(77)]);
        Change(account => Assert.Contains(16, account.Get<PlayerBasicInfo>().AvatarOwned));
        // The first request collects the other ranks that were reached. The second finds nothing
        // left and is refused.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.QUEST_NOT_COMPLETE], [Ask(OpCode.ARENA_ACHIEVEMENT_CLAIM_ALL).LogicCode, Ask(OpCode.ARENA_ACHIEVEMENT_CLAIM_ALL).LogicCode]);

        // Sets the points before counting a match, so that the count sees the new value.
        void Elo(int points) => Change(account =>
        {
            account.Get<PlayerArena>().Elo = points;
            Server.Count(account, QuestType.COMPLETE_PLAY_ARENA);
        });

        LogicCode Claim(int achievement) => Ask(OpCode.ARENA_ACHIEVEMENT_CLAIM, new UnknownOutbound().PutShort(achievement)).LogicCode;
    }

    [Fact]
    public void AQuestIsPaidOnceAndTheNextDayBringsItAnew()
    {
        // Quest 1 is to come, quest 5 to earn 2000 gold.
        Change(account => Server.Treasury.Give(account, new Resource(TypeResources.Money, (int)MoneyType.Gold, 1999)));
        // 1999 gold is one short of the goal.
        Assert.Equal(LogicCode.QUEST_NOT_COMPLETE, Claim(5));
        Change(account => Server.Treasury.Give(account, new Resource(TypeResources.Money, (int)MoneyType.Gold, 1)));
        Assert.Equal([LogicCode.SUCCESS, LogicCode.QUEST_ALREADY_CLAIM, LogicCode.QUEST_NOT_FOUND], [Claim(5), Claim(5), Claim(77)]);
        // The points from quest 5 alone aren't enough for the landmark. Claiming all remaining
        // quests brings the rest, and the same request succeeds below.
        Assert.Equal(LogicCode.QUEST_NOT_ENOUGH_POINT, Landmark());
        Assert.Equal(LogicCode.SUCCESS, Ask(OpCode.QUEST_CLAIM_ALL).LogicCode);
        Assert.Equal(LogicCode.QUEST_NOT_COMPLETE, Ask(OpCode.QUEST_CLAIM_ALL).LogicCode);
        Assert.Equal([LogicCode.SUCCESS, LogicCode.QUEST_LANDMARK_ALREADY_CLAIM], [Landmark(), Landmark()]);
        Change(account =>
        {
            Assert.Equal(20, account.Get<PlayerBasicInfo>().GetMoney(MoneyType.QuestPoint));
            Assert.Equal(2, account.Get<PlayerInventory>().GetCount(TypeResources.EnhanceCrystal, 1));
        });

        // On the new day, quest 1 is ready without any action by the test, while quest 5 and the
        // points for the landmark have to be earned again.
        _clock.Ahead = TimeSpan.FromDays(1);
        Assert.Equal(LogicCode.SUCCESS, Claim(1));
        Assert.Equal([LogicCode.QUEST_NOT_COMPLETE, LogicCode.QUEST_NOT_ENOUGH_POINT], [Claim(5), Landmark()]);

        LogicCode Claim(int quest) => Ask(OpCode.QUEST_CLAIM, new UnknownOutbound().PutByte(quest)).LogicCode;

        LogicCode Landmark() => Ask(OpCode.QUEST_LANDMARK_CLAIM, new UnknownOutbound().PutByte(1)).LogicCode;
    }

    [Fact]
    public void SeveralMailsBringTheirThingsOnceOrNoneOfThem()
    {
        // Too large for an int, so amounts cut to 32 bits would be noticed.
        const long Fortune = 5_000_000_000;
        List<string> ids = [];
        Change(account =>
        {
            var mailbox = account.Get<PlayerMailbox>();
            // Removes mails that the account may already have, so that the claim covers just the
            // two added here.
            mailbox.PlayerMails.Clear();
            foreach (var id in (string[])["a", "b"])
                mailbox.PlayerMails.Add(new PlayerMail
                {
                    Id = id,
                    EquipmentRewards = [new PlayerEquipment { Id = 1001 }],
                    ResourcesRewards = [new Reward { Type = TypeResources.Money, Id = (int)MoneyType.Gold, Value = Fortune }],
                });
            ids = mailbox.PlayerMails.ConvertAll(mail => mail.Id);
            // With the two pieces from the mails there would be 61, more than the bag takes, so
            // the claim has to be refused as a whole.
            for (var i = 0; i < 59; i++) account.Get<PlayerInventory>().Equipments.Add(new PlayerEquipment());
        });
        Assert.Equal(LogicCode.ITEM_FULL_SLOT, Claim().LogicCode);
        // Mails can't be deleted while their rewards are unclaimed, as these would be lost.
        Assert.False(Ask(OpCode.MAIL_DELETE, new MailIdsOutbound(ids)).IsSuccess);
        Change(account =>
        {
            // Gold needs no space in the bag, but must not be paid either when the pieces don't
            // fit.
            Assert.Equal(0, account.Get<PlayerBasicInfo>().GetMoney(MoneyType.Gold));
            account.Get<PlayerInventory>().Equipments.Clear();
        });

        var answer = Claim();
        Assert.Equal(ids, answer.MailIds);
        // Both mails contain the same kind of piece, yet each piece received needs its own UId.
        Assert.Equal(2, answer.EquipmentList.Select(piece => piece.UId).Distinct().Count());
        Assert.False(Claim().IsSuccess);
        Change(account =>
        {
            Assert.Equal(2, account.Get<PlayerInventory>().Equipments.Count);
            Assert.Equal(2 * Fortune, account.Get<PlayerBasicInfo>().GetMoney(MoneyType.Gold));
        });
        Assert.Equal(ids, ((MailIdsInbound)Ask(OpCode.MAIL_DELETE, new MailIdsOutbound(ids))).MailIds);

        // The cast also holds for refusals, because the reader depends only on the operation code.
        MailClaimInBound Claim() => (MailClaimInBound)Ask(OpCode.MAIL_REWARD_CLAIM, new MailIdsOutbound(ids));
    }

    [Fact]
    public void AVipLevelIsPaidOnceAndItsGiftEveryDay()
    {
        Change(account => Server.Treasury.Give(account, new Resource(TypeResources.Money, (int)MoneyType.VipPoint, 2500)));
        // 2500 points reach level 5 but not level 6. Level 1 is still paid after level 5, so the
        // order of claiming is free.
        Assert.Equal([true, false, true, false], [First(5), First(5), First(1), First(6)]);
        // Unlike the first-time rewards, a lower level brings no further gift once that of level 5
        // has been taken.
        Assert.Equal([true, false, false], [Daily(5), Daily(5), Daily(4)]);
        _clock.Ahead = TimeSpan.FromDays(1);
        Assert.Equal([false, true], [First(5), Daily(5)]);

        bool First(int level) => Ask(OpCode.VIP_CLAIM_FIRST_TIME_REWARD, new UnknownOutbound().PutInt(level)).IsSuccess;

        bool Daily(int level) => Ask(OpCode.VIP_IAP_CLAIM_DAILY_REWARD, new UnknownOutbound().PutInt(level)).IsSuccess;
    }

    /// <summary>From the first second on, and no longer.</summary>
    [Theory]
    [InlineData("2026-01-04 23:59:59", null)]
    [InlineData("2026-01-05 00:00:00", 1)]
    [InlineData("2026-01-09 23:59:59", 1)]
    [InlineData("2026-01-10 00:00:00", null)]
    [InlineData("2026-01-12 00:00:00", 2)]
    public void EventsRunByTheCalendar(string time, int? season)
    {
        // The added Z makes the time UTC, so the result doesn't depend on the time zone of the
        // machine.
        var now = DateTimeOffset.Parse(time + "Z", System.Globalization.CultureInfo.InvariantCulture).ToUnixTimeSeconds();
        var run = Server.Rules<EventCalendar>("conf/event/event_times").At(now).GetEventTime(GameEventType.EVENT_WEEKLY_CHALLENGE);
        // The calendar may return a run that isn't under way, so its limits are checked here. The
        // start belongs to the run and the end doesn't: at midnight on 10 January, season 1 is
        // already over.
        Assert.Equal(season, run is not null && run.StartTime <= now && now < run.EndTime ? run.Season : null);
    }

    private AbstractLogicCode Ask(OpCode opCode, Outbound? request = null)
    {
        // Must happen before sending, or the previous answer would end the wait at once.
        _answer = null;
        Client.Send(opCode, request ?? new UnknownOutbound());
        StepUntil(() => _answer is not null);
        return _answer!;
    }

    /// <summary>
    /// Runs on with the real time, shifted by Ahead. One day ahead is enough to pass midnight once.
    /// </summary>
    private sealed class MovedClock : TimeProvider
    {
        public TimeSpan Ahead { get; set; }

        public override DateTimeOffset GetUtcNow() => base.GetUtcNow() + Ahead;
    }
}
