namespace Eightfold;

/// <summary>A configuration that is made from the table of its name.</summary>
public abstract class SheetAsset<TSelf> : IAsset<TSelf> where TSelf : SheetAsset<TSelf>, new()
{
    public static TSelf? Load(AssetStore assets, string name) => Sheet.Read(assets, name) is { } rows ? Of(rows) : null;

    /// <summary>The same from some rows of a larger table.</summary>
    internal static TSelf Of(List<SheetRow> rows)
    {
        var asset = new TSelf();
        asset.LoadData(rows);
        return asset;
    }

    protected abstract void LoadData(List<SheetRow> rows);
}
