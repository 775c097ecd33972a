using System.IO.Compression;
using System.Text;

namespace Eightfold.Server;

/// <summary>
/// Publishes the tables and texts of the content folder, as one bundle for each folder. Changed files are packed again
/// whenever a client asks for the current version: a change reaches players with the next start of the game.
/// </summary>
/// <param name="onPublished">Called after a new version was published.</param>
internal sealed class Publisher(string contentFolder, Action onPublished)
{
    private const string PublishedFolder = "conf";

    /// <summary>Published file types. The folders also contain the programs that generate the tables.</summary>
    private static readonly string[] PublishedExtensions = [".csv", ".json", ".txt", ".xml"];

    /// <summary>Fixed timestamp, so that the same content always gives the same bundle.</summary>
    private static readonly DateTimeOffset FixedTimestamp = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    private readonly Dictionary<string, AssetBundleInfo> _currentBundles = [];
    private readonly Dictionary<string, byte[]> _publishedFiles = [];
    private readonly Lock _lock = new();
    private int _version;
    private int _filesHash;

    /// <summary>Privacy policy, as HTML.</summary>
    public byte[] PrivacyPolicy => File.ReadAllBytes(Path.Combine(contentFolder, "pages", "policy.html"));

    /// <summary>Returns the file at a path below "/content", or null if it wasn't published.</summary>
    public byte[]? Find(string path)
    {
        lock (_lock)
        {
            if (path.EndsWith("/" + ContentPaths.VERSION_LINK_FILE_NAME)) return Publish();
            var index = path.IndexOf("/upload_", StringComparison.Ordinal);
            return index < 0 ? null : _publishedFiles.GetValueOrDefault(path[(index + 1)..]);
        }
    }

    private byte[] Publish()
    {
        var files = new DirectoryInfo(Path.Combine(contentFolder, PublishedFolder)).EnumerateFiles("*", SearchOption.AllDirectories)
            .Where(file => PublishedExtensions.Contains(file.Extension)).ToList();
        // Clients can request this at any rate, so the files are only packed again after a change.
        var filesHash = files.Aggregate(1, (sum, file) => sum + HashCode.Combine(file.FullName, file.LastWriteTimeUtc, file.Length));
        if (filesHash != _filesHash) Pack(files.Select(file => file.FullName));
        _filesHash = filesHash;
        // Content is the same for all patch versions.
        var version = Version.Parse(UtilityGame.GetVersion()).ToString(2);
        return ToJson(new List<ContentLink> { new() { ProgramVersion = version, DataFolder = version, UploadNumber = _version } });
    }

    private void Pack(IEnumerable<string> files)
    {
        var folders = files
            .GroupBy(file => Path.GetRelativePath(contentFolder, Path.GetDirectoryName(file)!).Replace('\\', '/'))
            .ToDictionary(folder => folder.Key, Zip);
        var updated = folders.Where(folder => _currentBundles.GetValueOrDefault(folder.Key)?.Matches(folder.Value) != true).ToList();
        var removed = _currentBundles.Keys.Except(folders.Keys).ToList();
        if (updated.Count == 0 && removed.Count == 0) return;
        _version++;
        foreach (var name in removed) _currentBundles.Remove(name);
        foreach (var (name, file) in updated)
        {
            _currentBundles[name] = AssetBundleInfo.Create(name, file, _version);
            _publishedFiles[ContentPaths.GetUploadPath(_version, name)] = file;
        }
        _publishedFiles[ContentPaths.GetUploadPath(_version, ContentPaths.MANIFEST_FILE_NAME)] = ToJson(new BundleManifest
        {
            Version = _version, Bundles = [.. _currentBundles.Values]
        });
        onPublished();
    }

    private static byte[] Zip(IEnumerable<string> files)
    {
        var memory = new MemoryStream();
        using (var zip = new ZipArchive(memory, ZipArchiveMode.Create))
            foreach (var file in files.Order(StringComparer.Ordinal))
            {
                var entry = zip.CreateEntry(Path.GetFileName(file));
                entry.LastWriteTime = FixedTimestamp;
                using var target = entry.Open();
                target.Write(File.ReadAllBytes(file));
            }
        return memory.ToArray();
    }

    private static byte[] ToJson(object document) => Encoding.UTF8.GetBytes(Json.Write(document));
}
