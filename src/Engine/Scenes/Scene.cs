namespace Eightfold.Engine;

/// <summary>A scene: objects that are destroyed together when the next scene is loaded.</summary>
public sealed class Scene(string name)
{
    private const int MaxCreatedWhileClosing = 1000;

    private readonly List<SceneObject> _roots = [];

    public string Name { get; } = name;

    public IReadOnlyList<SceneObject> Roots => _roots;

    /// <summary>Whether the scene isn't closing yet. Objects created in a closing scene are never activated, and are destroyed with it.</summary>
    internal bool IsOpen { get; private set; } = true;

    internal void Add(SceneObject root)
    {
        root.Scene = this;
        _roots.Add(root);
        World.Scenes.TreeVersion++;
    }

    internal void Remove(SceneObject root)
    {
        var index = _roots.LastIndexOf(root);
        if (index >= 0) _roots.RemoveAt(index);
        World.Scenes.TreeVersion++;
    }

    internal int IndexOf(SceneObject root) => _roots.IndexOf(root);

    internal void Move(SceneObject root, int index)
    {
        _roots.Remove(root);
        _roots.Insert(Math.Clamp(index, 0, _roots.Count), root);
        World.Scenes.TreeVersion++;
    }

    /// <summary>Deactivates all objects, then destroys them.</summary>
    internal void Close()
    {
        IsOpen = false;
        using (var roots = World.Scenes.Snapshot(_roots))
            for (var i = 0; i < roots.Count; i++)
                roots[i].SyncActivation();
        // Objects created during the teardown are destroyed too, up to a limit that prevents endless loops.
        for (var remaining = _roots.Count + MaxCreatedWhileClosing; _roots.Count > 0 && remaining > 0; remaining--) _roots[^1].DestroyNow();
        if (_roots.Count > 0) Log.Error($"{Name} can't be unloaded: {_roots[^1].Name} keeps being created");
    }
}
