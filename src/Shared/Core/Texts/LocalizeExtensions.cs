namespace Eightfold;

public static class LocalizeExtensions
{
    /// <inheritdoc cref="Eightfold.Localize.GetLocalizedString(string)"/>
    public static string Localize(this string key) => Eightfold.Localize.GetLocalizedString(key);
}
