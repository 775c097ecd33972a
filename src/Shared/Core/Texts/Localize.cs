namespace Eightfold;

/// <summary>Localised texts in the current language.</summary>
public static class Localize
{
    private static readonly Dictionary<string, string> Texts = [];
    private static readonly Dictionary<string, string>.AlternateLookup<ReadOnlySpan<char>> TextLookup = Texts.GetAlternateLookup<ReadOnlySpan<char>>();

    /// <summary>Cached placeholders for keys without a text: "#" and the key.</summary>
    private static readonly Dictionary<string, string>.AlternateLookup<ReadOnlySpan<char>> Placeholders =
        new Dictionary<string, string>().GetAlternateLookup<ReadOnlySpan<char>>();

    public static LanguageType CurrentLanguage { get; private set; } = LanguageType.Unknown;

    /// <summary>Returns the text of a key. A missing text becomes "#" and the key; an empty key gives an empty text.</summary>
    public static string GetLocalizedString(string? key) => Find(key);

    /// <summary>Overload for interpolated keys such as <c>$"map_name_{id}"</c>, which doesn't allocate a string for the key.</summary>
    public static string GetLocalizedString(ref Engine.TextInterpolatedStringHandler key) => Find(key.Finish());

    public static bool Has(string key) => Texts.ContainsKey(key);

    /// <summary>Sets the language and its texts. Labels that have a text key update themselves.</summary>
    public static void SetCurrentLanguage(LanguageType language, Dictionary<string, string> texts)
    {
        CurrentLanguage = language;
        Texts.Clear();
        foreach (var (key, text) in texts) Texts[key] = text;
    }

    /// <summary>Returns the text of a key, or null if there is none.</summary>
    public static string? GetOptionalText(string key) => Texts.GetValueOrDefault(key);

    private static string Find(ReadOnlySpan<char> key)
    {
        if (key.IsEmpty) return "";
        if (TextLookup.TryGetValue(key, out var text) || Placeholders.TryGetValue(key, out text)) return text;
        return Placeholders[key] = $"#{key}";
    }
}
