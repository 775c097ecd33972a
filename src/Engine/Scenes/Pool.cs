using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Object pool: reuses instances of a template. Taking an instance activates it, and returning it deactivates it. The
/// instances are children of an object in the current scene and are destroyed with it. The pool can be used again in
/// the next scene.
/// </summary>
/// <param name="name">Name of the instances: "spark_00", "spark_01" …</param>
/// <param name="make">Creates an instance below the given parent.</param>
public sealed class Pool(string name, Func<Transform, SceneObject> make)
{
    private readonly List<SceneObject> _copies = [];
    private readonly Stack<SceneObject> _free = new();
    private SceneObject? _home;
    private SceneObject? _staging;

    public Pool(Template template) : this(Path.GetFileName(template.Path), parent => template.Create(parent)) { }

    /// <summary>Creates inactive instances in advance.</summary>
    public void Fill(int count)
    {
        if (_home == null) CreateRoot();
        while (_free.Count < count) _free.Push(Make());
    }

    public SceneObject Take(Vector3 position) => Take(position, Quaternion.Identity, Vector3.One);

    /// <summary>Takes an instance and places it in world space. The scale is its local scale.</summary>
    public SceneObject Take(Vector3 position, Quaternion rotation, Vector3 scale, Transform? parent = null)
    {
        var copy = Next(parent);
        copy.Transform.LocalScale = scale;
        copy.Transform.Place(position, rotation);
        copy.ActiveSelf = true;
        return copy;
    }

    /// <summary>Takes an instance and places it in its parent's space.</summary>
    public SceneObject TakeWithin(Transform parent, Vector3 position, Quaternion rotation)
    {
        var copy = Next(parent);
        copy.Transform.LocalScale = Vector3.One;
        copy.Transform.LocalRotation = rotation;
        copy.Transform.LocalPosition = position;
        copy.Transform.ResetInterpolation();
        copy.ActiveSelf = true;
        return copy;
    }

    /// <summary>Returns an object to the pool. Returning it a second time does nothing.</summary>
    public void Return(SceneObject taken)
    {
        if (taken == null || taken.Pool != this || taken.IsPooled) return;
        taken.IsPooled = true;
        taken.ActiveSelf = false;
        _free.Push(taken);
    }

    /// <summary>Returns all instances to the pool, or only those that weren't moved to another parent.</summary>
    public void ReturnAll(bool keepMoved = false)
    {
        for (var i = 0; i < _copies.Count; i++)
            if (!keepMoved || IsBelowRoot(_copies[i]))
                Return(_copies[i]);
    }

    /// <summary>Destroys all instances. The pool can still be used, and then creates new ones.</summary>
    public void Clear()
    {
        if (_home != null) _home.DestroyNow();
    }

    private SceneObject Next(Transform? parent)
    {
        if (_home == null) CreateRoot();
        var copy = NextFree() ?? Make();
        copy.IsPooled = false;
        copy.Generation++;
        if (parent == null) parent = _home!.Transform;
        if (copy.Transform.Parent != parent) copy.Transform.SetParent(parent);
        return copy;
    }

    [return: AliveOrNull]
    private SceneObject? NextFree()
    {
        while (_free.TryPop(out var waiting))
            if (waiting != null && !waiting.IsEnding)
                return waiting;
        return null;
    }

    private bool IsBelowRoot(SceneObject copy) => copy != null && _home != null && copy.Transform.Parent == _home.Transform;

    /// <summary>Creates an instance below an inactive parent, so that it can be placed before its first activation.</summary>
    private SceneObject Make()
    {
        var copy = make(_staging!.Transform);
        copy.Name = $"{name}_{_copies.Count:00}";
        (copy.Pool, copy.IsPooled) = (this, true);
        copy.ActiveSelf = false;
        copy.Transform.SetParent(_home!.Transform, keepWorldPose: false);
        _copies.Add(copy);
        return copy;
    }

    private void CreateRoot()
    {
        _copies.Clear();
        _free.Clear();
        _home = new SceneObject($"Pool::{name}");
        _staging = new SceneObject("workshop", _home.Transform) { ActiveSelf = false };
    }
}
