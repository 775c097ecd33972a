namespace Eightfold;

/// <summary>Which packs of an offer a player sees, in that order. The makers try out several such lists.</summary>
public sealed class OfferVariant : SheetAsset<OfferVariant>
{
    /// <summary>By what an offer calls its packs.</summary>
    private static readonly string[] Columns = ["pack_id", "group", "id"];

    public List<int> Ids { get; private set; } = [];

    protected override void LoadData(List<SheetRow> rows) => Ids = rows.ConvertAll(row => row.Int(Columns.First(row.Has)));
}
