namespace Eightfold;

/// <summary>Text keys for the names and descriptions of currencies.</summary>
public sealed class CurrencyTexts : SheetAsset<CurrencyTexts>
{
    private readonly Dictionary<int, (string Name, string Description)> _keys = [];

    private static CurrencyTexts Table => SceneAssetCache.Instance.Load<CurrencyTexts>("conf/currency/", "currency")!;

    /// <summary>Localized text; empty if the currency has none.</summary>
    public static string GetName(int id) => Table._keys.TryGetValue(id, out var keys) ? keys.Name.Localize() : "";

    /// <inheritdoc cref="GetName"/>
    public static string GetDescription(int id) => Table._keys.TryGetValue(id, out var keys) ? keys.Description.Localize() : "";

    /// <summary>Name for use inside a sentence: "golden keys", but "VIP points".</summary>
    public static string GetNameInSentence(int id) => LowerFirstLetter(GetName(id));

    /// <summary>Amount with the name: "3 golden keys", "1 golden key".</summary>
    public static string FormatAmount(int id, long amount) =>
        $"{amount.Format()} " + (amount == 1 && Table._keys.TryGetValue(id, out var keys) && Localize.Has(keys.Name + "_one")
            ? LowerFirstLetter((keys.Name + "_one").Localize())
            : GetNameInSentence(id));

    /// <summary>Price in one or more currencies.</summary>
    public static string FormatAmount(IEnumerable<Money> price) => string.Join(", ", price.Select(money => FormatAmount((int)money.MoneyType, money.Value)));

    private static string LowerFirstLetter(string name) =>
        name.Length > 1 && !char.IsUpper(name[1]) ? char.ToLower(name[0], Text.Culture) + name[1..] : name;

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _keys[row.Int("id")] = (row.String("name"), row.String("description"));
    }
}
