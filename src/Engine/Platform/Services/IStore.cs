namespace Eightfold.Engine;

/// <summary>The shop of the device's maker, where real money is spent.</summary>
public interface IStore
{
    /// <summary>Told of each purchase that is paid and not yet confirmed, also one left over from an earlier run.</summary>
    event Action<Purchase>? Purchased;

    /// <summary>Makes products known; <paramref name="done"/> learns whether the store can be used.</summary>
    void Open(IEnumerable<string> products, Action<bool> done);

    /// <summary>The price as the store writes it, or null for a product it doesn't have.</summary>
    string? Price(string product);

    /// <summary>Starts a purchase; <paramref name="failed"/> learns why there is none.</summary>
    void Buy(string product, Action<string>? failed = null);

    /// <summary>The buyer has the goods: the purchase is settled.</summary>
    void Confirm(Purchase purchase);

    /// <summary>Reports again what this user owns for good.</summary>
    void Restore();
}

/// <summary>A paid purchase.</summary>
/// <param name="Receipt">The store's proof, for the server.</param>
public sealed record Purchase(string Product, string Transaction, string Receipt, DateTime Time, bool IsTest);
