/*
 * Follows a paid purchase from the list of open purchases in the device settings to the gems and
 * the receipt mail in the account. The tests either plant a paid purchase in that list or start
 * one through the purchase manager, then step the game until the list is empty again. They
 * interrupt this path by repeating a delivery, breaking the connection, changing the account or
 * loading a scene. The store must be replaced before the purchase manager is initialised, and the
 * manager is initialised after the login.
 */
namespace Eightfold.Server.Tests;

/// <summary>Paid purchases are delivered exactly once, even if the game is killed in between.</summary>
public sealed class StorePurchaseTests : ClientServerTestBase
{
    /// <summary>
    /// Key of the device setting that lists the open purchases as JSON. Tests write to it to plant
    /// a purchase and wait for "[]", the empty list, to know that it has been dealt with.
    /// </summary>
    private const string OpenPurchasesKey = "open_purchases";

    private static readonly string PaidPurchaseJson = Json.Write(new[] { new Purchase("gems_1", "a transaction", "", DateTime.UnixEpoch, IsTest: true) });

    [Fact]
    public void OpenPurchaseIsDeliveredOnce()
    {
        using var server = StartServer();
        World.Device.Services.Store = new PocketMoneyStore();
        World.Device.Settings.Set(OpenPurchasesKey, PaidPurchaseJson);
        LogIn();
        IAPManager.Instance.Init();
        Game.StepUntil(() => World.Device.Settings.GetText(OpenPurchasesKey, "") == "[]");
        var gems = DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Gem);
        // One delivery of gems_1 gives 160 gems. A second one would make it 320, which the later
        // comparisons with this value would reveal.
        Assert.Equal(160, gems);
        var receipt = GetReceipt();
        Assert.Equal("shop_gems_1", receipt.SubjectKey);

        // Simulates a game that was killed after the delivery, but before the store was notified.
        World.Device.Settings.Set(OpenPurchasesKey, PaidPurchaseJson);
        // Makes the manager go through the planted purchase again without a second Init.
        World.Device.Services.Store.RestorePurchases();
        Game.StepUntil(() => World.Device.Settings.GetText(OpenPurchasesKey, "") == "[]");
        // Reads the server's account instead of the client's copy, so a second grant would show
        // even if the client had not heard of it.
        server.Accounts.RunAndSave(() => Assert.Equal(gems, server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!.Info.GetMoney(MoneyType.Gem)));
        // GetReceipt also insists on a single purchase mail, so the repeated delivery has neither
        // added a receipt nor replaced the first.
        Assert.Equal(receipt.Id, GetReceipt().Id);
        // The player sees no error.
        Assert.DoesNotContain(Game.LoggedProblems, complaint => complaint.StartsWith("LOGIC_CODE"));

        // The receipt lists the bought items, but doesn't grant them again.
        MailRequests.Claim([receipt.Id]);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        server.Accounts.RunAndSave(() => Assert.Equal(gems, server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!.Info.GetMoney(MoneyType.Gem)));
        MailRequests.Delete([receipt.Id]);
        Game.StepUntil(() => DataAccountPlayer.PlayerMailbox!.PurchaseMails.Count == 0);
        // Loads the mailbox from the server again, to prove that the mail is gone there and not
        // just from the client's list.
        FetchAccount(PlayerDataType.MAIL);
        Assert.Empty(DataAccountPlayer.PlayerMailbox!.PurchaseMails);
    }

    [Fact]
    public void OpenPurchaseIsOnlyDeliveredToBuyersAccount()
    {
        using var server = StartServer();
        World.Device.Services.Store = new PocketMoneyStore();
        LogIn();
        CreateMenuCanvas();
        IAPManager.Instance.Init();
        IAPManager.Instance.StartPurchase("gems_1");
        // The connection breaks before the server receives the purchase.
        NetworkController.Instance.Connector!.Disconnect();
        FindButton("yesButton")!.Click();
        // Another provider means another account. The paid purchase is still open on the device,
        // but its gems must not land here.
        LogInAs(AuthProvider.APPLE);
        Assert.Equal(0, DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Gem));
        // Back to the buyer's account, where the open purchase is delivered without being started
        // again.
        LogInAs(AuthProvider.DEVICE_INFO);
        Game.StepUntil(() => World.Device.Settings.GetText(OpenPurchasesKey, "") == "[]");
        Assert.Equal(160, DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Gem));

        void LogInAs(AuthProvider provider)
        {
            // Automatic login is switched off before disconnecting, so that the explicit LogIn
            // below is the one that uses the new provider. The old account is cleared first, so
            // later balances can't come from it.
            ConnectionHandler.LogsInAutomatically = false;
            NetworkController.Instance.Disconnect();
            DataAccountPlayer.ClearAccount();
            PlayerLocalData.Instance.AuthProvider = provider;
            LogIn();
            // Lets requests caused by the login finish, so a wrong delivery would already be
            // visible when the caller checks the gems.
            Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        }
    }

    /// <summary>During scene changes, no screen can show rewards.</summary>
    [Fact]
    public void RewardsDeliveredDuringLoadingAreShownInHub()
    {
        using var server = StartServer();
        World.Device.Services.Store = new PocketMoneyStore();
        World.Device.Settings.Set(OpenPurchasesKey, PaidPurchaseJson);
        LogIn();
        IAPManager.Instance.Init();
        // The list is empty before the hub is entered, so the rewards arrive while there is no
        // menu to show them and have to be kept until then.
        Game.StepUntil(() => World.Device.Settings.GetText(OpenPurchasesKey, "") == "[]");
        EnterHub();
        Game.StepUntil(() => MainMenuCanvas.Instance!.Panels.CurrentPanel is PanelType.OneRewardScreen or PanelType.RewardScreen);
    }

    [Fact]
    public void PendingPurchaseIsNotStartedAgain()
    {
        using var server = StartServer();
        World.Device.Services.Store = new PocketMoneyStore();
        LogIn();
        var panels = CreateMenuCanvas();
        IAPManager.Instance.Init();
        IAPManager.Instance.StartPurchase("gems_1");
        FindButton("yesButton")!.Click();
        // A single step leaves the purchase request unfinished, so the next StartPurchase meets a
        // pending purchase and must not open the dialog. Once the requests are idle, the same call
        // opens it again.
        Game.Step();
        IAPManager.Instance.StartPurchase("gems_1");
        Assert.NotEqual(PanelType.Dialog, panels.CurrentPanel);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        IAPManager.Instance.StartPurchase("gems_1");
        Assert.Equal(PanelType.Dialog, panels.CurrentPanel);
    }

    /// <summary>
    /// Fetches the mails from the server and returns the only purchase mail. Fails if there is none
    /// or more than one, or if the receipt is also listed among the general mails.
    /// </summary>
    private PlayerMail GetReceipt()
    {
        FetchAccount(PlayerDataType.MAIL);
        var receipt = Assert.Single(DataAccountPlayer.PlayerMailbox!.PurchaseMails);
        Assert.DoesNotContain(DataAccountPlayer.PlayerMailbox.GeneralMails, mail => mail.Id == receipt.Id);
        return receipt;
    }
}
