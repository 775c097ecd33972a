/*
 * Runs purchases through IAPManager against a server started by the test, with a PocketMoneyStore
 * on the simulated device. Purchases that aren't finished are kept as JSON in the device settings
 * under Open, and the tests either plant such a list or cause one by cutting the connection. They
 * then wait until the list is back to "[]" and compare the gems on both sides. The store and any
 * planted setting must be in place before IAPManager.Instance.Init is called.
 */
namespace Eightfold.Server.Tests;

/// <summary>Paid purchases are delivered exactly once, even if the game is killed in between.</summary>
public sealed class PaymentTests : RealClient
{
    private const string Open = "open_purchases";

    /// <summary>
    /// The transaction text is the same each time this list is planted, so a second planting
    /// repeats the first purchase instead of making a new one.
    /// </summary>
    private static readonly string Paid = Json.Write(new[] { new Purchase("gems_1", "a transaction", "", DateTime.UnixEpoch, IsTest: true) });

    [Fact]
    public void APurchaseThatWasLeftOpenIsDeliveredOnce()
    {
        using var server = Serve();
        World.Device.Services.Store = new PocketMoneyStore();
        World.Device.Settings.Set(Open, Paid);
        Begin();
        IAPManager.Instance.Init();
        // A setting that was never written reads as "" here, so the wait only ends once an empty
        // list has really been stored.
        Game.StepUntil(() => World.Device.Settings.Text(Open, "") == "[]");
        var gems = DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Gem);
        Assert.Equal(160, gems);
        var receipt = Receipt();
        Assert.Equal("shop_gems_1", receipt.Subject);

        // Simulates a game that was killed after the delivery, but before the store was notified.
        World.Device.Settings.Set(Open, Paid);
        World.Device.Services.Store.Restore();
        Game.StepUntil(() => World.Device.Settings.Text(Open, "") == "[]");
        // The amount is read from the server's own account, because the client's copy alone
        // couldn't show a second delivery.
        server.Accounts.Change(() => Assert.Equal(gems, server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!.Info.GetMoney(MoneyType.Gem)));
        // Receipt fails unless there is exactly one transaction mail, so an equal id also proves
        // that the repeated request added no second receipt.
        Assert.Equal(receipt.Id, Receipt().Id);
        // The player sees no error.
        Assert.DoesNotContain(Game.Complaints, complaint => complaint.StartsWith("LOGIC_CODE"));

        // The receipt lists the bought items, but doesn't grant them again.
        MailInteractsHandler.Claim([receipt.Id]);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        server.Accounts.Change(() => Assert.Equal(gems, server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!.Info.GetMoney(MoneyType.Gem)));
        MailInteractsHandler.Delete([receipt.Id]);
        Game.StepUntil(() => DataAccountPlayer.PlayerMailbox!.TransactionMails.Count == 0);
        // The list above is the client's. Fetching the mail again shows that the server has
        // deleted the receipt too.
        Fetch(PlayerDataType.MAIL);
        Assert.Empty(DataAccountPlayer.PlayerMailbox!.TransactionMails);
    }

    [Fact]
    public void WhatWasLeftOpenIsPaidByWhoBoughtItAndByNobodyElseOnHisDevice()
    {
        using var server = Serve();
        World.Device.Services.Store = new PocketMoneyStore();
        Begin();
        OpenCanvas();
        IAPManager.Instance.Init();
        IAPManager.Instance.PurchaseProductID("gems_1");
        // The connection breaks before the server receives the purchase.
        NetworkController.Instance.Connector!.Disconnect();
        Find("yesButton")!.Click();
        LogInAs(AuthProvider.APPLE);
        // The other account logs in on the same device while the purchase is still open, and must
        // get nothing from it.
        Assert.Equal(0, DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Gem));
        LogInAs(AuthProvider.DEVICE_INFO);
        Game.StepUntil(() => World.Device.Settings.Text(Open, "") == "[]");
        Assert.Equal(160, DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Gem));

        void LogInAs(AuthProvider provider)
        {
            // Must be off before the disconnect, and the old account cleared before Begin, so that
            // the next login is the one with the given provider.
            ConnectionHandler.IsAutoReLogin = false;
            NetworkController.Instance.Disconnect();
            DataAccountPlayer.ClearAccount();
            PlayerLocalData.Instance.AuthProvider = provider;
            Begin();
            Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        }
    }

    /// <summary>During scene changes, no screen can show rewards.</summary>
    [Fact]
    public void WhatIsDeliveredOnTheWayIsShownAtHome()
    {
        using var server = Serve();
        World.Device.Services.Store = new PocketMoneyStore();
        World.Device.Settings.Set(Open, Paid);
        Begin();
        IAPManager.Instance.Init();
        Game.StepUntil(() => World.Device.Settings.Text(Open, "") == "[]");
        EnterHub();
        Game.StepUntil(() => MainMenuCanvas.Instance!.ControllerPanel.CurrentWindow is MainMenuPanelType.OneRewardScreen or MainMenuPanelType.RewardScreen);
    }

    [Fact]
    public void WhatIsOnItsWayIsNotPaidAgain()
    {
        using var server = Serve();
        World.Device.Services.Store = new PocketMoneyStore();
        Begin();
        var panels = OpenCanvas();
        IAPManager.Instance.Init();
        IAPManager.Instance.PurchaseProductID("gems_1");
        Find("yesButton")!.Click();
        // A single step leaves the first purchase under way, so the second attempt must not open
        // the confirmation. Once the requests are idle, the third attempt opens it again.
        Game.Step();
        IAPManager.Instance.PurchaseProductID("gems_1");
        Assert.NotEqual(MainMenuPanelType.Notification, panels.CurrentWindow);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        IAPManager.Instance.PurchaseProductID("gems_1");
        Assert.Equal(MainMenuPanelType.Notification, panels.CurrentWindow);
    }

    private PlayerMail Receipt()
    {
        Fetch(PlayerDataType.MAIL);
        var receipt = Assert.Single(DataAccountPlayer.PlayerMailbox!.TransactionMails);
        // A receipt belongs to the transaction mails only and must not appear among the ordinary
        // ones as well.
        Assert.DoesNotContain(DataAccountPlayer.PlayerMailbox.PlayerMails, mail => mail.Id == receipt.Id);
        return receipt;
    }
}
