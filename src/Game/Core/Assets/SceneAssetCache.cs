namespace Eightfold;

/// <summary>
/// Loads configuration, templates, sprites and sounds by folder and file name. There is one instance per scene. It
/// caches all results until the scene ends, including missing assets.
/// </summary>
public sealed class SceneAssetCache : SceneSingleton<SceneAssetCache>
{
    private const string LanguageFolder = "conf/language/";

    /// <summary>Cache by type, folder and file name. The combined key avoids building the path on each call.</summary>
    private readonly Dictionary<(Type Kind, string Folder, string File), object?> _assetsByName = [];

    private readonly Dictionary<(Type Kind, AssetPath, int, int, string?), object?> _assetsByPath = [];

    /// <summary>Returns the asset, or null if it doesn't exist.</summary>
    public T? Load<T>(string folder, string fileName) where T : class, IAsset<T>
    {
        if (!_assetsByName.TryGetValue((typeof(T), folder, fileName), out var found))
            _assetsByName[(typeof(T), folder, fileName)] = found = World.Assets.GetOptional<T>(JoinPath(folder, fileName));
        return (T?)found;
    }

    /// <summary>
    /// Loads an asset without blocking the current frame. The callback is called at once for a cached asset, and later
    /// otherwise: for a template, when its textures and sounds are ready. It isn't called after the scene has ended.
    /// </summary>
    public void LoadAsync<T>(string folder, string fileName, Action<T?> callback) where T : class, IAsset<T>
    {
        if (_assetsByName.TryGetValue((typeof(T), folder, fileName), out var found)) callback((T?)found);
        else Start(LoadLater());

        IEnumerator<Wait> LoadLater()
        {
            yield return Wait.NextFrame;
            var asset = Load<T>(folder, fileName);
            while (asset is Template { IsReady: false }) yield return Wait.NextFrame;
            callback(asset);
        }
    }

    internal T? Load<T>(AssetPath path, int firstId, int secondId, string? name) where T : class, IAsset<T>
    {
        var key = (typeof(T), path, firstId, secondId, name);
        if (!_assetsByPath.TryGetValue(key, out var found))
            _assetsByPath[key] = found = World.Assets.GetOptional<T>(path.PathOf(firstId, secondId, name: name));
        return (T?)found;
    }

    /// <summary>Loads a sprite. An atlas is a folder below "art".</summary>
    public Sprite? LoadSpriteFromAtlas(string atlasName, string spriteName) => Load<Sprite>(atlasName, spriteName);

    /// <summary>Copies the texts of a language into a dictionary and overwrites existing ones.</summary>
    public void CopyTextsTo(LanguageType language, Dictionary<string, string> texts)
    {
        if (World.Assets.GetOptional<LanguageData>(LanguageFolder + language) is not { } data)
        {
            Log.Error($"Cannot load {language} data");
            return;
        }
        if (data.Texts.Count == 0) Log.Error($"{language} data is empty");
        foreach (var (key, text) in data.Texts) texts[key] = text;
    }

    /// <summary>Removes the texts of a language from the cache, so that they are read again.</summary>
    public void ForgetTexts(LanguageType language) => World.Assets.RemoveFromCache<LanguageData>(LanguageFolder + language);

    /// <summary>Clears the cache after a change of the content.</summary>
    public void ClearCache()
    {
        _assetsByName.Clear();
        _assetsByPath.Clear();
    }

    private static string JoinPath(string folder, string fileName) =>
        folder.Length == 0 || folder.EndsWith('/') ? folder + fileName : $"{folder}/{fileName}";
}
