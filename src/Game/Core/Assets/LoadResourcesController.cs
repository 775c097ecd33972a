namespace Eightfold;

/// <summary>
/// Finds every configuration, template, sprite and sound of the game by folder and file name. One for each scene:
/// what it looked up it remembers until the scene ends, also what it didn't find.
/// </summary>
public sealed class LoadResourcesController : SingletonMono<LoadResourcesController>
{
    private const string LanguageFolder = "conf/language/";

    /// <summary>By kind, folder and file: asking again makes no new text.</summary>
    private readonly Dictionary<(Type Kind, string Folder, string File), object?> _found = [];

    private readonly Dictionary<(Type Kind, Loader, int, int, int, string?), object?> _loaded = [];

    /// <summary>The asset, or null where there is none.</summary>
    public T? Load<T>(string path, string fileName) where T : class, IAsset<T>
    {
        if (!_found.TryGetValue((typeof(T), path, fileName), out var found))
            _found[(typeof(T), path, fileName)] = found = World.Assets.GetOptional<T>(Join(path, fileName));
        return (T?)found;
    }

    /// <summary>
    /// The same without holding up a frame: calls back at once with what is known, else on a later one, a template once its
    /// pictures and sounds are ready. Who left the scene meanwhile hears nothing.
    /// </summary>
    public void LoadAsync<T>(string path, string fileName, Action<T?> callback) where T : class, IAsset<T>
    {
        if (_found.TryGetValue((typeof(T), path, fileName), out var found)) callback((T?)found);
        else Start(LoadLater());

        IEnumerator<Wait> LoadLater()
        {
            yield return Wait.NextFrame;
            var asset = Load<T>(path, fileName);
            while (asset is Template { IsReady: false }) yield return Wait.NextFrame;
            callback(asset);
        }
    }

    internal T? Load<T>(Loader loader, int first = 0, int second = 0, int third = 0, string? name = null) where T : class, IAsset<T>
    {
        var key = (typeof(T), loader, first, second, third, name);
        if (!_loaded.TryGetValue(key, out var found))
            _loaded[key] = found = World.Assets.GetOptional<T>(loader.PathOf(first, second, third, name));
        return (T?)found;
    }

    /// <summary>A picture of the folder below "art" that an atlas is.</summary>
    public Sprite? LoadSpriteFromAtlas(string atlasName, string spriteName) => Load<Sprite>(atlasName, spriteName);

    /// <summary>Writes the texts of a language over those that are there.</summary>
    public void CopyLanguageTo(LanguageType language, Dictionary<string, string> dest)
    {
        if (World.Assets.GetOptional<LanguageData>(LanguageFolder + language) is not { } data)
        {
            Log.Error($"Cannot load {language} data");
            return;
        }
        if (data.CurrentLanguageStrings.Count == 0) Log.Error($"{language} data is empty");
        foreach (var (key, text) in data.CurrentLanguageStrings) dest[key] = text;
    }

    /// <summary>Has the texts of a language read anew.</summary>
    public void RefreshLocalizeData(LanguageType language) => World.Assets.Forget<LanguageData>(LanguageFolder + language);

    /// <summary>The content is another one from now on.</summary>
    public void Forget()
    {
        _found.Clear();
        _loaded.Clear();
    }

    private static string Join(string path, string fileName) =>
        path.Length == 0 || path.EndsWith('/') ? path + fileName : $"{path}/{fileName}";
}
