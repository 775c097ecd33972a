namespace Eightfold;

/// <summary>What heroes say when they stand around.</summary>
internal static class HeroLines
{
    private const int OwnLines = 6;

    /// <summary>One of the lines that all share, or of those that only this hero would say.</summary>
    public static string Draw(int heroId, int shared)
    {
        var line = RandNumber.Random(0, shared + OwnLines);
        return line < shared
            ? Localize.GetLocalizedString($"mes_char_{line}")
            : Localize.GetLocalizedString($"mes_char_{heroId}_{line - shared}");
    }
}
