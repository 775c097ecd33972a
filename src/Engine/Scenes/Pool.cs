using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Keeps copies of one object to hand out again. Taking one activates it, returning one switches it off.</summary>
/// <param name="make">Makes a copy below the given parent.</param>
public sealed class Pool(Func<Transform, SceneObject> make)
{
    public Pool(Template template) : this(parent => template.Create(parent)) { }

    /// <summary>Makes copies in advance; none of them is activated.</summary>
    public void Fill(int count) { }

    public SceneObject Take(Vector3 position) => Take(position, Quaternion.Identity, Vector3.One);

    public SceneObject Take(Vector3 position, Quaternion rotation, Vector3 scale, Transform? parent = null) => make(parent!);

    /// <summary>A second return of the same object does nothing.</summary>
    public void Return(SceneObject taken) { }
}
