namespace Eightfold.Engine;

/// <summary>
/// A named thing in a scene: a transform, components and ordered children. One made by code can be found and
/// used at once; one made from a template is built whole before its first callback runs.
/// </summary>
public sealed class SceneObject : EngineObject
{
    private readonly List<SceneComponent> _components = [];
    private bool _activeSelf = true;
    private bool _awake;

    /// <summary>A world object below <paramref name="parent"/>, or at the root of the running scene.</summary>
    public SceneObject(string name, Transform? parent = null) : this(name, parent, new Transform(), awake: true) { }

    internal SceneObject(string name, Transform? parent, Transform transform, bool awake)
    {
        Name = name;
        _awake = awake;
        Transform = transform;
        transform.Object = this;
        if (parent == null) World.Scenes.AddRoot(this);
        else transform.Adopt(parent);
        Layer = parent == null ? 0 : parent.Object.Layer;
        IsActive = parent == null || parent.Object.IsActive;
    }

    /// <summary>An element of the user interface.</summary>
    public static SceneObject Ui(string name, Transform? parent = null) => new(name, parent, new UiTransform(), awake: true);

    public string Name { get; set; }

    /// <summary>The scene it ends with; the outliving one for objects kept across loads.</summary>
    public Scene Scene { get; internal set; } = null!;

    public Transform Transform { get; }

    public string Tag { get; set; } = "";

    /// <summary>A number from <see cref="Layers"/>: whom its colliders meet, which cameras see it. Taken from the parent at first.</summary>
    public int Layer { get; set; }

    public IReadOnlyList<SceneComponent> Components => _components;

    /// <summary>Grows each time a pool hands the object out, so that old users can tell that it isn't theirs any more.</summary>
    public int Generation { get; internal set; }

    /// <summary>Active itself and below active parents only.</summary>
    public bool IsActive { get; private set; }

    /// <summary>Its own switch, whatever its parents say.</summary>
    public bool ActiveSelf
    {
        get => _activeSelf;
        set
        {
            if (_activeSelf == value || IsDestroyed) return;
            _activeSelf = value;
            Transform.SwitchChanged();
            SyncActivation();
        }
    }

    /// <summary>Where it stands in the tree, for log lines.</summary>
    public string Path => Transform.Parent is { } parent && parent != null ? $"{parent.Object.Path}/{Name}" : Name;

    internal bool IsMarked { get; private set; }

    /// <summary>What any of its components wants to be told.</summary>
    internal Callbacks Overridden { get; private set; }

    /// <summary>Adds a component; <paramref name="fill"/> sets its fields before its first callback.</summary>
    public T Add<T>(Action<T>? fill = null) where T : SceneComponent, new()
    {
        var component = new T();
        Attach(component);
        fill?.Invoke(component);
        if (_awake) Wake(component);
        return component;
    }

    /// <summary>Puts a component on without waking it: <see cref="Wake()"/> follows once the copy is whole.</summary>
    internal void Attach(SceneComponent component)
    {
        component.Object = this;
        _components.Add(component);
        Overridden |= component.Overridden;
    }

    private static void Wake(SceneComponent component)
    {
        component.OnAttached();
        component.Stage = ComponentStage.Created;
        component.Guard(Callbacks.Created);
        component.SyncActivation();
    }

    /// <summary>Runs the first callbacks of a copy that was built whole: all <c>OnCreated</c>, root first, then the activations.</summary>
    internal void Wake()
    {
        AttachAll();
        CreateAll();
        if (!IsMarked && !IsDestroyed) SyncTree();
    }

    private void AttachAll()
    {
        for (var i = 0; i < _components.Count; i++) _components[i].OnAttached();
        for (var i = 0; i < Transform.ChildCount; i++) Transform.Child(i).Object.AttachAll();
    }

    private void CreateAll()
    {
        _awake = true;
        for (var i = 0; i < _components.Count && !IsMarked && !IsDestroyed; i++)
        {
            var component = _components[i];
            if (component.Stage != ComponentStage.Built) continue;
            component.Stage = ComponentStage.Created;
            component.Guard(Callbacks.Created);
        }
        for (var i = 0; i < Transform.ChildCount && !IsMarked && !IsDestroyed; i++) Transform.Child(i).Object.CreateAll();
    }

    internal void SyncActivation()
    {
        var active = _activeSelf && (Transform.Parent == null || Transform.Parent!.Object.IsActive);
        if (active == IsActive) return;
        SyncTree();
    }

    /// <summary>Brings this object and all below it in line with their switches, parents first.</summary>
    private void SyncTree()
    {
        IsActive = _activeSelf && !IsDestroyed && (Transform.Parent == null || Transform.Parent!.Object.IsActive);
        Transform.ForgetMotion();
        if (!IsActive) World.Time.Scale.ReleaseOf(this);
        var active = IsActive;
        for (var i = 0; i < _components.Count && IsActive == active && !(active && IsMarked); i++) _components[i].SyncActivation();
        for (var i = 0; i < Transform.ChildCount && IsActive == active; i++) Transform.Child(i).Object.SyncTree();
    }

    /// <summary>The component of that type (or a subclass, or an interface) on this object, or null.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in _components)
            if (component is T found)
                return found;
        return null;
    }

    /// <summary>The nearest one on this object or its parents.</summary>
    public T? GetInParents<T>() where T : class
    {
        for (var at = Transform; at != null; at = at.Parent!)
            if (at.Object.Get<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>The first one in tree order, this object included.</summary>
    public T? GetInChildren<T>(bool includeInactive = false) where T : class
    {
        if (!includeInactive && !IsActive) return null;
        if (Get<T>() is { } own) return own;
        for (var i = 0; i < Transform.ChildCount; i++)
            if (Transform.Child(i).Object.GetInChildren<T>(includeInactive) is { } found)
                return found;
        return null;
    }

    /// <summary>Adds all of them to <paramref name="found"/>, in tree order, this object included.</summary>
    public void GetAllInChildren<T>(List<T> found, bool includeInactive = false) where T : class
    {
        if (!includeInactive && !IsActive) return;
        foreach (var component in _components)
            if (component is T match)
                found.Add(match);
        for (var i = 0; i < Transform.ChildCount; i++)
            Transform.Child(i).Object.GetAllInChildren(found, includeInactive);
    }

    /// <summary>The child of that name, or null; "a/b" goes down two steps.</summary>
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

    /// <summary>Destroys it at the end of this frame; until then it lives on.</summary>
    public void Destroy()
    {
        if (IsDestroyed || IsMarked) return;
        IsMarked = true;
        World.Scenes.MarkDestroyed(this);
    }

    /// <summary>Destroys it now: when the call returns, it is gone from its parent and equals null.</summary>
    public void DestroyNow()
    {
        if (IsDestroyed) return;
        IsMarked = true;
        _activeSelf = false;
        if (IsActive) SyncTree();
        TearDown();
        if (Transform.Parent != null) Transform.Parent!.Disown(Transform);
        else Scene.Remove(this);
    }

    /// <summary>Keeps it across scene loads; it moves to the root.</summary>
    public void OutliveScenes()
    {
        if (Transform.Parent != null) Transform.SetParent(null);
        World.Scenes.KeepAcrossLoads(this);
    }

    /// <summary>Takes one component off, at once.</summary>
    public void Remove(SceneComponent component)
    {
        if (!_components.Contains(component)) return;
        component.Enabled = false;
        _components.Remove(component);
        Overridden = Callbacks.None;
        foreach (var left in _components) Overridden |= left.Overridden;
        component.End();
    }

    private void TearDown()
    {
        for (var i = 0; i < _components.Count; i++) _components[i].End();
        for (var i = 0; i < Transform.ChildCount; i++) Transform.Child(i).Object.TearDown();
        IsDestroyed = true;
        Transform.End();
    }

    public override string ToString() => IsDestroyed ? $"{Name} (destroyed)" : Name;
}
