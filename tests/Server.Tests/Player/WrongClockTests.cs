/*
 * Runs a server with a clock that is wrong, or is put right in the course of a test, and checks
 * that accounts remain usable. The first test connects a real client and only looks at the result
 * codes. The others work directly on an account inside RunAndSave: they store progress at one
 * date, move the ManualClock, and call BeginDay or look up the progress again. Timers, counters
 * and passes must then neither get stuck nor be lost.
 */
namespace Eightfold.Server.Tests;

/// <summary>
/// The server uses the clock of the player's device. An empty battery can reset it to a date before the first event,
/// and players may set the wrong year.
/// </summary>
public sealed class WrongClockTests
{
    [Theory]
    [InlineData("2000-01-01")]
    [InlineData("2025-12-31")]
    [InlineData("2026-01-04")]
    public void PlayerCanLogInWithWrongClock(string day)
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        using var server = new GameServer(folder.Options(new ManualClock(day)) with { Calendar = null });
        using var client = new TestClient(server.GamePort, folder.Path, "somebody");
        client.Connect();
        // The requests below need a logged-in player, and a positive id shows that the login has
        // been answered.
        world.StepUntil(() => client.Login.PlayerId > 0);
        var results = new List<LogicCode>();
        // The handlers read only the result code and ignore the rest of the response. They are
        // registered before the requests are sent, so that no response is missed.
        client.On(OpCode.PLAYER_GET_DATA, new LogicCodeInBound(), response => results.Add(response.LogicCode));
        client.On(OpCode.EVENT_DATA_GET, new LogicCodeInBound(), response => results.Add(response.LogicCode));
        client.On(OpCode.RANKING_GET_DATA, new LogicCodeInBound(), response => results.Add(response.LogicCode));
        // Asks for all types of data at once, so that a single one that cannot cope with the date
        // makes the test fail.
        client.Send(OpCode.PLAYER_GET_DATA, PlayerDataMask.Of(Enum.GetValues<PlayerDataType>()));
        client.Send(OpCode.EVENT_DATA_GET, PlayerDataMask.Of(PlayerDataType.BASIC_INFO));
        client.Send(OpCode.RANKING_GET_DATA, new OutboundBuilder().PutLong(-1));
        // Each request has to be answered. If the server failed on one without a response, this
        // condition would not be met.
        world.StepUntil(() => results.Count == 3);
        Assert.Equal([LogicCode.SUCCESS, LogicCode.SUCCESS, LogicCode.SUCCESS], results);
    }

    /// <summary>The player has started a training, spent pocket money, and claimed the first reward of a weapon pack.</summary>
    [Theory]
    [InlineData("2000-01-07")]
    [InlineData("2036-07-07")]
    public void TimersContinueAfterClockIsCorrected(string wrongDate)
    {
        using var folder = new TemporaryFolder();
        var clock = new ManualClock(wrongDate);
        using var server = new GameServer(folder.Options(clock) with { Calendar = null });
        server.Accounts.RunAndSave(() =>
        {
            var account = server.CreateAccount();
            var (weapon, shop, campaign) = (account.Get<PlayerStarterWeapon>(), account.Get<PlayerShop>(), account.Get<PlayerCampaign>());
            server.BeginDay(account);
            campaign.PlayerTraining.Begin(heroId: 0, CampaignConfig.FirstStageId, server.RuleBook);
            // The training, the payment and the weapon pack all store a time of the wrong clock.
            // Seen from 2026 it lies 26 years in the past or ten years in the future, and in the
            // second case a plain difference would be negative.
            shop.PocketMoney.Pay(10, server.Now);
            weapon.Buy(server.Now);
            weapon.ClaimReward(server.Now);
            // Counted after the wrong day has begun, so that mails sent again because of the
            // correction would be noticed.
            var mailCount = account.Get<PlayerMailbox>().GeneralMails.Count;
            // July 13th is a Monday, so these days include the start of a new week, by which the
            // pocket money must be back at its weekly amount.
            foreach (var day in (string[])["2026-07-10", "2026-07-11", "2026-07-13"])
            {
                clock.Set(day);
                server.BeginDay(account);
            }
            Assert.Equal((true, true, PocketMoney.WeeklyCents, mailCount), (Training.IsFull(campaign.PlayerTraining, account.Info, server.RuleBook),
                weapon.ClaimableStep(server.RuleBook) is not null, shop.PocketMoney.BalanceAt(server.Now), account.Get<PlayerMailbox>().GeneralMails.Count));
            // The account was created at the wrong date, but the event for its first days must
            // still be running after the correction.
            Assert.NotNull(EventCalendar.Of(server, account).GetActiveRun(GameEventType.EVENT_7_DAY_CHALLENGE, server.Now));
        });
    }

    /// <summary>The clock was reset for one evening.</summary>
    [Fact]
    public void ClockResetSkipsNoDaysOrWeeks()
    {
        using var folder = new TemporaryFolder();
        // March 31st and April 1st are a Tuesday and a Wednesday of the same week, so the weekly
        // purchase must still count at the end, despite the detour.
        var clock = new ManualClock("2026-03-31");
        using var server = new GameServer(folder.Options(clock) with { Calendar = null });
        server.Accounts.RunAndSave(() =>
        {
            var account = server.CreateAccount();
            server.BeginDay(account);
            account.Get<PlayerSkipAdOffer>().Add(packId: 1, days: 30);
            account.Get<PlayerShop>().WeeklyBundlePurchases[300] = 1;
            (account.Get<PlayerArena>().Elo, account.Get<ArenaJournal>().HasAttacked) = (2500, true);
            foreach (var day in (string[])["2000-01-01", "2026-04-01"])
            {
                clock.Set(day);
                server.BeginDay(account);
            }
            var checkIn = (PlayerEventSequentialCheckIn)server.Feature<LiveEventFeature>().FindProgress(account, LiveEvents.EasterCheckIn).Progress!;
            // Of the 30 days, 27 remain: one is used for each of the three days begun, and not for
            // the 26 years in between. The check-in has reached only its second day, and the
            // rating is not reset.
            Assert.Equal((27, 2, 2500, 1), (account.Get<PlayerSkipAdOffer>().TotalRemainingDays, checkIn.CurrentDay, account.Get<PlayerArena>().Elo,
                account.Get<PlayerShop>().WeeklyBundlePurchases.GetValueOrDefault(300)));
        });
    }

    /// <summary>On the last evening of a pass, the clock was some hours ahead, and the next pass had begun.</summary>
    [Fact]
    public void PassProgressReturnsAfterClockIsCorrected()
    {
        using var folder = new TemporaryFolder();
        var clock = new ManualClock("2026-07-19");
        using var server = new GameServer(folder.Options(clock) with { Calendar = null });
        server.Accounts.RunAndSave(() =>
        {
            var account = server.CreateAccount();
            // Looks the progress up anew on each call, because the record depends on the current
            // time. A stored reference would go on showing the first pass after the clock has
            // moved.
            IPass Pass() => (IPass)server.Feature<LiveEventFeature>().FindProgress(account, LiveEvents.BattlePass).Progress!;
            Pass().Level = 30;
            clock.Set("2026-07-20");
            Assert.NotEqual(30, Pass().Level);
            clock.Set("2026-07-19");
            // The next pass must get a record of its own beside the old one. If it replaced the
            // old one, level 30 would be lost here.
            Assert.Equal(30, Pass().Level);
        });
    }
}
