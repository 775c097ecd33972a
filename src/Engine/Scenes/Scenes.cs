namespace Eightfold.Engine;

/// <summary>Manages the current scene, the persistent objects, and the callbacks of their components.</summary>
public sealed class Scenes
{
    private readonly CallbackList _everyFrame = new(Callbacks.EveryFrame, 0);
    private readonly CallbackList _lateFrame = new(Callbacks.LateFrame, 1);
    private readonly CallbackList _fixedStep = new(Callbacks.FixedStep, 2);
    private readonly List<SceneComponent> _pendingFirstFrames = [];
    private readonly List<SceneObject> _toDestroy = [];
    private readonly List<SceneObject> _snapshotObjects = [];
    private SceneLoad? _nextLoad;

    public Scene Current { get; private set; } = new("start");

    /// <summary>Persistent objects: see <see cref="SceneObject.PersistAcrossScenes"/>.</summary>
    public Scene Persistent { get; } = new("persistent");

    /// <summary>Raised when the objects of the new scene are active, but before their first frames.</summary>
    public event Action<Scene>? Loaded;

    /// <summary>Raised before the objects of the old scene are deactivated.</summary>
    public event Action<Scene>? Closing;

    /// <summary>Incremented when objects are added, removed, moved, activated or deactivated. The drawing order is then recalculated.</summary>
    internal int TreeVersion { get; set; }

    /// <summary>Objects that moved in the last fixed step.</summary>
    internal List<FixedStepInterpolation> MovedInStep { get; } = [];

    /// <summary>Loads a scene template from "scenes/" when the images and sounds that it uses are ready.</summary>
    public SceneLoad Load(string name)
    {
        var path = $"scenes/{name}";
        var template = World.Assets.Template(path) ?? Template.CreatePlaceholder(path);
        return Load(name, () => template.Create(), () => template.LoadedFraction);
    }

    /// <summary>
    /// Loads a scene in a later frame. When <paramref name="readiness"/> reaches 1, the old scene is closed and
    /// <paramref name="build"/> creates the objects of the new one. A further call before that replaces this load.
    /// </summary>
    public SceneLoad Load(string name, Action build, Func<float>? readiness = null) => _nextLoad = new SceneLoad(name, build, readiness);

    /// <summary>
    /// Returns the first component of a type in tree order in the loaded scenes, or null. Subclasses and interfaces are
    /// found, too.
    /// </summary>
    [return: AliveOrNull]
    public T? Find<T>(bool includeInactive = false) where T : class
    {
        foreach (var scene in (ReadOnlySpan<Scene>)[Current, Persistent])
            for (var i = 0; i < scene.Roots.Count; i++)
                if (scene.Roots[i].GetInChildren<T>(includeInactive) is { } found)
                    return found;
        return null;
    }

    public void FindAll<T>(List<T> found, bool includeInactive = false) where T : class
    {
        foreach (var scene in (ReadOnlySpan<Scene>)[Current, Persistent])
            for (var i = 0; i < scene.Roots.Count; i++)
                scene.Roots[i].GetAllInChildren(found, includeInactive);
    }

    /// <summary>Returns the root object with a name, or null; "a/b" is a child b of the root a.</summary>
    [return: AliveOrNull]
    public SceneObject? Find(ReadOnlySpan<char> path)
    {
        var slash = path.IndexOf('/');
        var name = slash < 0 ? path : path[..slash];
        foreach (var scene in (ReadOnlySpan<Scene>)[Current, Persistent])
            foreach (var root in scene.Roots)
                if (name.SequenceEqual(root.Name) && (slash < 0 ? root : root.Child(path[(slash + 1)..])) is { } found)
                    return found;
        return null;
    }

    internal void MarkForDestruction(SceneObject sceneObject) => _toDestroy.Add(sceneObject);

    /// <summary>Takes a snapshot of the children of an object.</summary>
    internal ObjectSnapshot Snapshot(Transform parent) => new(_snapshotObjects, parent);

    internal ObjectSnapshot Snapshot(List<SceneObject> objects) => new(_snapshotObjects, objects);

    /// <summary>Registers an activated component for its callbacks.</summary>
    internal void Schedule(SceneComponent component)
    {
        _everyFrame.Add(component);
        _lateFrame.Add(component);
        _fixedStep.Add(component);
        if (component is Renderer) TreeVersion++;
        if (!component.HadFirstFrame) _pendingFirstFrames.Add(component);
    }

    internal void Unschedule(SceneComponent component)
    {
        _everyFrame.Remove(component);
        _lateFrame.Remove(component);
        _fixedStep.Remove(component);
        if (component is Renderer) TreeVersion++;
    }

    /// <summary>Runs all pending first frames, including those of objects that are created in the process.</summary>
    internal void RunFirstFrames()
    {
        for (var i = 0; i < _pendingFirstFrames.Count; i++)
        {
            var component = _pendingFirstFrames[i];
            if (component.HadFirstFrame || component.Stage != ComponentStage.Active || component.Object.IsMarkedForDestruction) continue;
            component.HadFirstFrame = true;
            component.RunCallback(Callbacks.FirstFrame);
        }
        _pendingFirstFrames.Clear();
    }

    internal void RunEveryFrame() => _everyFrame.Run();

    internal void RunLateFrame() => _lateFrame.Run();

    internal void RunFixedStep() => _fixedStep.Run();

    internal void BeginFixedStep()
    {
        foreach (var interpolation in MovedInStep) interpolation.BeginStep();
        MovedInStep.Clear();
    }

    internal void DestroyMarked()
    {
        for (var i = 0; i < _toDestroy.Count; i++) _toDestroy[i].DestroyNow();
        _toDestroy.Clear();
    }

    /// <summary>Changes to the next scene if it's ready.</summary>
    internal void LoadNext()
    {
        if (_nextLoad is not { } next || !next.UpdateProgress()) return;
        _nextLoad = null;
        Close();
        Current = new Scene(next.Name);
        next.Build();
        Notify(Loaded);
    }

    /// <summary>Notifies all active components that override a callback of the application.</summary>
    internal void Notify(Callbacks callback, Action<SceneComponent> call)
    {
        var components = new List<SceneComponent>();
        FindAll(components);
        foreach (var component in components)
            if ((component.Overridden & callback) != 0 && component.Stage == ComponentStage.Active)
                Log.Guard(() => call(component), $"{component.GetType().Name} of {component.Object.Path}, {callback}");
    }

    /// <summary>Destroys all objects, at the end of the program.</summary>
    internal void Shutdown()
    {
        Close();
        Persistent.Close();
    }

    private void Close()
    {
        Notify(Closing);
        Current.Close();
        World.Time.Scale.Clear();
    }

    private void Notify(Action<Scene>? listeners)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            Log.Guard(() => listener(Current), "listener of a scene change");
    }
}
