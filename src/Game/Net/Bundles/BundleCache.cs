using System.IO.Compression;

namespace Eightfold;

/// <summary>
/// Cache of asset bundles on the device. Files are named by their hash, so changed bundles get a new name and unchanged
/// ones are never downloaded twice. The hash is checked whenever a bundle is opened.
/// </summary>
public sealed class BundleCache(string folder)
{
    private readonly Dictionary<string, Dictionary<string, string>?> _textsByHash = [];
    private Dictionary<string, AssetBundleInfo> _published = [];

    public bool Has(AssetBundleInfo info) => new FileInfo(GetPath(info)) is { Exists: true } file && (ulong)file.Length == info.Size;

    /// <summary>Stores a downloaded bundle. Returns false if its hash is wrong. If it can't be written to disk, it is kept in memory.</summary>
    public bool Store(AssetBundleInfo info, byte[] file)
    {
        if (!info.Matches(file)) return false;
        try
        {
            Directory.CreateDirectory(folder);
            File.WriteAllBytes(GetPath(info), file);
            _textsByHash.Remove(info.Hash);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{info.Name} can't be cached: {error.Message}");
            _textsByHash[info.Hash] = Unpack(file);
        }
        return true;
    }

    /// <summary>Activates a set of bundles and deletes files that aren't part of it.</summary>
    /// <returns>The content folders that have changed.</returns>
    public List<string> Activate(BundleManifest manifest)
    {
        var before = _published;
        var published = new Dictionary<string, AssetBundleInfo>(StringComparer.OrdinalIgnoreCase);
        foreach (var info in manifest.Bundles) published[info.Name] = info;
        _published = published;
        var names = published.Values.Select(GetPath).ToHashSet();
        if (Directory.Exists(folder))
            foreach (var file in Directory.GetFiles(folder))
                if (!names.Contains(file))
                    Log.Guard(() => File.Delete(file), "removing old content");
        return [.. before.Keys.Union(published.Keys, StringComparer.OrdinalIgnoreCase)
            .Where(name => before.GetValueOrDefault(name)?.Hash != published.GetValueOrDefault(name)?.Hash)];
    }

    /// <summary>Returns the text of a published file; null if the built-in file should be used.</summary>
    public string? Read(string path)
    {
        var slash = path.LastIndexOf('/');
        return slash > 0 && _published.TryGetValue(path[..slash], out var info) ? GetTexts(info)?.GetValueOrDefault(path[(slash + 1)..]) : null;
    }

    private Dictionary<string, string>? GetTexts(AssetBundleInfo info)
    {
        if (!_textsByHash.TryGetValue(info.Hash, out var texts)) _textsByHash[info.Hash] = texts = LoadTexts(info);
        return texts;
    }

    private Dictionary<string, string>? LoadTexts(AssetBundleInfo info)
    {
        try
        {
            var file = File.ReadAllBytes(GetPath(info));
            if (info.Matches(file)) return Unpack(file);
            Log.Error($"Load asset bundle {info.Name} failed: it is damaged");
            File.Delete(GetPath(info));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Log.Error($"Load asset bundle {info.Name} failed: {error.Message}");
        }
        return null;
    }

    private static Dictionary<string, string> Unpack(byte[] file)
    {
        var texts = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        using var zip = new ZipArchive(new MemoryStream(file));
        foreach (var entry in zip.Entries)
        {
            using var reader = new StreamReader(entry.Open());
            texts[entry.FullName] = reader.ReadToEnd();
        }
        return texts;
    }

    private string GetPath(AssetBundleInfo info) => Path.Combine(folder, info.Hash);
}
