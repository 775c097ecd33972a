/*
 * Lets a player leave with rewards unclaimed and checks which mails are waiting after the return.
 * The tests call LogIn with ascending dates: it sets the clock, begins the day on the server and
 * then runs the given action. An action therefore sees the mails that BeginDay has just sent,
 * while whatever it changes is noticed at the next login. The server is called directly, without a
 * client, and the account object is shared by all logins of a test.
 */
namespace Eightfold.Server.Tests;

/// <summary>Rewards for a player who returns after weeks, months or years, with the game's real event calendar.</summary>
public sealed class LongAbsenceTests : IDisposable
{
    private readonly TemporaryFolder _folder = new();
    private readonly ManualClock _clock = new("2026-09-20");
    private readonly GameServer _server;
    private readonly Account _account;

    public LongAbsenceTests()
    {
        // Replaces the calendar from the folder's options. The dates in the tests rely on the
        // game's own events.
        _server = new GameServer(_folder.Options(_clock) with { Calendar = null });
        // A readonly field can't be assigned inside a lambda, so the account goes through a local
        // variable. RunAndSave has to run the action before it returns, or the field would stay
        // null.
        Account created = null!;
        _server.Accounts.RunAndSave(() => created = _server.CreateAccount());
        _account = created;
    }

    public void Dispose()
    {
        // The server works in the folder, so it has to stop before the folder is removed.
        _server.Dispose();
        _folder.Dispose();
    }

    /// <summary>The rewards are mailed even if the next run began long ago, or none has begun.</summary>
    [Theory]
    [InlineData("2026-10-25")]
    [InlineData("2027-01-10")]
    [InlineData("2027-12-20")]
    [InlineData("2028-10-01")]
    public void UnclaimedPassRewardsAreMailedOnce(string returnDate)
    {
        LiveEvent[] passes = [LiveEvents.BattlePass, LiveEvents.MidAutumnPass, LiveEvents.DeraZududedPass];
        LogIn("2026-09-20", () =>
        {
            // Sets the quest mask of the stage that purchase pack 7 names as its condition.
            _account.Get<PlayerCampaign>().QuestMasks[_server.GetTable(AssetPaths.HeroPacks).GetPurchasePack(7)!.Condition.ConditionValue] = 1;
            // LogIn has already begun this day, so a second run has to be forced for the changed
            // campaign to be taken into account before the passes are looked up.
            _server.BeginDay(_account, isForced: true);
            foreach (var liveEvent in passes)
            {
                // Progress is null for an event that isn't running, so all three passes have to be
                // active on the first date.
                var pass = (IPass)_server.Feature<LiveEventFeature>().FindProgress(_account, liveEvent).Progress!;
                pass.UnlockPremium(1);
                (pass.Level, pass.Exp) = (2, 0);
                // One premium reward is taken and the others reached at level 2 stay open, so
                // there is something left to mail.
                pass.Claim(1, isPremium: true);
            }
        });
        // Both sides are sorted, since the order of the mails doesn't matter. A second mail for a
        // pass would make the lists differ.
        LogIn(returnDate, () => Assert.Equal(passes.Select(liveEvent => liveEvent.Name).Order(), GetMailSubjects()));
        // A further login must not mail the rewards again, and the earlier mails must still be
        // there.
        LogIn("2029-01-01", () => Assert.Equal(passes.Length, GetMailSubjects().Count()));

        IEnumerable<string> GetMailSubjects() => _account.Get<PlayerMailbox>().GeneralMails
            .Where(mail => mail is { ContentKey: "mail_event_rest", ResourceRewards.Count: > 0 }).Select(mail => mail.SubjectKey).Order();
    }

    /// <summary>The payment for a pack of levels takes until the pass is over.</summary>
    [Fact]
    public void PassLevelsPaidAtTheEndAreMailed()
    {
        var (liveEvent, packs) = (LiveEvents.MidAutumnPass, LiveEvents.MidAutumnPass.Shops[0]);
        // Packs without levels wouldn't leave anything to claim in the pass, so the first one that
        // adds some is used.
        var pack = packs.Packs.All(_server.RuleBook).First(pack => pack.AddedPassLevels > 0);
        // An empty action still begins the day, which brings the player into the event before the
        // purchase.
        LogIn("2026-09-27", () => { });
        // BeginDay has already run when the purchase is recorded, so the levels can't be mailed
        // before the next login.
        LogIn("2026-09-28", () => packs.RecordPurchase(pack, _server.ContextOf(_account)));
        LogIn("2026-09-29", () => Assert.Single(_account.Get<PlayerMailbox>().GeneralMails, mail => mail.SubjectKey == liveEvent.Name));
    }

    /// <summary>The weapon and the gifts that the player has paid for can be claimed for two weeks, one a day.</summary>
    [Fact]
    public void UnclaimedGiftsOfFirstWeaponAreMailedOnce()
    {
        LogIn("2026-09-20", () =>
        {
            _account.Get<PlayerStarterWeapon>().Buy(_server.Now);
            _account.Get<PlayerStarterWeapon>().ClaimReward(_server.Now);
        });
        // October 3rd is 13 days after the purchase and thus the last of the 14 days. Nothing may
        // be mailed while the gifts can still be claimed.
        LogIn("2026-10-03", () => Assert.Equal(0, CountGifts()));
        // The second day has to give the same number, which shows that the gifts weren't mailed
        // again.
        foreach (var day in (string[])["2026-10-05", "2026-10-06"]) LogIn(day, () => Assert.Equal(6, CountGifts()));

        // Counts attachments and not mails, so it doesn't matter how the gifts are distributed
        // over mails.
        int CountGifts() => _account.Get<PlayerMailbox>().GeneralMails.Where(mail => mail.SubjectKey == "starter_weapon")
            .Sum(mail => mail.ResourceRewards.Count + mail.EquipmentRewards.Count);
    }

    /// <summary>The arena card pays for victories, and adds a reward to each quest. The quest's own reward is mailed as well.</summary>
    [Fact]
    public void UnclaimedArenaCardRewardsAreMailed()
    {
        LogIn("2026-11-03", () =>
        {
            // The progress is written directly: a bought card with three unclaimed victories, and
            // one quest that is done but not claimed.
            var events = _server.Feature<LiveEventFeature>();
            var card = (PlayerEventArenaCard)events.FindProgress(_account, LiveEvents.ArenaCard).Progress!;
            var quests = (PlayerEventArenaQuest)events.FindProgress(_account, LiveEvents.ArenaQuests).Progress!;
            (card.IsBought, card.UnclaimedWins, quests.HasCard, quests.QuestProgress[1].State) = (true, 3, true, QuestState.Done);
        });
        // The three victories bring 30 gems. The quest's own reward and the one added by the card
        // arrive in a single mail.
        LogIn("2026-11-10", () => Assert.Equal(["event_arena_card: 30 Gem", "event_arena_quest: 2 PVPTicket, 3 KeyBasic"], DescribeMails()));

        // Reads the reward ids as money, which holds for the rewards of these two events. The
        // texts are sorted to be independent of the order of the mails.
        IEnumerable<string> DescribeMails() => _account.Get<PlayerMailbox>().GeneralMails.Where(mail => mail.ContentKey == "mail_event_rest")
            .Select(mail =>
                $"{mail.SubjectKey}: {string.Join(", ", mail.ResourceRewards.Select(reward => $"{reward.Amount} {(MoneyType)reward.Id}"))}").Order();
    }

    /// <summary>In some events, each day with a purchase earns a reward.</summary>
    [Theory]
    [InlineData(GameEventType.EVENT_ACCUMULATION_2, "2026-11-24")]
    [InlineData(GameEventType.EVENT_THREE_DAY_CHALLENGE, "2026-12-08")]
    public void UnclaimedRewardForPurchaseIsMailed(GameEventType type, string purchaseDate)
    {
        // Counts a purchase as a quest action, without buying a pack in the shop.
        LogIn(purchaseDate, () => _server.CountAction(_account, QuestType.BUY_PACK));
        // Both events are checked at the same later login, and more than one mail would fail as
        // well.
        LogIn("2026-12-27", () => Assert.Single(_account.Get<PlayerMailbox>().GeneralMails, mail => mail.SubjectKey == LiveEvents.All[type].Name));
    }

    /// <summary>The player may have bought the keys for the cards.</summary>
    [Fact]
    public void UnclaimedMainRewardOfMazeIsMailed()
    {
        const int mainRewardId = 1001;
        LogIn("2027-02-14", () =>
        {
            var progress = _server.Feature<LiveEventFeature>().FindProgress(_account, LiveEvents.MazeOfLove).Progress;
            var maze = ((PlayerEventValentineMazeOfLove)progress!).MazeProgress;
            maze.SelectedMainRewardId = mainRewardId;
            // Opens the cards 0 to 7 with another reward than the main one, which stays unclaimed.
            for (var card = 0; card < 8; card++) maze.OpenedRewardIds[card] = 1;
        });
        // Other mails of the event are allowed here; at least one has to exist.
        LogIn("2027-03-14", () => Assert.Contains(_account.Get<PlayerMailbox>().GeneralMails, mail => mail.SubjectKey == LiveEvents.MazeOfLove.Name));
    }

    /// <summary>The player leaves after one day of growth, and gets the same rewards as by returning on the last day.</summary>
    [Theory]
    [InlineData("2026-10-03")]
    [InlineData("2026-10-04")]
    [InlineData("2026-12-20")]
    public void RewardTreesGrowUntilEventEnds(string returnDate)
    {
        // Both trees get one day of growth, and nothing is claimed before the player leaves.
        LogIn("2026-09-20", () =>
        {
            var trees = (PlayerEventStarterAccumulation)_server.Feature<LiveEventFeature>().FindProgress(_account, LiveEvents.StarterAccumulation).Progress!;
            (trees.PurchaseTreeDays, trees.VipTreeDays) = (1, 1);
        });
        LogIn(returnDate, () =>
        {
            var (progress, context) = _server.Feature<LiveEventFeature>().FindProgress(_account, LiveEvents.StarterAccumulation);
            var mailed = _account.Get<PlayerMailbox>().GeneralMails.Where(mail => mail.ContentKey == "mail_event_rest")
                .SelectMany(mail => mail.ResourceRewards);
            // After the event there is no progress, and then all gems have to come from mails.
            var claimable = progress is null ? [] : LiveEvents.StarterAccumulation.Claims[0].ReadySteps(progress, context).SelectMany(reward => reward.Rewards);
            // The sum has to be 450 gems however it is split. While the event runs, part of it or
            // all may still be waiting to be claimed.
            Assert.Equal(450, mailed.Where(reward => reward.Id == (int)MoneyType.Gem).Sum(reward => reward.Amount)
                + claimable.Where(reward => reward.Id == (int)MoneyType.Gem).Sum(reward => reward.Value));
        });
    }

    /// <summary>A subscription card for three months, and an Easter card. Rewards mailed before the absence are kept.</summary>
    [Theory]
    [InlineData("2027-07-15", 90)]
    [InlineData("2028-06-30", 90)]
    public void EveryPaidSubscriptionDayIsMailed(string returnDate, int days)
    {
        var (subscription, easterEvent) = (_server.GetTable(AssetPaths.ShopPremiumCard).Packs[0], LiveEvents.EasterCard);
        var easterCard = _server.GetTable(AssetPaths.EventEasterPremiumCard).Collections[0].Content.Packs[0];
        LogIn("2027-04-01", () =>
        {
            // One day more is bought than is expected in the mails: 91 days for 90 daily rewards.
            _account.Get<PlayerShop>().AddSubscriptionDays(subscription.Id, days + 1);
            var easterProgress = (PlayerEventEasterCard)_server.Feature<LiveEventFeature>().FindProgress(_account, easterEvent).Progress!;
            (easterProgress.IsBought, easterProgress.PurchaseTime) = (true, _server.Now);
        });
        // This login puts mails into the mailbox before the long absence, and the sums below
        // include them.
        LogIn("2027-04-02", () => { });
        // The Easter event ends on April 4th.
        LogIn(returnDate, () =>
            Assert.Equal((days * subscription.DailyRewards[0].Value, 3 * easterCard.DailyRewards[0].Value),
                (SumOfMails(subscription), SumOfMails(easterCard))));

        // Takes the first resource of each mail, so a mail with this subject but without resources
        // would throw.
        long SumOfMails(PurchasePack pack) => _account.Get<PlayerMailbox>().GeneralMails.Where(mail => mail.SubjectKey == pack.NameKey)
            .Sum(mail => mail.ResourceRewards[0].Amount);
    }

    /// <summary>The mailbox was still locked when the player left.</summary>
    [Fact]
    public void WelcomeMailsWaitForNewPlayer() => LogIn("2028-09-20", () =>
        Assert.Equal(["mail_rest", "mail_welcome"],
            _account.Get<PlayerMailbox>().GeneralMails.Where(mail => mail.HasAttachment).Select(mail => mail.SubjectKey).Order()));

    /// <summary>
    /// The clock has to be set before BeginDay, which works out from it what has ended since the
    /// last login. Both steps and the action run in one RunAndSave call, so their changes are saved
    /// together.
    /// </summary>
    private void LogIn(string day, Action action)
    {
        _clock.Set(day);
        _server.Accounts.RunAndSave(() =>
        {
            _server.BeginDay(_account);
            action();
        });
    }
}
