namespace Eightfold.Engine;

/// <summary>In-app purchases in the device's store.</summary>
public interface IStore
{
    /// <summary>Raised for each purchase that is paid and not yet confirmed, including those left over from an earlier run.</summary>
    event Action<Purchase>? Purchased;

    /// <summary>Registers the products, then calls <paramref name="done"/>: true if the store is available.</summary>
    void RegisterProducts(IEnumerable<string> products, Action<bool> done);

    /// <summary>Returns the localised price, or null for a product that the store doesn't have.</summary>
    string? GetPrice(string product);

    /// <summary>Starts a purchase. <paramref name="failed"/> is called with the reason if it fails.</summary>
    void Buy(string product, Action<string>? failed = null);

    /// <summary>Confirms that the player has received the goods, which completes the purchase.</summary>
    void ConfirmPurchase(Purchase purchase);

    /// <summary>Reports the permanent purchases of this user again.</summary>
    void RestorePurchases();
}

/// <summary>A paid purchase.</summary>
/// <param name="Receipt">Receipt of the store, for verification by the server.</param>
/// <param name="Time">In UTC.</param>
public sealed record Purchase(string Product, string Transaction, string Receipt, DateTime Time, bool IsTest);
