namespace Eightfold;

/// <summary>What gear has to be before better gear is made of it.</summary>
public sealed class ItemFuseMaterials : SheetAsset<ItemFuseMaterials>
{
    public int LowestLevel { get; private set; }

    protected override void LoadData(List<SheetRow> rows) => LowestLevel = rows.Min(row => row.Int("level"));
}
