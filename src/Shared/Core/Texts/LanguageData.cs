namespace Eightfold;

/// <summary>The texts of one language, one <c>key = text</c> per line. Lines that begin with # are headings.</summary>
public sealed class LanguageData : IAsset<LanguageData>
{
    public DictionaryOfStringAndString Texts { get; } = [];

    static LanguageData? IAsset<LanguageData>.Load(AssetStore assets, string name)
    {
        var file = name + ".txt";
        if (assets.ReadText(file) is not { } text) return null;
        var data = new LanguageData();
        foreach (var (key, value, line) in ReadLines(text))
            if (!data.Texts.TryAdd(key, value)) Log.Error($"{file}({line}): Error Key: {key}");
        // Downloaded texts may be older than this program. Missing keys fall back to the built-in file.
        if (assets.ReadBuiltInText(file) is { } builtIn && builtIn != text)
            foreach (var (key, value, _) in ReadLines(builtIn)) data.Texts.TryAdd(key, value);
        return data;
    }

    private static IEnumerable<(string Key, string Words, int Line)> ReadLines(string text)
    {
        var line = 0;
        foreach (var entry in text.Split('\n'))
        {
            line++;
            if (!entry.StartsWith('#') && entry.Split('=', 2, StringSplitOptions.TrimEntries) is [{ Length: > 0 } key, { Length: > 0 } value])
                yield return (key, value.Replace("\\n", "\n"), line);
        }
    }
}
