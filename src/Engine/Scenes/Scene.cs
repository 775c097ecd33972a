namespace Eightfold.Engine;

/// <summary>The objects that end together when the next scene is loaded.</summary>
public sealed class Scene(string name)
{
    private readonly List<SceneObject> _roots = [];

    public string Name { get; } = name;

    public IReadOnlyList<SceneObject> Roots => _roots;

    internal void Add(SceneObject root)
    {
        root.Scene = this;
        _roots.Add(root);
        World.Scenes.TreeVersion++;
    }

    internal void Remove(SceneObject root)
    {
        _roots.Remove(root);
        World.Scenes.TreeVersion++;
    }

    internal int IndexOf(SceneObject root) => _roots.IndexOf(root);

    internal void Move(SceneObject root, int index)
    {
        _roots.Remove(root);
        _roots.Insert(Math.Clamp(index, 0, _roots.Count), root);
        World.Scenes.TreeVersion++;
    }

    internal void TearDown()
    {
        // What a teardown creates here is torn down too.
        while (_roots.Count > 0) _roots[^1].DestroyNow();
    }
}
