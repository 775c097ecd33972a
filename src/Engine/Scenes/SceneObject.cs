namespace Eightfold.Engine;

/// <summary>
/// A named object in a scene, with a transform, components and ordered children. An object that is created by code can
/// be used immediately. An object from a template is built completely before its first callback runs.
/// </summary>
public sealed class SceneObject : EngineObject
{
    private readonly List<SceneComponent> _components = [];
    private Scene _scene = null!;
    private bool _activeSelf = true;

    /// <summary>Whether added components run their callbacks immediately. False while a template instance is being built.</summary>
    private bool _isAwake;

    /// <summary>Number of nested calls that currently create, activate or deactivate the object's components.</summary>
    private int _activationDepth;

    /// <summary>Creates an object in the world below <paramref name="parent"/>, or at the root of the current scene.</summary>
    public SceneObject(string name, Transform? parent = null) : this(name, parent, new Transform(), isAwake: true) { }

    internal SceneObject(string name, Transform? parent, Transform transform, bool isAwake)
    {
        Name = name;
        _isAwake = isAwake;
        Transform = transform;
        transform.Object = this;
        if (parent == null) World.Scenes.Current.Add(this);
        else transform.AttachTo(parent);
        Layer = parent == null ? 0 : parent.Object.Layer;
        IsActive = IsParentActive;
    }

    /// <summary>Creates a UI element.</summary>
    public static SceneObject CreateUi(string name, Transform? parent = null) => new(name, parent, new UiTransform(), isAwake: true);

    public string Name { get; set; }

    /// <summary>Scene that the object is destroyed with; <see cref="Scenes.Persistent"/> for persistent objects.</summary>
    public Scene Scene
    {
        get => Transform.Parent is { } parent ? parent.Object.Scene : _scene;
        internal set => _scene = value;
    }

    public Transform Transform { get; }

    public string Tag { get; set; } = "";

    /// <summary>
    /// Layer from <see cref="Layers"/>, which determines what the object's colliders collide with and which cameras
    /// show it. Initially that of the parent.
    /// </summary>
    public int Layer { get; set; }

    public IReadOnlyList<SceneComponent> Components => _components;

    /// <summary>Incremented each time that a pool hands out the object, so that previous users can detect that it has been reused.</summary>
    public int Generation { get; internal set; }

    /// <summary>Pool that the object belongs to; null for none.</summary>
    public Pool? Pool { get; internal set; }

    /// <summary>Whether the object and all its parents are active.</summary>
    public bool IsActive { get; private set; }

    /// <summary>Whether the object itself is active, regardless of its parents.</summary>
    public bool ActiveSelf
    {
        get => _activeSelf;
        set
        {
            // An object that is about to be destroyed can't be activated again.
            if (_activeSelf == value || IsDestroyed || (value && IsMarkedForDestruction)) return;
            _activeSelf = value;
            Transform.OnActiveSelfChanged();
            SyncActivation();
        }
    }

    /// <summary>Deactivates and activates the object, to restart everything that begins on activation, such as effects.</summary>
    public void Restart()
    {
        ActiveSelf = false;
        ActiveSelf = true;
    }

    /// <summary>Path in the scene, for log messages.</summary>
    public string Path => Transform.Parent is { } parent ? $"{parent.Object.Path}/{Name}" : Name;

    /// <summary>Whether the object will be destroyed at the end of this frame, or is being destroyed.</summary>
    internal bool IsMarkedForDestruction { get; private set; }

    /// <summary>Whether the object, one of its parents or its scene will be destroyed at the end of this frame, or is being destroyed.</summary>
    internal bool IsBeingDestroyed => IsMarkedForDestruction || (Transform.Parent is { } parent ? parent.Object.IsBeingDestroyed : !_scene.IsOpen);

    /// <summary>Whether the object is in its pool, ready for reuse.</summary>
    internal bool IsPooled;

    /// <summary>Number of playing tweens that belong to the object. They end when it's deactivated.</summary>
    internal int TweenCount;

    private bool IsParentActive => Transform.Parent is { } parent ? parent.Object.IsActive : _scene.IsOpen;

    /// <summary>Callbacks that at least one component overrides.</summary>
    internal Callbacks Overridden { get; private set; }

    /// <summary>Adds a component. <paramref name="initialize"/> sets its properties before the first callback.</summary>
    public T Add<T>(Action<T>? initialize = null) where T : SceneComponent, new()
    {
        if (IsDestroyed) throw new InvalidOperationException($"{Name} is destroyed and takes no {typeof(T).Name}");
        var component = new T();
        Attach(component);
        initialize?.Invoke(component);
        if (_isAwake) Wake(component);
        return component;
    }

    /// <summary>Adds a component without running its callbacks. <see cref="Wake()"/> runs them when the template instance is complete.</summary>
    internal void Attach(SceneComponent component)
    {
        component.Object = this;
        _components.Add(component);
        Overridden |= component.Overridden;
    }

    private void Wake(SceneComponent component)
    {
        component.OnAttached();
        _activationDepth++;
        component.Create();
        component.SyncActivation();
        _activationDepth--;
    }

    /// <summary>Runs the first callbacks of a complete template instance: all <c>OnCreated</c>, parents first, then the activations.</summary>
    internal void Wake()
    {
        AttachAll();
        CreateAll();
        if (IsActive) SyncTree();
    }

    private void AttachAll()
    {
        for (var i = 0; i < _components.Count; i++) _components[i].OnAttached();
        _isAwake = true;
        for (var i = 0; i < Transform.ChildCount; i++) Transform.Child(i).Object.AttachAll();
    }

    private void CreateAll()
    {
        _activationDepth++;
        for (var i = 0; i < _components.Count && !IsMarkedForDestruction; i++) _components[i].Create();
        using (var children = World.Scenes.Snapshot(Transform))
            for (var i = 0; i < children.Count && !IsMarkedForDestruction; i++)
                children[i].CreateAll();
        _activationDepth--;
    }

    /// <summary>Activates or deactivates the object if its own state or that of its parents has changed.</summary>
    internal void SyncActivation()
    {
        if (IsActive != (_activeSelf && !IsDestroyed && IsParentActive)) SyncTree();
    }

    /// <summary>Updates the activation of this object and its children, parents first.</summary>
    private void SyncTree()
    {
        var active = _activeSelf && !IsDestroyed && IsParentActive;
        if (!active && !IsActive) return;
        IsActive = active;
        Transform.OnActivationChanged();
        _activationDepth++;
        // A callback may change the activation again. The nested call then updates the remaining components.
        for (var i = 0; i < _components.Count && IsActive == active; i++)
        {
            var component = _components[i];
            component.SyncActivation();
            if (!active) component.StopRoutines();
        }
        if (!active && !IsActive)
        {
            World.Time.Scale.ReleaseAll(this);
            if (TweenCount > 0) World.Tweens.OnOwnerDeactivated(this);
        }
        if (Transform.ChildCount > 0)
            using (var children = World.Scenes.Snapshot(Transform))
                for (var i = 0; i < children.Count && IsActive == active; i++)
                    children[i].SyncTree();
        _activationDepth--;
    }

    /// <summary>Returns the component of a type (or a subclass, or an interface) on this object, or null.</summary>
    [return: AliveOrNull]
    public T? Get<T>() where T : class
    {
        foreach (var component in _components)
            if (component is T found && !component.IsDestroyed)
                return found;
        return null;
    }

    /// <summary>Returns the component of a type, and adds one if there is none.</summary>
    public T GetOrAdd<T>() where T : SceneComponent, new() => Get<T>() ?? Add<T>();

    /// <summary>Returns the nearest component of a type on this object or its parents, or null.</summary>
    [return: AliveOrNull]
    public T? GetInParents<T>() where T : class
    {
        for (var transform = Transform; transform is not null; transform = transform.Parent)
            if (transform.Object.Get<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>Returns the first component of a type in tree order, on this object or its children, or null.</summary>
    [return: AliveOrNull]
    public T? GetInChildren<T>(bool includeInactive = false) where T : class
    {
        if (!includeInactive && !IsActive) return null;
        if (Get<T>() is { } component) return component;
        for (var i = 0; i < Transform.ChildCount; i++)
            if (Transform.Child(i).Object.GetInChildren<T>(includeInactive) is { } found)
                return found;
        return null;
    }

    /// <summary>Adds all components of a type to <paramref name="found"/>, in tree order, on this object and its children.</summary>
    public void GetAllInChildren<T>(List<T> found, bool includeInactive = false) where T : class
    {
        if (!includeInactive && !IsActive) return;
        foreach (var component in _components)
            if (component is T match && !component.IsDestroyed)
                found.Add(match);
        for (var i = 0; i < Transform.ChildCount; i++)
            Transform.Child(i).Object.GetAllInChildren(found, includeInactive);
    }

    /// <summary>Returns the child with a name, or null; "a/b" is the child b of the child a.</summary>
    [return: AliveOrNull]
    public SceneObject? Child(ReadOnlySpan<char> path)
    {
        var slash = path.IndexOf('/');
        var name = slash < 0 ? path : path[..slash];
        for (var i = 0; i < Transform.ChildCount; i++)
        {
            var child = Transform.Child(i).Object;
            if (name.SequenceEqual(child.Name)) return slash < 0 ? child : child.Child(path[(slash + 1)..]);
        }
        return null;
    }

    /// <summary>
    /// Destroys the object at the end of this frame. It remains active until then, unless it's currently being created
    /// or activated.
    /// </summary>
    public void Destroy()
    {
        if (IsDestroyed || IsMarkedForDestruction) return;
        IsMarkedForDestruction = true;
        World.Scenes.MarkForDestruction(this);
        if (_activationDepth > 0) ActiveSelf = false;
    }

    /// <summary>Destroys the object immediately. Afterwards it's removed from its parent and equals null.</summary>
    public void DestroyNow()
    {
        if (IsDestroyed) return;
        IsMarkedForDestruction = true;
        ActiveSelf = false;
        TearDown();
        if (Transform.Parent is { } parent) parent.RemoveChild(Transform);
        else _scene.Remove(this);
    }

    /// <summary>Moves the object to the root, and keeps it when other scenes are loaded.</summary>
    public void PersistAcrossScenes()
    {
        if (IsDestroyed || Scene == World.Scenes.Persistent) return;
        Transform.SetParent(null);
        _scene.Remove(this);
        World.Scenes.Persistent.Add(this);
        SyncActivation();
    }

    private void TearDown()
    {
        for (var i = 0; i < _components.Count; i++) _components[i].DestroyNow();
        // Objects created below this one during the teardown are destroyed with it.
        while (Transform.ChildCount > 0) Transform.Child(Transform.ChildCount - 1).Object.DestroyNow();
        IsDestroyed = true;
        _components.Clear();
        Transform.MarkDestroyed();
    }

    public override string ToString() => IsDestroyed ? $"{Name} (destroyed)" : Name;
}
