namespace Eightfold;

/// <summary>A configuration that is made from the table of its name.</summary>
public abstract class SheetAsset<TSelf> : IAsset<TSelf> where TSelf : SheetAsset<TSelf>, new()
{
    public static TSelf? Load(AssetStore assets, string name)
    {
        var file = name + ".csv";
        if (assets.Text(file) is not { } text) return null;
        var asset = new TSelf();
        asset.LoadData(Sheet.Read(text, file));
        return asset;
    }

    protected abstract void LoadData(List<SheetRow> rows);
}
