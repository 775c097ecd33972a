namespace Eightfold;

/// <summary>The texts of the chosen language.</summary>
public static class Localize
{
    public static LanguageType CurrentLanguage { get; private set; } = LanguageType.Unknown;

    /// <summary>The text of a key. What is missing shows as "#" and the key; without a key there is no text.</summary>
    public static string GetLocalizedString(string? key) => throw new NotImplementedException();

    /// <summary>The same for a key that is put together, <c>$"map_name_{id}"</c>: it makes no new text.</summary>
    public static string GetLocalizedString(ref Engine.TextWriter key) => throw new NotImplementedException();

    /// <summary>Reads the texts of a language; every label with a key follows.</summary>
    public static void SetCurrentLanguage(LanguageType language) => throw new NotImplementedException();
}
