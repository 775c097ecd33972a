using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Object pool: reuses instances of a template. Taking an instance activates it, and returning it deactivates it. The
/// instances are children of an object in the current scene and are destroyed with it. The pool can be used again in
/// the next scene.
/// </summary>
/// <param name="name">Name of the instances: "spark_00", "spark_01" …</param>
/// <param name="create">Creates an instance below the given parent.</param>
public sealed class Pool(string name, Func<Transform, SceneObject> create)
{
    private readonly List<SceneObject> _instances = [];
    private readonly Stack<SceneObject> _free = new();
    private SceneObject? _root;
    private SceneObject? _inactiveParent;

    public Pool(Template template) : this(Path.GetFileName(template.Path), parent => template.Create(parent)) { }

    /// <summary>Creates inactive instances in advance.</summary>
    public void Fill(int count)
    {
        if (_root == null) CreateRoot();
        while (_free.Count < count) _free.Push(Create());
    }

    public SceneObject Take(Vector3 position) => Take(position, Quaternion.Identity, Vector3.One);

    /// <summary>Takes an instance and places it in world space. The scale is its local scale.</summary>
    public SceneObject Take(Vector3 position, Quaternion rotation, Vector3 scale, Transform? parent = null)
    {
        var instance = TakeInstance(parent);
        instance.Transform.LocalScale = scale;
        instance.Transform.Teleport(position, rotation);
        instance.ActiveSelf = true;
        return instance;
    }

    /// <summary>Takes an instance and places it in its parent's space.</summary>
    public SceneObject TakeLocal(Transform parent, Vector3 position, Quaternion rotation)
    {
        var instance = TakeInstance(parent);
        instance.Transform.LocalScale = Vector3.One;
        instance.Transform.LocalRotation = rotation;
        instance.Transform.LocalPosition = position;
        instance.Transform.ResetInterpolation();
        instance.ActiveSelf = true;
        return instance;
    }

    /// <summary>Returns an object to the pool. Returning it a second time does nothing.</summary>
    public void Return(SceneObject instance)
    {
        if (instance == null || instance.Pool != this || instance.IsPooled) return;
        instance.IsPooled = true;
        instance.ActiveSelf = false;
        _free.Push(instance);
    }

    /// <summary>Returns all instances to the pool, or only those that weren't moved to another parent.</summary>
    public void ReturnAll(bool onlyUnmoved = false)
    {
        for (var i = 0; i < _instances.Count; i++)
            if (!onlyUnmoved || IsBelowRoot(_instances[i]))
                Return(_instances[i]);
    }

    /// <summary>Destroys the instances, except those that were moved to another parent. The pool can still be used, and then creates new ones.</summary>
    public void Clear()
    {
        if (_root != null) _root.DestroyNow();
    }

    private SceneObject TakeInstance(Transform? parent)
    {
        if (_root == null) CreateRoot();
        var instance = TakeFree() ?? Create();
        instance.IsPooled = false;
        instance.Generation++;
        if (parent == null) parent = _root!.Transform;
        if (instance.Transform.Parent != parent) instance.Transform.SetParent(parent);
        return instance;
    }

    [return: AliveOrNull]
    private SceneObject? TakeFree()
    {
        while (_free.TryPop(out var instance))
            if (instance != null && !instance.IsBeingDestroyed)
                return instance;
        return null;
    }

    private bool IsBelowRoot(SceneObject instance) => instance != null && _root != null && instance.Transform.Parent == _root.Transform;

    /// <summary>Creates an instance below an inactive parent, so that it can be placed before its first activation.</summary>
    private SceneObject Create()
    {
        var instance = create(_inactiveParent!.Transform);
        instance.Name = $"{name}_{_instances.Count:00}";
        (instance.Pool, instance.IsPooled) = (this, true);
        instance.ActiveSelf = false;
        instance.Transform.SetParent(_root!.Transform, keepWorldPose: false);
        _instances.Add(instance);
        return instance;
    }

    private void CreateRoot()
    {
        _instances.Clear();
        _free.Clear();
        _root = new SceneObject($"Pool::{name}");
        _inactiveParent = new SceneObject("workshop", _root.Transform) { ActiveSelf = false };
    }
}
