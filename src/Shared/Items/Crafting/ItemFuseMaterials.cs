namespace Eightfold;

/// <summary>Requirements for equipment that is fused into a better piece.</summary>
public sealed class ItemFuseMaterials : SheetAsset<ItemFuseMaterials>
{
    public int MinLevel { get; private set; }

    protected override void LoadData(List<SheetRow> rows) => MinLevel = rows.Min(row => row.Int("level"));
}
