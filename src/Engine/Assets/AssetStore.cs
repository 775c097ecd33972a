using System.Collections.Concurrent;
using System.Reflection;

namespace Eightfold.Engine;

/// <summary>Loads everything from the content folder, by name without file extension. A missing asset is null and is logged once.</summary>
public sealed class AssetStore
{
    /// <summary>
    /// Size up to which the cache also keeps the names of missing assets. It's far more than there are files, but clients
    /// can ask a server for any number of others.
    /// </summary>
    private const int MaxEntriesWithMissing = 50_000;

    private delegate IAsset? Finder(AssetStore assets, string name, out string? problem);

    private static readonly ConcurrentDictionary<Type, Finder> Finders = new();

    private readonly Dictionary<(Type, string), Entry> _assets = [];
    private readonly HashSet<string> _loggedProblems = [];

    public AssetStore(string root)
    {
        Root = root;
        Register(typeof(AssetStore).Assembly);
    }

    public string Root { get; }

    /// <summary>Atlas of all sprites.</summary>
    public Atlas Atlas { get; } = new();

    /// <summary>Localised texts of the current language, by key.</summary>
    public Localization Localization { get; } = new();

    /// <summary>
    /// Override for text files, by path with extension: returns the version published since this program was built, or
    /// null to use the file.
    /// </summary>
    public Func<string, string?>? TextOverride { get; set; }

    /// <summary>Called for each table that is read. Content checks use it to find unused columns.</summary>
    public Action<Columns>? OnTableRead { get; set; }

    /// <summary>Classes that templates can refer to.</summary>
    internal TypeNames Types { get; } = new();

    /// <summary>Loads a sprite: "common/close" is art/common/close.svg.</summary>
    public Sprite? Sprite(string name) => Get<Sprite>(name);

    /// <summary>Loads a template: "ui/common/button" is ui/common/button.xml.</summary>
    public Template? Template(string path) => Get<Template>(path);

    /// <summary>Loads any kind of asset by name. It's cached after the first time.</summary>
    public T? Get<T>(string name) where T : class, IAsset<T>
    {
        var asset = FindAsset<T>(name, out var problem);
        if (problem is not null) LogOnce(problem);
        return asset;
    }

    /// <summary>Loads an optional asset. It's only logged if it's broken, not if it's missing.</summary>
    public T? GetOptional<T>(string name) where T : class, IAsset<T>
    {
        var entry = GetEntry<T>(name);
        if (entry.IsBroken) LogOnce(entry.Problem!);
        return (T?)entry.Asset;
    }

    /// <summary>Removes an asset from the cache, so that its file is read again.</summary>
    public void RemoveFromCache<T>(string name) where T : class, IAsset<T> => _assets.Remove((typeof(T), name));

    /// <summary>Removes all assets in a folder from the cache, so that their files are read again.</summary>
    public void RemoveFolderFromCache(string folder)
    {
        foreach (var key in _assets.Keys)
            if (key.Item2.StartsWith(folder + "/", StringComparison.OrdinalIgnoreCase))
                _assets.Remove(key);
    }

    /// <summary>Returns the text of a file, by path with extension; null if there is no such file.</summary>
    public string? ReadText(string path) => TextOverride?.Invoke(path) ?? ReadBuiltInText(path);

    /// <summary>Returns the text of the file that came with this program, even if <see cref="TextOverride"/> has a newer version.</summary>
    public string? ReadBuiltInText(string path) => FindFile(path) is { } file ? File.ReadAllText(file) : null;

    /// <summary>Returns the full path of a file; null if there is no such file. Files outside the content folder aren't found.</summary>
    public string? FindFile(string path)
    {
        if (path.Contains("..") || Path.IsPathRooted(path)) return null;
        var file = Path.Combine(Root, path);
        return File.Exists(file) ? file : null;
    }

    /// <summary>Paths of all files with an extension below a folder, sorted: ("rigs", ".svg").</summary>
    public IEnumerable<string> FindFiles(string folder, string extension)
    {
        var start = Path.Combine(Root, folder);
        if (!Directory.Exists(start)) return [];
        return Directory.EnumerateFiles(start, "*" + extension, SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(Root, file).Replace('\\', '/'))
            .Order(StringComparer.Ordinal);
    }

    /// <summary>Reads an object from a .json file, by path without extension, or null.</summary>
    public T? ReadJson<T>(string path) where T : class
    {
        var file = path + ".json";
        try
        {
            if (ReadText(file) is { } text) return Json.Read<T>(text, file);
            LogOnce($"there is no record \"{path}\"");
        }
        catch (ContentException error)
        {
            LogOnce(error.Message);
        }
        return null;
    }

    /// <summary>Makes the components of an assembly available to templates.</summary>
    public void Register(Assembly assembly) => Types.Add(assembly);

    /// <summary>Logs each problem in the content only once.</summary>
    internal void LogOnce(string problem)
    {
        lock (_loggedProblems)
            if (!_loggedProblems.Add(problem))
                return;
        Log.Error(problem);
    }

    internal void AddToCache<T>(string name, T asset) where T : class, IAsset<T> => _assets[(typeof(T), name)] = new Entry(asset);

    internal T? FindAsset<T>(string name, out string? problem) where T : class, IAsset<T>
    {
        var entry = GetEntry<T>(name);
        problem = entry.Problem;
        return (T?)entry.Asset;
    }

    /// <summary>Overload for an asset type that is known only at runtime.</summary>
    internal IAsset? FindAsset(Type assetType, string name, out string? problem) => Finders.GetOrAdd(assetType, static assetType =>
        typeof(AssetStore).GetMethod(nameof(FindAssetOfType), BindingFlags.Static | BindingFlags.NonPublic)!
            .MakeGenericMethod(assetType).CreateDelegate<Finder>())(this, name, out problem);

    private static IAsset? FindAssetOfType<T>(AssetStore assets, string name, out string? problem) where T : class, IAsset<T> =>
        assets.FindAsset<T>(name, out problem);

    private Entry GetEntry<T>(string name) where T : class, IAsset<T>
    {
        if (_assets.TryGetValue((typeof(T), name), out var entry)) return entry;
        entry = Load<T>(name);
        if (entry.Asset is not null || _assets.Count < MaxEntriesWithMissing) _assets[(typeof(T), name)] = entry;
        return entry;
    }

    private Entry Load<T>(string name) where T : class, IAsset<T>
    {
        try
        {
            var asset = T.Load(this, name);
            return new Entry(asset, asset is null ? $"there is no {typeof(T).Name} \"{name}\"" : null);
        }
        catch (ContentException error)
        {
            return new Entry(null, error.Message, IsBroken: true);
        }
    }

    private readonly record struct Entry(IAsset? Asset, string? Problem = null, bool IsBroken = false);
}
