namespace Eightfold;

/// <summary>Stands in for the store of a phone: asks before it sells, and charges nothing.</summary>
public sealed class HouseStore : IStore
{
    public event Action<Purchase>? Purchased;

    public void Open(IEnumerable<string> products, Action<bool> done) => done(true);

    /// <summary>The packs know theirs.</summary>
    public string? Price(string product) => null;

    public void Buy(string product, Action<string>? failed = null)
    {
        var pack = IAPManager.Instance.GetPurchasePack(product)!;
        PopupManager_uGUI.Instance.OpenNotification(
            UtilityGame.Format("buy_without_store".Localize(), pack.PackName.Localize(), pack.GetPrice()), () => Sell(product), isYesNo: true,
            actionClose: () => failed?.Invoke("the player thought better of it"));
    }

    public void Confirm(Purchase purchase) { }

    public void Restore() { }

    private void Sell(string product) => Purchased?.Invoke(new Purchase(product, Guid.NewGuid().ToString("N"), "", DateTime.UtcNow, IsTest: true));
}
