using System.IO.Compression;
using System.Text;

namespace Eightfold.Server;

/// <summary>
/// Publishes the tables and texts of the content folder, a bundle for each folder. They are read anew whenever a client
/// asks what there is: a change is out with the next start of a game.
/// </summary>
/// <param name="changed">Told when something is published that is newer than before.</param>
internal sealed class Publisher(string content, Action changed)
{
    private const string Published = "conf";

    /// <summary>Beside the tables lie the programs that make them.</summary>
    private static readonly string[] Endings = [".csv", ".json", ".txt", ".xml"];

    /// <summary>The same content always makes the same bundle.</summary>
    private static readonly DateTimeOffset NoTime = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    private readonly Dictionary<string, AssetBundleInfo> _current = [];
    private readonly Dictionary<string, byte[]> _files = [];
    private readonly Lock _gate = new();
    private int _upload;
    private int _state;

    /// <summary>Tells players what is kept of them.</summary>
    public byte[] Policy => File.ReadAllBytes(Path.Combine(content, "pages", "policy.html"));

    /// <summary>The file at an address below "/content", or null. Only what was published has one.</summary>
    public byte[]? Find(string path)
    {
        lock (_gate)
        {
            if (path.EndsWith("/" + ToolConfig.VERSION_LINK_FILE_NAME)) return Publish();
            var place = path.IndexOf("/upload_", StringComparison.Ordinal);
            return place < 0 ? null : _files.GetValueOrDefault(path[(place + 1)..]);
        }
    }

    private byte[] Publish()
    {
        var files = new DirectoryInfo(Path.Combine(content, Published)).EnumerateFiles("*", SearchOption.AllDirectories)
            .Where(file => Endings.Contains(file.Extension)).ToList();
        // Anybody may ask as often as he likes: only what was touched is packed again.
        var state = files.Aggregate(1, (sum, file) => sum + HashCode.Combine(file.FullName, file.LastWriteTimeUtc, file.Length));
        if (state != _state) Pack(files.Select(file => file.FullName));
        _state = state;
        // Whoever may play here finds it, whatever his third number is.
        var version = Version.Parse(UtilityGame.GetVersion()).ToString(2);
        return Write(new List<LinkVersion> { new() { Build = version, Data = version, UpVersion = _upload } });
    }

    private void Pack(IEnumerable<string> files)
    {
        var folders = files
            .GroupBy(file => Path.GetRelativePath(content, Path.GetDirectoryName(file)!).Replace('\\', '/'))
            .ToDictionary(folder => folder.Key, Zip);
        var news = folders.Where(folder => _current.GetValueOrDefault(folder.Key)?.Fits(folder.Value) != true).ToList();
        var gone = _current.Keys.Except(folders.Keys).ToList();
        if (news.Count == 0 && gone.Count == 0) return;
        _upload++;
        foreach (var name in gone) _current.Remove(name);
        foreach (var (name, file) in news)
        {
            _current[name] = AssetBundleInfo.Of(name, file, _upload);
            _files[ToolConfig.GetUploadPath(_upload, name)] = file;
        }
        _files[ToolConfig.GetUploadPath(_upload, ToolConfig.MANIFEST_FILE_NAME)] = Write(new AssetBundleConfig
        {
            Version = _upload, Bundles = [.. _current.Values]
        });
        changed();
    }

    private static byte[] Zip(IEnumerable<string> files)
    {
        var memory = new MemoryStream();
        using (var zip = new ZipArchive(memory, ZipArchiveMode.Create))
            foreach (var file in files.Order(StringComparer.Ordinal))
            {
                var entry = zip.CreateEntry(Path.GetFileName(file));
                entry.LastWriteTime = NoTime;
                using var target = entry.Open();
                target.Write(File.ReadAllBytes(file));
            }
        return memory.ToArray();
    }

    private static byte[] Write(object document) => Encoding.UTF8.GetBytes(Json.Write(document));
}
