namespace Eightfold;

/// <summary>An asset that is read from a single table.</summary>
public abstract class SheetAsset<TSelf> : IAsset<TSelf> where TSelf : SheetAsset<TSelf>, new()
{
    public static TSelf? Load(AssetStore assets, string name)
    {
        var file = name + ".csv";
        try
        {
            return Sheet.Read(assets, name) is { } rows ? Of(rows, file) : null;
        }
        catch (ContentException error) when (assets.ReadBuiltInText(file) is { } builtIn && builtIn != assets.ReadText(file))
        {
            // Falls back to the built-in table if the published one doesn't work with this version of the program.
            Log.Error(error.Message);
            return Of(Sheet.Read(builtIn, file), file);
        }
    }

    /// <summary>Creates the asset from some rows of a larger table.</summary>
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
            // Usually the table is empty, or lacks a row that all others need.
            throw new ContentException(file, 0, $"its {rows.Count} rows make no {typeof(TSelf).Name}: {error.Message}");
        }
    }
}
