namespace Eightfold;

/// <summary>Packs of a shop tab, an offer or an event, in display order.</summary>
public sealed class PackCollection : SheetAsset<PackCollection>
{
    public List<PurchasePack> Packs { get; } = [];

    /// <summary>Finds a pack by its product id in the store.</summary>
    public PurchasePack? GetPurchasePack(string productId) => Packs.Find(pack => pack.StoreProductId == productId);

    public PurchasePack? GetPurchasePack(int id) => Packs.Find(pack => pack.Id == id);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var pack in Sheet.Group(rows, "id")) Packs.Add(new PurchasePack(pack));
    }
}
