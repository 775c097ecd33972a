using System.Globalization;

namespace Eightfold;

/// <summary>
/// In-app store for devices without one: the player confirms each purchase and pays with virtual pocket money.
/// Purchases are saved until the game confirms that they are delivered. Undelivered ones are reported again at the next
/// start.
/// </summary>
public sealed class HouseStore : IStore
{
    public event Action<Purchase>? Purchased;

    /// <summary>Settings key of the undelivered purchases, which are separate for each server.</summary>
    private static string Key => "open_purchases" + GameApp.VisitedServer;

    /// <summary>Id of the current player. Other players on this device don't get the purchases.</summary>
    private static string Payer => $"{NetworkController.ConnectionHandler?.PlayerId}";

    private static KeyValueStore Settings => World.Device.Settings;

    public void Open(IEnumerable<string> products, Action<bool> done)
    {
        done(true);
        Restore();
    }

    /// <summary>Returns null, so that the game shows the price from the pack's own table.</summary>
    public string? Price(string product) => null;

    public void Buy(string product, Action<string>? failed = null)
    {
        var pack = IAPManager.Instance.GetPurchasePack(product)!;
        var (purse, now) = (PlayerContext.Local.Shop.PocketMoney, GameManager.GetCurrentTime());
        var isEnough = purse.IsEnough(pack.PriceValue, now);
        var question = UtilityGame.Format(
            (isEnough ? "buy_with_pocket_money" : "pocket_money_short").Localize(), pack.GetName(), pack.GetPrice(),
            Dollars(purse.BalanceAt(now)), Dollars(PocketMoney.WeeklyCents));
        if (isEnough)
            PopupManager_uGUI.Instance.OpenNotification(
                question, () => Sell(product, failed), isYesNo: true, actionClose: () => failed?.Invoke("the player thought better of it"));
        else
        {
            PopupManager_uGUI.Instance.OpenNotification(question);
            failed?.Invoke("there isn't enough pocket money");
        }

        static string Dollars(int cents) =>
            cents % 100 == 0 ? UtilityGame.PriceInDollars(cents / 100) : string.Create(CultureInfo.InvariantCulture, $"${cents / 100f:0.00}");
    }

    public void Confirm(Purchase purchase) => Keep(NotSettled().Where(open => open.Transaction != purchase.Transaction));

    public void Restore()
    {
        foreach (var purchase in NotSettled().Where(open => open.Receipt == "" || open.Receipt == Payer)) Purchased?.Invoke(purchase);
    }

    private static List<Purchase> NotSettled() => Json.Read<List<Purchase>>(Settings.Text(Key, "[]")) ?? [];

    private static void Keep(IEnumerable<Purchase> open)
    {
        Settings.Set(Key, Json.Write(open.ToList()));
        Settings.Save();
    }

    private void Sell(string product, Action<string>? failed)
    {
        // The offer may have ended while the question was open.
        if (!IAPManager.Instance.IsOnSale(product))
        {
            AndroidUtils.ShowToast("offer_is_over".Localize());
            failed?.Invoke("it isn't sold any more");
            return;
        }
        var purchase = new Purchase(product, Guid.NewGuid().ToString("N"), Payer, DateTime.UtcNow, IsTest: true);
        Keep([.. NotSettled(), purchase]);
        Purchased?.Invoke(purchase);
    }
}
