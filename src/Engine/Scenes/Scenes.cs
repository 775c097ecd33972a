namespace Eightfold.Engine;

/// <summary>
/// The running scene, the objects that outlive scenes, and the callbacks that their components want.
/// </summary>
public sealed class Scenes
{
    private readonly CallbackList _everyFrame = new(Callbacks.EveryFrame, 0);
    private readonly CallbackList _lateFrame = new(Callbacks.LateFrame, 1);
    private readonly CallbackList _fixedStep = new(Callbacks.FixedStep, 2);
    private readonly List<SceneComponent> _firstFrames = [];
    private readonly List<SceneObject> _marked = [];
    private readonly List<SceneObject> _walked = [];
    private SceneLoad? _next;

    public Scene Current { get; private set; } = new("start");

    /// <summary>What <see cref="SceneObject.OutliveScenes"/> keeps.</summary>
    public Scene Outliving { get; } = new("outliving");

    /// <summary>Told after the new scene's objects are active and before their first frames.</summary>
    public event Action<Scene>? Loaded;

    /// <summary>Told before the objects of the old one are switched off.</summary>
    public event Action<Scene>? Closing;

    /// <summary>Grows when objects come, go, change places or are switched: the order of drawing is then worked out anew.</summary>
    internal int TreeVersion { get; set; }

    /// <summary>What moved in the last fixed step.</summary>
    internal List<FixedStepMotion> Moving { get; } = [];

    /// <summary>Loads the template of that name below "scenes/" once the pixels and samples that it names are there.</summary>
    public SceneLoad Load(string name)
    {
        var path = $"scenes/{name}";
        var template = World.Assets.Template(path) ?? Template.Missing(path);
        return Load(name, () => template.Create(), () => template.Readiness);
    }

    /// <summary>
    /// Loads a scene on a later frame: once <paramref name="readiness"/> has come to 1, the old one ends and
    /// <paramref name="build"/> makes the objects of the new one. A load asked for meanwhile replaces this one.
    /// </summary>
    public SceneLoad Load(string name, Action build, Func<float>? readiness = null) => _next = new SceneLoad(name, build, readiness);

    /// <summary>The first one in tree order in the loaded scenes, or null; subclasses and interfaces count.</summary>
    [return: AliveOrNull]
    public T? Find<T>(bool includeInactive = false) where T : class
    {
        foreach (var scene in (ReadOnlySpan<Scene>)[Current, Outliving])
            for (var i = 0; i < scene.Roots.Count; i++)
                if (scene.Roots[i].GetInChildren<T>(includeInactive) is { } found)
                    return found;
        return null;
    }

    public void FindAll<T>(List<T> found, bool includeInactive = false) where T : class
    {
        foreach (var scene in (ReadOnlySpan<Scene>)[Current, Outliving])
            for (var i = 0; i < scene.Roots.Count; i++)
                scene.Roots[i].GetAllInChildren(found, includeInactive);
    }

    /// <summary>The object of that name; "a/b" names a child of a root.</summary>
    [return: AliveOrNull]
    public SceneObject? Find(ReadOnlySpan<char> path)
    {
        var slash = path.IndexOf('/');
        var name = slash < 0 ? path : path[..slash];
        foreach (var scene in (ReadOnlySpan<Scene>)[Current, Outliving])
            foreach (var root in scene.Roots)
                if (name.SequenceEqual(root.Name) && (slash < 0 ? root : root.Child(path[(slash + 1)..])) is { } found)
                    return found;
        return null;
    }

    internal void MarkDestroyed(SceneObject marked) => _marked.Add(marked);

    /// <summary>The children as they stand now.</summary>
    internal Walk Walk(Transform parent) => new(_walked, parent);

    internal Walk Walk(List<SceneObject> objects) => new(_walked, objects);

    /// <summary>A component was activated: it wants its callbacks from now on.</summary>
    internal void Schedule(SceneComponent component)
    {
        _everyFrame.Add(component);
        _lateFrame.Add(component);
        _fixedStep.Add(component);
        if (component is Renderer) TreeVersion++;
        if (!component.HadFirstFrame) _firstFrames.Add(component);
    }

    internal void Unschedule(SceneComponent component)
    {
        _everyFrame.Remove(component);
        _lateFrame.Remove(component);
        _fixedStep.Remove(component);
        if (component is Renderer) TreeVersion++;
    }

    /// <summary>Runs the first frames that are due, those of objects made by them included.</summary>
    internal void RunFirstFrames()
    {
        for (var i = 0; i < _firstFrames.Count; i++)
        {
            var component = _firstFrames[i];
            if (component.HadFirstFrame || component.Stage != ComponentStage.Active || component.Object.IsMarked) continue;
            component.HadFirstFrame = true;
            component.Guard(Callbacks.FirstFrame);
        }
        _firstFrames.Clear();
    }

    internal void RunEveryFrame() => _everyFrame.Run();

    internal void RunLateFrame() => _lateFrame.Run();

    internal void RunFixedStep() => _fixedStep.Run();

    internal void BeginFixedStep()
    {
        foreach (var motion in Moving) motion.Rest();
        Moving.Clear();
    }

    internal void DestroyMarked()
    {
        for (var i = 0; i < _marked.Count; i++) _marked[i].DestroyNow();
        _marked.Clear();
    }

    /// <summary>Changes the scene if a load is due.</summary>
    internal void LoadNext()
    {
        if (_next is not { } next || !next.IsReady()) return;
        _next = null;
        Close();
        Current = new Scene(next.Name);
        next.Build();
        Tell(Loaded);
    }

    /// <summary>Gives a notice of the app to every active component that wants it.</summary>
    internal void Tell(Callbacks notice, Action<SceneComponent> call)
    {
        var components = new List<SceneComponent>();
        FindAll(components);
        foreach (var component in components)
            if ((component.Overridden & notice) != 0 && component.Stage == ComponentStage.Active)
                Log.Guard(() => call(component), $"{component.GetType().Name} of {component.Object.Path}, {notice}");
    }

    /// <summary>Ends everything, at the end of the program.</summary>
    internal void End()
    {
        Close();
        Outliving.Close();
    }

    private void Close()
    {
        Tell(Closing);
        Current.Close();
        World.Time.Scale.Clear();
    }

    private void Tell(Action<Scene>? listeners)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            Log.Guard(() => listener(Current), "change of scene");
    }
}
