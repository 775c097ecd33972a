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
        var line = 0;
        foreach (var entry in text.Split('\n'))
        {
            line++;
            if (entry.StartsWith('#') || entry.Split('=', 2, StringSplitOptions.TrimEntries) is not [{ Length: > 0 } key, { Length: > 0 } words]) continue;
            if (!data.CurrentLanguageStrings.TryAdd(key, words.Replace("\\n", "\n"))) Log.Error($"{file}({line}): Error Key: {key}");
        }
        return data;
    }
}
