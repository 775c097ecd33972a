using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Keeps copies of one object to hand out again. Taking one activates it, returning one switches it off. The copies
/// live below an object of the running scene and end with it; the next one taken then begins a new set.
/// </summary>
/// <param name="name">What its copies are called: "spark_00", "spark_01" …</param>
/// <param name="make">Makes a copy below the given parent.</param>
public sealed class Pool(string name, Func<Transform, SceneObject> make)
{
    private readonly List<SceneObject> _copies = [];
    private readonly Stack<SceneObject> _waiting = new();
    private SceneObject? _home;
    private SceneObject? _workshop;

    public Pool(Template template) : this(Path.GetFileName(template.Path), parent => template.Create(parent)) { }

    /// <summary>Makes copies in advance; none of them is activated.</summary>
    public void Fill(int count)
    {
        if (_home == null) Settle();
        while (_waiting.Count < count) _waiting.Push(Make());
    }

    public SceneObject Take(Vector3 position) => Take(position, Quaternion.Identity, Vector3.One);

    /// <summary>Hands out a copy in this pose of the world, its scale being its own.</summary>
    public SceneObject Take(Vector3 position, Quaternion rotation, Vector3 scale, Transform? parent = null)
    {
        var copy = Next(parent);
        copy.Transform.LocalScale = scale;
        copy.Transform.Place(position, rotation);
        copy.ActiveSelf = true;
        return copy;
    }

    /// <summary>Hands out a copy in this pose of its parent's space.</summary>
    public SceneObject TakeWithin(Transform parent, Vector3 position, Quaternion rotation)
    {
        var copy = Next(parent);
        copy.Transform.LocalScale = Vector3.One;
        copy.Transform.LocalRotation = rotation;
        copy.Transform.LocalPosition = position;
        copy.Transform.ForgetMotion();
        copy.ActiveSelf = true;
        return copy;
    }

    /// <summary>Switches it off and keeps it. A second return of the same object does nothing.</summary>
    public void Return(SceneObject taken)
    {
        if (taken == null || taken.Pool != this || taken.IsPooled) return;
        taken.IsPooled = true;
        taken.ActiveSelf = false;
        _waiting.Push(taken);
    }

    /// <summary>Takes back every copy, or only those that weren't given to another parent.</summary>
    public void ReturnAll(bool keepGiven = false)
    {
        for (var i = 0; i < _copies.Count; i++)
            if (!keepGiven || IsAtHome(_copies[i]))
                Return(_copies[i]);
    }

    /// <summary>Destroys these copies; the next one taken begins a new set.</summary>
    public void Clear()
    {
        if (_home != null) _home.DestroyNow();
    }

    private SceneObject Next(Transform? parent)
    {
        if (_home == null) Settle();
        var copy = NextWaiting() ?? Make();
        copy.IsPooled = false;
        copy.Generation++;
        if (parent == null) parent = _home!.Transform;
        if (copy.Transform.Parent != parent) copy.Transform.SetParent(parent);
        return copy;
    }

    [return: AliveOrNull]
    private SceneObject? NextWaiting()
    {
        while (_waiting.TryPop(out var waiting))
            if (waiting != null && !waiting.IsEnding)
                return waiting;
        return null;
    }

    private bool IsAtHome(SceneObject copy) => copy != null && _home != null && copy.Transform.Parent == _home.Transform;

    /// <summary>Copies are made below something inactive, so that they can be posed before their first activation.</summary>
    private SceneObject Make()
    {
        var copy = make(_workshop!.Transform);
        copy.Name = $"{name}_{_copies.Count:00}";
        (copy.Pool, copy.IsPooled) = (this, true);
        copy.ActiveSelf = false;
        copy.Transform.SetParent(_home!.Transform, keepWorldPose: false);
        _copies.Add(copy);
        return copy;
    }

    private void Settle()
    {
        _copies.Clear();
        _waiting.Clear();
        _home = new SceneObject($"Pool::{name}");
        _workshop = new SceneObject("workshop", _home.Transform) { ActiveSelf = false };
    }
}
