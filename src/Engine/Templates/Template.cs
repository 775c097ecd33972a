using System.Numerics;

namespace Eightfold.Engine;

/// <summary>An object as a file describes it, compiled once, copied often.</summary>
public sealed class Template
{
    private Template(string path) => Path = path;

    public string Path { get; }

    /// <summary>Whether the pixels and samples that it names are there.</summary>
    public bool IsReady => true;

    /// <summary>A template that stands in no file: for tests and tools.</summary>
    public static Template FromText(string xml, string path = "text") => new(path);

    /// <summary>A copy, built whole; its first callbacks have run when it returns.</summary>
    public SceneObject Create(Transform? parent = null) => throw new NotSupportedException();

    public SceneObject Create(Vector3 position, Quaternion rotation, Transform? parent = null) => throw new NotSupportedException();
}
