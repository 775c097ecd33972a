namespace Eightfold;

public static class LocalizeExtensions
{
    /// <summary>Returns the text of a key in the current language. A missing text becomes "#" and the key.</summary>
    public static string Localize(this string key) => Eightfold.Localize.GetLocalizedString(key);
}
