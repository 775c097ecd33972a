namespace Eightfold;

/// <summary>The text keys of every currency that players read about.</summary>
public sealed class CurrencyTexts : SheetAsset<CurrencyTexts>
{
    private readonly Dictionary<int, (string Name, string Description)> _keys = [];

    private static CurrencyTexts Table => LoadResourcesController.Instance.Load<CurrencyTexts>("conf/currency/", "currency")!;

    /// <summary>Empty for one that has no name.</summary>
    public static string NameOf(int id) => Table._keys.TryGetValue(id, out var keys) ? keys.Name.Localize() : "";

    /// <inheritdoc cref="NameOf"/>
    public static string DescriptionOf(int id) => Table._keys.TryGetValue(id, out var keys) ? keys.Description.Localize() : "";

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _keys[row.Int("id")] = (row.String("name"), row.String("description"));
    }
}
