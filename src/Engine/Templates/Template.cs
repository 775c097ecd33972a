using System.Numerics;

namespace Eightfold.Engine;

/// <summary>An object as a file describes it, compiled once, copied often.</summary>
public sealed class Template
{
    public string Path { get; } = "";

    /// <summary>A copy, built whole; its first callbacks have run when it returns.</summary>
    public SceneObject Create(Transform? parent = null) => throw new NotSupportedException();

    public SceneObject Create(Vector3 position, Quaternion rotation, Transform? parent = null) => throw new NotSupportedException();
}
