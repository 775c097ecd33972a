namespace Eightfold;

/// <summary>The texts of the chosen language.</summary>
public static class Localize
{
    private static readonly Dictionary<string, string> Texts = [];
    private static readonly Dictionary<string, string>.AlternateLookup<ReadOnlySpan<char>> Known = Texts.GetAlternateLookup<ReadOnlySpan<char>>();

    /// <summary>What is shown for keys without a text.</summary>
    private static readonly Dictionary<string, string>.AlternateLookup<ReadOnlySpan<char>> Missing =
        new Dictionary<string, string>().GetAlternateLookup<ReadOnlySpan<char>>();

    public static LanguageType CurrentLanguage { get; private set; } = LanguageType.Unknown;

    /// <summary>The text of a key. What is missing shows as "#" and the key; without a key there is no text.</summary>
    public static string GetLocalizedString(string? key) => Find(key);

    /// <summary>The same for a key that is put together, <c>$"map_name_{id}"</c>: no text is made for it.</summary>
    public static string GetLocalizedString(ref Engine.TextWriter key) => Find(key.Finish());

    public static bool Has(string key) => Texts.ContainsKey(key);

    /// <summary>Every label with a key follows.</summary>
    public static void SetCurrentLanguage(LanguageType language, Dictionary<string, string> texts)
    {
        CurrentLanguage = language;
        Texts.Clear();
        foreach (var (key, text) in texts) Texts[key] = text;
    }

    /// <summary>Null where there is none.</summary>
    public static string? Try(string key) => Texts.GetValueOrDefault(key);

    private static string Find(ReadOnlySpan<char> key)
    {
        if (key.IsEmpty) return "";
        if (Known.TryGetValue(key, out var text) || Missing.TryGetValue(key, out text)) return text;
        return Missing[key] = $"#{key}";
    }
}
