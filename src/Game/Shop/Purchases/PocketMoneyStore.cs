using System.Globalization;

namespace Eightfold;

/// <summary>
/// In-app store for devices without one: the player confirms each purchase and pays with virtual pocket money.
/// Purchases are saved until the game confirms that they are delivered. Undelivered ones are reported again at the next
/// start.
/// </summary>
public sealed class PocketMoneyStore : IStore
{
    public event Action<Purchase>? Purchased;

    /// <summary>Settings key of the undelivered purchases, which are separate for each server.</summary>
    private static string SettingsKey => "open_purchases" + GameApp.ServerOverride;

    /// <summary>Id of the current player. Stored as the receipt, so that other players on this device don't get the purchase.</summary>
    private static string PlayerId => $"{NetworkController.ConnectionHandler?.PlayerId}";

    private static KeyValueStore Settings => World.Device.Settings;

    public void RegisterProducts(IEnumerable<string> products, Action<bool> done)
    {
        done(true);
        RestorePurchases();
    }

    /// <summary>Returns null, so that the game shows the price from the pack's own table.</summary>
    public string? GetPrice(string product) => null;

    public void Buy(string product, Action<string>? failed = null)
    {
        var pack = IAPManager.Instance.FindPack(product)!;
        var (pocketMoney, now) = (PlayerContext.Local.Shop.PocketMoney, GameManager.GetCurrentTime());
        var isEnough = pocketMoney.CanAfford(pack.DollarPrice, now);
        var question = UtilityGame.Format(
            (isEnough ? "buy_with_pocket_money" : "pocket_money_short").Localize(), pack.GetName(), pack.GetPrice(),
            Dollars(pocketMoney.BalanceAt(now)), Dollars(PocketMoney.WeeklyCents));
        if (isEnough)
            PopupManager.Instance.OpenNotification(
                question, () => CompletePurchase(product, failed), isYesNo: true, onNo: () => failed?.Invoke("the player thought better of it"));
        else
        {
            PopupManager.Instance.OpenNotification(question);
            failed?.Invoke("there isn't enough pocket money");
        }

        static string Dollars(int cents) =>
            cents % 100 == 0 ? UtilityGame.FormatDollars(cents / 100) : string.Create(CultureInfo.InvariantCulture, $"${cents / 100f:0.00}");
    }

    public void ConfirmPurchase(Purchase purchase) => SavePending(GetPending().Where(pending => pending.Transaction != purchase.Transaction));

    public void RestorePurchases()
    {
        foreach (var purchase in GetPending().Where(pending => pending.Receipt == "" || pending.Receipt == PlayerId)) Purchased?.Invoke(purchase);
    }

    private static List<Purchase> GetPending() => Json.Read<List<Purchase>>(Settings.GetText(SettingsKey, "[]")) ?? [];

    private static void SavePending(IEnumerable<Purchase> pending)
    {
        Settings.Set(SettingsKey, Json.Write(pending.ToList()));
        Settings.Save();
    }

    private void CompletePurchase(string product, Action<string>? failed)
    {
        // The offer may have ended while the question was open.
        if (!IAPManager.Instance.IsOnSale(product))
        {
            Toasts.Show("offer_is_over".Localize());
            failed?.Invoke("it isn't sold any more");
            return;
        }
        var purchase = new Purchase(product, Guid.NewGuid().ToString("N"), PlayerId, DateTime.UtcNow, IsTest: true);
        SavePending([.. GetPending(), purchase]);
        Purchased?.Invoke(purchase);
    }
}
