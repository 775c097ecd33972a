namespace Eightfold;

/// <summary>What heroes say when they stand around.</summary>
internal static class HeroLines
{
    private const int OwnLines = 6;

    private static readonly Queue<int> ToCome = [];
    private static int _speaker;

    /// <summary>One of the lines that all share, or of those that only this hero would say. He has said them all before he repeats himself.</summary>
    public static string Draw(int heroId, int shared)
    {
        if (heroId != _speaker) ToCome.Clear();
        _speaker = heroId;
        if (ToCome.Count == 0) XMathf.GetRandomListUnique(shared + OwnLines, 0, shared + OwnLines).ForEach(ToCome.Enqueue);
        var line = ToCome.Dequeue();
        return line < shared
            ? Localize.GetLocalizedString($"mes_char_{line}")
            : Localize.GetLocalizedString($"mes_char_{heroId}_{line - shared}");
    }
}
