namespace Eightfold;

/// <summary>A configuration that is made from the table of its name.</summary>
public abstract class SheetAsset<TSelf> : IAsset<TSelf> where TSelf : SheetAsset<TSelf>, new()
{
    public static TSelf? Load(AssetStore assets, string name)
    {
        if (Sheet.Read(assets, name) is not { } rows) return null;
        try
        {
            return Of(rows);
        }
        catch (Exception error) when (error is not ContentException)
        {
            // Mostly it has no rows, or lacks the one that all others need.
            throw new ContentException(name + ".csv", 0, $"its {rows.Count} rows make no {typeof(TSelf).Name}: {error.Message}");
        }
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
