/*
 * Tests sending, claiming and showing mails, partly on the server's account alone and partly
 * through the client's mail screen. ChangeAccount edits the account on the server, and
 * FetchAccount then brings the client's copy up to date, so a test that skips the fetch relies on
 * the server's own update. Claims are requests, and their results are only checked once the
 * request queue is idle. Several tests compare the client's state with a fresh fetch, because the
 * client updates its copy by itself after a claim.
 */
using System.Numerics;

namespace Eightfold.Server.Tests;

/// <summary>The mailbox against a real server.</summary>
public sealed class MailScreenTests : HubTestBase
{
    /// <summary>Mails without rewards are marked as read as well. With a full bag, a mail with gear stays unclaimed.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ClaimAllLeavesOnlyMailsThatDoNotFit(bool isBagFull)
    {
        if (isBagFull)
            ChangeAccount(account =>
            {
                // Other mails with rewards are removed, so the gear mail sent next is the only one
                // that can stay unclaimed, and the expected count is exactly 1.
                account.Get<PlayerMailbox>().GeneralMails.RemoveAll(mail => mail.HasAttachment);
                Server.Mails.Send(account, new PlayerMail { SubjectKey = "mail_arena", EquipmentRewards = [new EquipmentPiece { Id = 1001 }] });
                // Each filler piece takes the next unique id, so no two pieces in the bag share
                // one.
                while (account.Bag.FreeSlots(Server.RuleBook) > 0) account.Bag.Equipments.Add(new EquipmentPiece { Id = 1001,
                    UId = ++account.Bag.LastUniqueId });
            });
        FetchAccount();
        MainMenuCanvas.Open<ModuleUIMail>(PanelType.MailScreen)!.OnClaimAllAvailableGifts();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.Equal(isBagFull ? 1 : 0, DataAccountPlayer.PlayerMailbox!.GeneralMails.Count(mail => mail.State == MailState.New));
        Assert.Empty(Game.LoggedProblems);
        // The client sets these states itself after the claim. The fetch replaces them with the
        // server's, and both lists must agree mail by mail.
        var clientStates = DataAccountPlayer.PlayerMailbox.GeneralMails.ConvertAll(mail => mail.State);
        FetchAccount(PlayerDataType.MAIL);
        Assert.Equal(clientStates, DataAccountPlayer.PlayerMailbox.GeneralMails.ConvertAll(mail => mail.State));
    }

    /// <summary>Subscription cards send mails every day, so mailboxes fill up. All gear of a mail has to fit into the bag at once.</summary>
    [Fact]
    public void FullMailboxKeepsAllRewards() => ChangeAccount(account =>
    {
        var (mails, gem) = (account.Get<PlayerMailbox>().GeneralMails, new Resource(ResourceType.Money, (int)MoneyType.Gem, 1));
        var previousGems = CountGems();
        // The division gives subject 0 to the first 200 mails, which carry gear and a gem, and
        // subject 1 to the other 200, which carry only a gem.
        for (var i = 0; i < 400; i++)
            Server.Mails.Send(account, new PlayerMail
            {
                SubjectKey = $"{i / 200}", ResourceRewards = [MailAttachment.Of(gem)], EquipmentRewards = i < 200 ? [new EquipmentPiece { Id = 1001 }] : []
            });
        // Of 400 mails only 100 remain, yet all 400 gems and 200 pieces of gear are still there,
        // so rewards have to move into the mails that are kept. At most 10 pieces may gather in
        // one mail.
        Assert.Equal((100, previousGems + 400, 200), (mails.Count, CountGems(), mails.Sum(mail => mail.EquipmentRewards.Count)));
        Assert.InRange(mails.Max(mail => mail.EquipmentRewards.Count), 1, 10);

        long CountGems() =>
            mails.SelectMany(mail => mail.ResourceRewards).Where(reward => reward.Type == gem.Type && reward.Id == gem.Id).Sum(reward => reward.Amount);
    });

    [Fact]
    public void DuplicateCostumeInMailBecomesGems() => ChangeAccount(account =>
    {
        var costume = new Resource(ResourceType.Costume, 101, 1);
        // The account owns the costume before the mail is sent, so the reward is already replaced
        // at delivery, without a claim. The newest mail is at index 0.
        account.Add(costume, Server.RuleBook);
        Server.Mails.Send(account, new PlayerMail { ResourceRewards = [MailAttachment.Of(costume)] });
        var reward = account.Get<PlayerMailbox>().GeneralMails[0].ResourceRewards.Single();
        Assert.Equal((ResourceType.Money, account.ReplaceDuplicateCostume(costume).Value), (reward.Type, reward.Amount));
    });

    /// <summary>The player didn't have the costume yet when the two mails were delivered.</summary>
    [Fact]
    public void SecondMailWithSameCostumeBringsGems()
    {
        ChangeAccount(account =>
        {
            account.Get<PlayerMailbox>().GeneralMails.Clear();
            for (var i = 0; i < 2; i++)
                Server.Mails.Send(account, new PlayerMail { ResourceRewards = [MailAttachment.Of(new Resource(ResourceType.Costume, 101, 1))] });
        });
        FetchAccount();
        var previousGems = DataAccountPlayer.Account.Info.GetMoney(MoneyType.Gem);
        MailRequests.Claim(DataAccountPlayer.PlayerMailbox!.GeneralMails.ConvertAll(mail => mail.Id));
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.Equal(previousGems + 1000, DataAccountPlayer.Account.Info.GetMoney(MoneyType.Gem));
        FetchAccount();
        // The first check covers the amount the client worked out from the claim, this one the
        // amount stored on the server.
        Assert.Equal(previousGems + 1000, DataAccountPlayer.Account.Info.GetMoney(MoneyType.Gem));
    }

    [Fact]
    public void ListScrollsToSelectedMailAfterClaim()
    {
        ChangeAccount(account =>
        {
            var gem = MailAttachment.Of(new Resource(ResourceType.Money, (int)MoneyType.Gem, 1));
            for (var i = 0; i < 12; i++) Server.Mails.Send(account, new PlayerMail { ResourceRewards = [gem] });
        });
        FetchAccount(PlayerDataType.MAIL);
        var screen = MainMenuCanvas.Open<ModuleUIMail>(PanelType.MailScreen)!;
        var view = screen.Object.GetInChildren<ScrollView>()!;
        Game.Step(2);
        view.ScrollTo(new Vector2(0, 1000));
        // Makes sure that the list is long enough to scroll. Otherwise the position would be 0 at
        // the end without any claim.
        Assert.NotEqual(0, view.Position.Y);
        screen.OnClaimAllAvailableGifts();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.Equal(0, view.Position.Y);
    }

    /// <summary>The new mail is added at the top.</summary>
    [Fact]
    public void NewMailKeepsOpenMailSelected()
    {
        FetchAccount(PlayerDataType.MAIL);
        var screen = MainMenuCanvas.Open<ModuleUIMail>(PanelType.MailScreen)!.Object;
        var (subject, mailCount) = (screen.Child("letter/subject")!.Get<Text>()!, FindIn<MailRow>(screen).Count);
        var openSubject = subject.Content;
        ChangeAccount(account => Server.Mails.Send(account, new PlayerMail
        {
            SubjectKey = "mail_arena", SenderName = "Somebody", ExpiryDays = 1,
            ResourceRewards = [MailAttachment.Of(new Resource(ResourceType.Money, (int)MoneyType.Gem, 1))],
        }));
        // The row appears without a fetch. The new mail takes the top place and moves the others
        // down by one, so a selection kept by position would now show another subject.
        Game.StepUntil(() => FindIn<MailRow>(screen).Count == mailCount + 1);
        Assert.Equal(openSubject, subject.Content);
    }

    /// <summary>The requested mailbox, in which the mail isn't claimed yet, arrives after the claim was sent.</summary>
    [Fact]
    public void MailClaimedDuringReloadStaysClaimed()
    {
        FetchAccount();
        var mailId = DataAccountPlayer.PlayerMailbox!.GeneralMails.Find(mail => mail.HasAttachment)!.Id;
        // This has to be sent before the claim, so that its answer still lists the mail as
        // unclaimed.
        AccountDataHandler.RequestParts(PlayerDataType.MAIL);
        MailRequests.Claim([mailId]);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.Equal(MailState.Claimed, DataAccountPlayer.PlayerMailbox.GeneralMails.Find(mail => mail.Id == mailId)!.State);
    }

    [Fact]
    public void ReceiptAppearsInOpenMailbox()
    {
        FetchAccount();
        MainMenuCanvas.Open(PanelType.MailScreen);
        ChangeAccount(account => Server.Mails.AddReceipt(account, new PlayerMail { SubjectKey = "mail_arena" }));
        // The test sets the flag itself. The open screen has to react to it by loading the
        // receipts, as no fetch follows here.
        DataAccountPlayer.PlayerMailbox!.HasUnfetchedPurchaseMail = true;
        Game.StepUntil(() => DataAccountPlayer.PlayerMailbox!.PurchaseMails.Count == 1);
    }
}
