namespace Eightfold;

/// <summary>A configuration that is made from the table of its name.</summary>
public abstract class SheetAsset<TSelf> : IAsset<TSelf> where TSelf : SheetAsset<TSelf>, new()
{
    public static TSelf? Load(AssetStore assets, string name)
    {
        var file = name + ".csv";
        return assets.Text(file) is { } text ? Of(Sheet.Read(text, file)) : null;
    }

    /// <summary>The same from some rows of a larger table.</summary>
    internal static TSelf Of(List<SheetRow> rows)
    {
        var asset = new TSelf();
        asset.LoadData(rows);
        return asset;
    }

    protected abstract void LoadData(List<SheetRow> rows);
}
