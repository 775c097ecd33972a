namespace Eightfold.Engine;

/// <summary>The objects that end together when the next scene is loaded.</summary>
public sealed class Scene(string name)
{
    private const int MostMadeWhileClosing = 1000;

    private readonly List<SceneObject> _roots = [];

    public string Name { get; } = name;

    public IReadOnlyList<SceneObject> Roots => _roots;

    /// <summary>False from the moment it closes: whatever is made in it then is never active and ends with it.</summary>
    internal bool IsOpen { get; private set; } = true;

    internal void Add(SceneObject root)
    {
        root.Scene = this;
        _roots.Add(root);
        World.Scenes.TreeVersion++;
    }

    internal void Remove(SceneObject root)
    {
        var place = _roots.LastIndexOf(root);
        if (place >= 0) _roots.RemoveAt(place);
        World.Scenes.TreeVersion++;
    }

    internal int IndexOf(SceneObject root) => _roots.IndexOf(root);

    internal void Move(SceneObject root, int index)
    {
        _roots.Remove(root);
        _roots.Insert(Math.Clamp(index, 0, _roots.Count), root);
        World.Scenes.TreeVersion++;
    }

    /// <summary>Switches everything off, then tears it down.</summary>
    internal void Close()
    {
        IsOpen = false;
        using (var roots = World.Scenes.Walk(_roots))
            for (var i = 0; i < roots.Count; i++)
                roots[i].SyncActivation();
        // What a teardown makes is torn down too, unless it goes on for ever.
        for (var left = _roots.Count + MostMadeWhileClosing; _roots.Count > 0 && left > 0; left--) _roots[^1].DestroyNow();
        if (_roots.Count > 0) Log.Error($"{Name} can't end: {_roots[^1].Name} is made again and again");
    }
}
