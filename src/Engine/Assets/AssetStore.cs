namespace Eightfold.Engine;

/// <summary>
/// Everything below the content folder, by name without ending. Answers at once: what is missing is null, named
/// once in the log with the place that asked for it.
/// </summary>
public sealed class AssetStore(string root)
{
    public string Root { get; } = root;

    /// <summary>Pictures that are painted at run time or read from the art folder.</summary>
    public Atlas Atlas { get; } = new();

    /// <summary>A picture by its atlas and name: "common/close" is art/common/close.svg.</summary>
    public Sprite? Sprite(string name) => null;

    /// <summary>A template by its path: "ui/common/button".</summary>
    public Template? Template(string path) => null;

    /// <summary>The text of a file, its ending written, or null.</summary>
    public string? Text(string path) => null;
}
