namespace Eightfold;

/// <summary>Packs of an offer that a player sees, in this order. Several such lists are A/B tested.</summary>
public sealed class OfferVariant : SheetAsset<OfferVariant>
{
    /// <summary>Names of the id column in the tables of the offers.</summary>
    private static readonly string[] Columns = ["pack_id", "group", "id"];

    public List<int> Ids { get; private set; } = [];

    protected override void LoadData(List<SheetRow> rows) => Ids = rows.ConvertAll(row => row.Int(Columns.First(row.Has)));
}
