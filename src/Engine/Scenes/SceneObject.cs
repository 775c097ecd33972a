using System.Diagnostics.CodeAnalysis;

namespace Eightfold.Engine;

/// <summary>
/// A named thing in a scene: a transform, components and ordered children. One made by code can be found and
/// used at once; one made from a template is built whole before its first callback runs.
/// </summary>
public sealed class SceneObject : EngineObject
{
    private readonly List<SceneComponent> _components = [];
    private Scene _scene = null!;
    private bool _activeSelf = true;
    private bool _awake;
    private int _switching;

    /// <summary>A world object below <paramref name="parent"/>, or at the root of the running scene.</summary>
    public SceneObject(string name, Transform? parent = null) : this(name, parent, new Transform(), awake: true) { }

    internal SceneObject(string name, Transform? parent, Transform transform, bool awake)
    {
        Name = name;
        _awake = awake;
        Transform = transform;
        transform.Object = this;
        if (parent == null) World.Scenes.Current.Add(this);
        else transform.Adopt(parent);
        Layer = parent == null ? 0 : parent.Object.Layer;
        IsActive = IsActiveAbove;
    }

    /// <summary>An element of the user interface.</summary>
    public static SceneObject Ui(string name, Transform? parent = null) => new(name, parent, new UiTransform(), awake: true);

    public string Name { get; set; }

    /// <summary>The scene it ends with; the outliving one for objects kept across loads.</summary>
    public Scene Scene
    {
        get => Transform.Parent is { } parent ? parent.Object.Scene : _scene;
        internal set => _scene = value;
    }

    public Transform Transform { get; }

    public string Tag { get; set; } = "";

    /// <summary>A number from <see cref="Layers"/>: whom its colliders meet, which cameras see it. Taken from the parent at first.</summary>
    public int Layer { get; set; }

    public IReadOnlyList<SceneComponent> Components => _components;

    /// <summary>Grows each time a pool hands the object out, so that old users can tell that it isn't theirs any more.</summary>
    public int Generation { get; internal set; }

    /// <summary>The pool that handed it out and takes it back.</summary>
    public Pool? Pool { get; internal set; }

    /// <summary>Active itself and below active parents only.</summary>
    public bool IsActive { get; private set; }

    /// <summary>Its own switch, whatever its parents say.</summary>
    public bool ActiveSelf
    {
        get => _activeSelf;
        set
        {
            // What is about to be destroyed isn't switched on again.
            if (_activeSelf == value || IsDestroyed || (value && IsMarked)) return;
            _activeSelf = value;
            Transform.SwitchChanged();
            SyncActivation();
        }
    }

    /// <summary>Switches it on anew: what begins with its activation, as an effect does, begins again.</summary>
    public void Restart()
    {
        ActiveSelf = false;
        ActiveSelf = true;
    }

    /// <summary>Where it stands in the tree, for log lines.</summary>
    public string Path => Transform.Parent is { } parent ? $"{parent.Object.Path}/{Name}" : Name;

    /// <summary>It will be destroyed at the end of this frame, or is being destroyed.</summary>
    internal bool IsMarked { get; private set; }

    /// <summary>It or something above it ends now or with this frame.</summary>
    internal bool IsEnding => IsMarked || (Transform.Parent is { } parent ? parent.Object.IsEnding : !_scene.IsOpen);

    /// <summary>It waits in its pool.</summary>
    internal bool IsPooled;

    /// <summary>Tweens that it owns and that play: they end when it is switched off.</summary>
    internal int TweenCount;

    private bool IsActiveAbove => Transform.Parent is { } parent ? parent.Object.IsActive : _scene.IsOpen;

    /// <summary>What any of its components wants to be told.</summary>
    internal Callbacks Overridden { get; private set; }

    /// <summary>Adds a component; <paramref name="fill"/> sets its fields before its first callback.</summary>
    public T Add<T>(Action<T>? fill = null) where T : SceneComponent, new()
    {
        if (IsDestroyed) throw new InvalidOperationException($"{Name} is destroyed and takes no {typeof(T).Name}");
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

    private void Wake(SceneComponent component)
    {
        component.OnAttached();
        _switching++;
        component.Create();
        component.SyncActivation();
        _switching--;
    }

    /// <summary>Runs the first callbacks of a copy that was built whole: all <c>OnCreated</c>, root first, then the activations.</summary>
    internal void Wake()
    {
        AttachAll();
        CreateAll();
        if (IsActive) SyncTree();
    }

    private void AttachAll()
    {
        for (var i = 0; i < _components.Count; i++) _components[i].OnAttached();
        _awake = true;
        for (var i = 0; i < Transform.ChildCount; i++) Transform.Child(i).Object.AttachAll();
    }

    private void CreateAll()
    {
        _switching++;
        for (var i = 0; i < _components.Count && !IsMarked;)
        {
            var component = _components[i];
            component.Create();
            if (StandsAt(i, component)) i++;
        }
        using (var children = World.Scenes.Walk(Transform))
            for (var i = 0; i < children.Count && !IsMarked; i++)
                children[i].CreateAll();
        _switching--;
    }

    internal void SyncActivation()
    {
        if (IsActive != (_activeSelf && !IsDestroyed && IsActiveAbove)) SyncTree();
    }

    /// <summary>Brings this object and all below it in line with their switches, parents first.</summary>
    private void SyncTree()
    {
        var active = _activeSelf && !IsDestroyed && IsActiveAbove;
        if (!active && !IsActive) return;
        IsActive = active;
        Transform.ForgetMotion();
        _switching++;
        // Any callback may switch it the other way: that call has then done the rest.
        for (var i = 0; i < _components.Count && IsActive == active;)
        {
            var component = _components[i];
            component.SyncActivation();
            if (!active) component.StopRoutines();
            if (StandsAt(i, component)) i++;
        }
        if (!active && !IsActive)
        {
            World.Time.Scale.ReleaseOf(this);
            if (TweenCount > 0) World.Tweens.OwnerHidden(this);
        }
        if (Transform.ChildCount > 0)
            using (var children = World.Scenes.Walk(Transform))
                for (var i = 0; i < children.Count && IsActive == active; i++)
                    children[i].SyncTree();
        _switching--;
    }

    /// <summary>False when a callback took it off: the next one then has its place.</summary>
    private bool StandsAt(int place, SceneComponent component) =>
        place < _components.Count && ReferenceEquals(_components[place], component);

    /// <summary>The component of that type (or a subclass, or an interface) on this object, or null.</summary>
    [return: AliveOrNull]
    public T? Get<T>() where T : class
    {
        foreach (var component in _components)
            if (component is T found && !component.IsDestroyed)
                return found;
        return null;
    }

    /// <summary>The one that it has, or else a new one.</summary>
    public T GetOrAdd<T>() where T : SceneComponent, new() => Get<T>() ?? Add<T>();

    /// <summary>The nearest one on this object or its parents.</summary>
    [return: AliveOrNull]
    public T? GetInParents<T>() where T : class
    {
        for (var at = Transform; at is not null; at = at.Parent)
            if (at.Object.Get<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>The first one in tree order, this object included.</summary>
    [return: AliveOrNull]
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
            if (component is T match && !component.IsDestroyed)
                found.Add(match);
        for (var i = 0; i < Transform.ChildCount; i++)
            Transform.Child(i).Object.GetAllInChildren(found, includeInactive);
    }

    /// <summary>The child of that name, or null; "a/b" goes down two steps.</summary>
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
    /// Destroys it at the end of this frame; until then it lives on, unless it is just being created or switched on.
    /// </summary>
    public void Destroy()
    {
        if (IsDestroyed || IsMarked) return;
        IsMarked = true;
        World.Scenes.MarkDestroyed(this);
        if (_switching > 0) ActiveSelf = false;
    }

    /// <summary>Destroys it now: when the call returns, it is gone from its parent and equals null.</summary>
    public void DestroyNow()
    {
        if (IsDestroyed) return;
        IsMarked = true;
        ActiveSelf = false;
        TearDown();
        if (Transform.Parent is { } parent) parent.Disown(Transform);
        else _scene.Remove(this);
    }

    /// <summary>Keeps it across scene loads; it moves to the root.</summary>
    public void OutliveScenes()
    {
        if (IsDestroyed || Scene == World.Scenes.Outliving) return;
        Transform.SetParent(null);
        _scene.Remove(this);
        World.Scenes.Outliving.Add(this);
        SyncActivation();
    }

    private void TearDown()
    {
        for (var i = 0; i < _components.Count; i++) _components[i].End();
        // What a teardown makes below this object ends with it.
        while (Transform.ChildCount > 0) Transform.Child(Transform.ChildCount - 1).Object.DestroyNow();
        IsDestroyed = true;
        _components.Clear();
        Transform.End();
    }

    public override string ToString() => IsDestroyed ? $"{Name} (destroyed)" : Name;
}
