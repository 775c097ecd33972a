namespace Eightfold;

/// <summary>The packs of a part of the shop, of an offer or of an event, in the order in which they are shown.</summary>
public sealed class PurchaseData : SheetAsset<PurchaseData>
{
    public List<PurchasePack> Packs { get; } = [];

    /// <summary>By its product in the store.</summary>
    public PurchasePack? GetPurchasePack(string packageNameIAP) => Packs.Find(pack => pack.PackageNameIAP == packageNameIAP);

    public PurchasePack? GetPurchasePack(int id) => Packs.Find(pack => pack.Id == id);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var pack in Sheet.Group(rows, "id")) Packs.Add(new PurchasePack(pack));
    }
}
