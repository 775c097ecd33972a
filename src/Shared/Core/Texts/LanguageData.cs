namespace Eightfold;

/// <summary>The texts of one language: a line for each, <c>key = text</c>. A line that begins with # is a heading.</summary>
public sealed class LanguageData : IAsset<LanguageData>
{
    public DictionaryOfStringAndString CurrentLanguageStrings { get; } = [];

    static LanguageData? IAsset<LanguageData>.Load(AssetStore assets, string name)
    {
        var file = name + ".txt";
        if (assets.Text(file) is not { } text) return null;
        var data = new LanguageData();
        foreach (var (key, words, line) in Read(text))
            if (!data.CurrentLanguageStrings.TryAdd(key, words)) Log.Error($"{file}({line}): Error Key: {key}");
        // What was published may be older than this program, and lack a text that it needs.
        if (assets.BuiltIn(file) is { } own && own != text)
            foreach (var (key, words, _) in Read(own)) data.CurrentLanguageStrings.TryAdd(key, words);
        return data;
    }

    private static IEnumerable<(string Key, string Words, int Line)> Read(string text)
    {
        var line = 0;
        foreach (var entry in text.Split('\n'))
        {
            line++;
            if (!entry.StartsWith('#') && entry.Split('=', 2, StringSplitOptions.TrimEntries) is [{ Length: > 0 } key, { Length: > 0 } words])
                yield return (key, words.Replace("\\n", "\n"), line);
        }
    }
}
