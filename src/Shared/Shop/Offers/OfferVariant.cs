namespace Eightfold;

/// <summary>Ids of the packs or pack groups that an offer shows, in display order. Several variants of such a list are A/B tested.</summary>
public sealed class OfferVariant : SheetAsset<OfferVariant>
{
    /// <summary>Names of the id column in the tables of the offers.</summary>
    private static readonly string[] Columns = ["pack_id", "group", "id"];

    public List<int> Ids { get; private set; } = [];

    protected override void LoadData(List<SheetRow> rows) => Ids = rows.ConvertAll(row => row.Int(Columns.First(row.HasColumn)));
}
