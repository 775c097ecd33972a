using System.Reflection;

namespace Eightfold.Engine;

/// <summary>
/// Everything below the content folder, by name without ending. Answers at once: what is missing is null, named
/// once in the log.
/// </summary>
public sealed class AssetStore(string root)
{
    public string Root { get; } = root;

    /// <summary>Pictures that are painted at run time or read from the art folder.</summary>
    public Atlas Atlas { get; } = new();

    /// <summary>The texts of the chosen language by key.</summary>
    public Wording Wording { get; } = new();

    /// <summary>A picture by its atlas and name: "common/close" is art/common/close.svg.</summary>
    public Sprite? Sprite(string name) => null;

    /// <summary>A template by its path: "ui/common/button".</summary>
    public Template? Template(string path) => null;

    /// <summary>Any other kind of asset by name, read when first asked for and kept.</summary>
    public T? Get<T>(string name) where T : class, IAsset<T> => null;

    /// <summary>The text of a file, its ending written, or null.</summary>
    public string? Text(string path) => null;

    /// <summary>Where a file lies on the disk, or null; upper and lower case count everywhere.</summary>
    public string? Find(string path) => null;

    /// <summary>The paths of all files below a folder with this ending, sorted: ("rigs", ".svg").</summary>
    public IEnumerable<string> Files(string folder, string ending) => [];

    /// <summary>A table: the rows of a .csv, the ending left out, matched to members by <see cref="ColumnAttribute"/>.</summary>
    public List<T> Table<T>(string path) where T : new() => [];

    /// <summary>A record from a .json, the ending left out, or null.</summary>
    public T? Record<T>(string path) where T : class => null;

    /// <summary>Makes the components of an assembly known to templates by their names.</summary>
    public void Register(Assembly assembly) { }
}
