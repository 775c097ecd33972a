using System.Collections.Concurrent;
using System.Reflection;

namespace Eightfold.Engine;

/// <summary>
/// Everything below the content folder, by name without ending. Answers at once: what is missing is null, named
/// once in the log.
/// </summary>
public sealed class AssetStore
{
    private delegate IAsset? Finder(AssetStore assets, string name, out string? problem);

    private static readonly ConcurrentDictionary<Type, Finder> Finders = new();

    private readonly Dictionary<(Type, string), Known> _assets = [];
    private readonly HashSet<string> _told = [];

    public AssetStore(string root)
    {
        Root = root;
        Register(typeof(AssetStore).Assembly);
    }

    public string Root { get; }

    /// <summary>Pictures that are painted at run time or read from the art folder.</summary>
    public Atlas Atlas { get; } = new();

    /// <summary>The texts of the chosen language by key.</summary>
    public Wording Wording { get; } = new();

    /// <summary>
    /// Asked first for the text of a file, its ending written: what was published since this program was built. Null
    /// lets the file count.
    /// </summary>
    public Func<string, string?>? Newer { get; set; }

    /// <summary>Told of each table that is read; whoever checks them sees in the end which columns were asked for.</summary>
    public Action<Columns>? TableRead { get; set; }

    /// <summary>The classes that templates can name.</summary>
    internal TypeNames Types { get; } = new();

    /// <summary>A picture by its atlas and name: "common/close" is art/common/close.svg.</summary>
    public Sprite? Sprite(string name) => Get<Sprite>(name);

    /// <summary>A template by its path: "ui/common/button".</summary>
    public Template? Template(string path) => Get<Template>(path);

    /// <summary>Any other kind of asset by name, read when first asked for and kept.</summary>
    public T? Get<T>(string name) where T : class, IAsset<T>
    {
        var asset = Find<T>(name, out var problem);
        if (problem is not null) Tell(problem);
        return asset;
    }

    /// <summary>The same where it may well be missing: only a broken one is told.</summary>
    public T? Try<T>(string name) where T : class, IAsset<T>
    {
        var known = Look<T>(name);
        if (known.IsBroken) Tell(known.Problem!);
        return (T?)known.Asset;
    }

    /// <summary>The next one who asks reads the file anew.</summary>
    public void Forget<T>(string name) where T : class, IAsset<T> => _assets.Remove((typeof(T), name));

    /// <inheritdoc cref="Forget"/>
    public void ForgetFolder(string folder)
    {
        foreach (var key in _assets.Keys)
            if (key.Item2.StartsWith(folder + "/", StringComparison.OrdinalIgnoreCase))
                _assets.Remove(key);
    }

    /// <summary>The text of a file, its ending written, or null.</summary>
    public string? Text(string path) => Newer?.Invoke(path) ?? BuiltIn(path);

    /// <summary>The same as it came with this program, whatever was published since.</summary>
    public string? BuiltIn(string path) => Find(path) is { } file ? File.ReadAllText(file) : null;

    /// <summary>Where a file lies on the disk, or null. Nothing outside the content folder is found.</summary>
    public string? Find(string path)
    {
        if (path.Contains("..") || Path.IsPathRooted(path)) return null;
        var file = Path.Combine(Root, path);
        return File.Exists(file) ? file : null;
    }

    /// <summary>The paths of all files below a folder with this ending, sorted: ("rigs", ".svg").</summary>
    public IEnumerable<string> Files(string folder, string ending)
    {
        var start = Path.Combine(Root, folder);
        if (!Directory.Exists(start)) return [];
        return Directory.EnumerateFiles(start, "*" + ending, SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(Root, file).Replace('\\', '/'))
            .Order(StringComparer.Ordinal);
    }

    /// <summary>A record from a .json, the ending left out, or null.</summary>
    public T? Record<T>(string path) where T : class
    {
        var file = path + ".json";
        try
        {
            if (Text(file) is { } text) return Json.Read<T>(text, file);
            Tell($"there is no record \"{path}\"");
        }
        catch (ContentException error)
        {
            Tell(error.Message);
        }
        return null;
    }

    /// <summary>Makes the components of an assembly known to templates by their names.</summary>
    public void Register(Assembly assembly) => Types.Add(assembly);

    /// <summary>Says each mistake in the content once, however often it is met.</summary>
    internal void Tell(string problem)
    {
        lock (_told)
            if (!_told.Add(problem))
                return;
        Log.Error(problem);
    }

    internal void Keep<T>(string name, T asset) where T : class, IAsset<T> => _assets[(typeof(T), name)] = new Known(asset);

    internal T? Find<T>(string name, out string? problem) where T : class, IAsset<T>
    {
        var known = Look<T>(name);
        problem = known.Problem;
        return (T?)known.Asset;
    }

    /// <summary>The same for a kind that is only known at run time.</summary>
    internal IAsset? Find(Type kind, string name, out string? problem) => Finders.GetOrAdd(kind, static kind =>
        typeof(AssetStore).GetMethod(nameof(FindAny), BindingFlags.Static | BindingFlags.NonPublic)!
            .MakeGenericMethod(kind).CreateDelegate<Finder>())(this, name, out problem);

    private static IAsset? FindAny<T>(AssetStore assets, string name, out string? problem) where T : class, IAsset<T> =>
        assets.Find<T>(name, out problem);

    private Known Look<T>(string name) where T : class, IAsset<T>
    {
        if (!_assets.TryGetValue((typeof(T), name), out var known))
            _assets[(typeof(T), name)] = known = Load<T>(name);
        return known;
    }

    private Known Load<T>(string name) where T : class, IAsset<T>
    {
        try
        {
            var asset = T.Load(this, name);
            return new Known(asset, asset is null ? $"there is no {typeof(T).Name} \"{name}\"" : null);
        }
        catch (ContentException error)
        {
            return new Known(null, error.Message, IsBroken: true);
        }
    }

    private readonly record struct Known(IAsset? Asset, string? Problem = null, bool IsBroken = false);
}
