namespace Eightfold;

/// <summary>A configuration that is made from the table of its name.</summary>
public abstract class SheetAsset<TSelf> : IAsset<TSelf> where TSelf : SheetAsset<TSelf>, new()
{
    public static TSelf? Load(AssetStore assets, string name)
    {
        var file = name + ".csv";
        try
        {
            return Sheet.Read(assets, name) is { } rows ? Of(rows, file) : null;
        }
        catch (ContentException error) when (assets.BuiltIn(file) is { } own && own != assets.Text(file))
        {
            // What was published is of no use to this program, but its own table is.
            Log.Error(error.Message);
            return Of(Sheet.Read(own, file), file);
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

    private static TSelf Of(List<SheetRow> rows, string file)
    {
        try
        {
            return Of(rows);
        }
        catch (Exception error) when (error is not ContentException)
        {
            // Mostly it has no rows, or lacks the one that all others need.
            throw new ContentException(file, 0, $"its {rows.Count} rows make no {typeof(TSelf).Name}: {error.Message}");
        }
    }
}
