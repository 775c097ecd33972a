using R3;

namespace Eightfold.Engine;

/// <summary>
/// Base class of components, which give scene objects their behaviour. Override only the callbacks you need: the others
/// cost nothing.
/// </summary>
public abstract class SceneComponent : EngineObject
{
    /// <summary>Maximum number of logged errors per component. A component that fails in every frame would fill the log.</summary>
    private const int MaxLoggedErrors = 10;

    private bool _enabled = true;
    private byte _errorCount;
    private CompositeDisposable? _lifetime;

    /// <summary>Callbacks that the component's class overrides.</summary>
    internal Callbacks Overridden { get; }
    internal ComponentStage Stage;
    internal CallbackSlots Slots;

    /// <summary>Whether the component's first frame has run. Before that, it gets no updates and no contacts.</summary>
    internal bool HadFirstFrame;

    /// <summary>Running routines of the component; null before the first one.</summary>
    internal List<Routine>? Routines;

    /// <summary>Subscriptions that end when the component is deactivated; null before the first one.</summary>
    internal CompositeDisposable? ActiveSubscriptions;

    protected SceneComponent() => Overridden = OverriddenCallbacks.Of(GetType());

    /// <summary>Object that the component belongs to. Set before the first callback runs.</summary>
    public SceneObject Object { get; internal set; } = null!;

    public Transform Transform => Object.Transform;

    /// <summary>Subscriptions and listeners that end when the component is destroyed, not when it's deactivated.</summary>
    public CompositeDisposable Lifetime
    {
        get
        {
            if (_lifetime is not null) return _lifetime;
            _lifetime = new CompositeDisposable();
            if (IsDestroyed) _lifetime.Dispose();
            return _lifetime;
        }
    }

    /// <summary>Transform of a UI element. Throws for an object in the world.</summary>
    public UiTransform Rect => (UiTransform)Object.Transform;

    public string Name => Object.Name;

    /// <summary>
    /// Incremented each time that a pool hands out the object. A routine can compare this value to detect that its
    /// object has been reused.
    /// </summary>
    public int Generation => Object.Generation;

    /// <summary>Whether the component is enabled. A disabled component gets no callbacks for frames, steps and contacts.</summary>
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value) return;
            _enabled = value;
            if (Stage >= ComponentStage.Created) SyncActivation();
        }
    }

    /// <summary>Whether the component, its object and all parents are enabled.</summary>
    public bool IsActive => _enabled && !IsDestroyed && Object.IsActive;

    /// <summary>
    /// Starts a routine that stops when the object is deactivated. It runs up to its first wait before this method
    /// returns. On an inactive object, the routine doesn't start.
    /// </summary>
    public Routine Start(IEnumerator<Wait> steps) => World.Routines.Start(steps, this, survivesDeactivation: false);

    /// <summary>
    /// Starts a routine that continues while the object is inactive. It stops when this component is destroyed, or when
    /// <see cref="Routine.Stop"/> is called.
    /// </summary>
    public Routine StartPersistent(IEnumerator<Wait> steps) => World.Routines.Start(steps, this, survivesDeactivation: true);

    /// <summary>Schedules a call, <c>After(Wait.Seconds(1), Hide)</c>. It's cancelled when the object is deactivated.</summary>
    public Routine After(Wait wait, Action call) => World.Routines.After(wait, call, this);

    /// <summary>
    /// Repeats a call at an interval, <c>Every(1, ShowTime)</c>. The interval is in real time, so it continues while
    /// the game is paused. It ends when the object is deactivated.
    /// </summary>
    public void Every(float seconds, Action call) => World.Streams.Interval(seconds, isRealTime: true).Subscribe(_ => call()).UntilDeactivated(this);

    /// <summary>Stops all routines and delayed calls of the component, except persistent ones.</summary>
    public void StopRoutines()
    {
        if (Routines is not null) World.Routines.StopAll(this, includePersistent: false);
    }

    /// <summary>Called once, before any other callback.</summary>
    protected internal virtual void OnCreated() { }

    protected internal virtual void OnActivated() { }

    /// <summary>Called once, after the first activation and before the first callback for a frame, step or contact.</summary>
    protected internal virtual void OnFirstFrame() { }

    protected internal virtual void OnEveryFrame() { }

    /// <summary>Called in each frame, after <see cref="OnEveryFrame"/> of all components, and after routines and tweens.</summary>
    protected internal virtual void OnLateFrame() { }

    protected internal virtual void OnFixedStep() { }
    protected internal virtual void OnDeactivated() { }

    /// <summary>Called once, when the component is destroyed.</summary>
    protected internal virtual void OnTeardown() { }

    /// <summary>Called when two colliders begin to touch, of which at least one is a trigger.</summary>
    protected internal virtual void OnContactBegin(Collider other) { }

    /// <summary>Called in each fixed step while this contact with a trigger continues.</summary>
    protected internal virtual void OnContactStay(Collider other) { }

    protected internal virtual void OnContactEnd(Collider other) { }

    /// <summary>Called when two solid colliders begin to touch.</summary>
    protected internal virtual void OnHitBegin(Hit hit) { }

    protected internal virtual void OnHitEnd(Collider other) { }
    protected internal virtual void OnAppPaused(bool paused) { }
    protected internal virtual void OnAppFocused(bool focused) { }
    protected internal virtual void OnAppQuitting() { }

    /// <summary>
    /// Runs once, before <see cref="OnCreated"/> of any component in the same template instance. Only for components of
    /// the engine.
    /// </summary>
    internal virtual void OnAttached() { }

    internal void Create()
    {
        if (Stage != ComponentStage.Constructed) return;
        Stage = ComponentStage.Created;
        RunCallback(Callbacks.Created);
    }

    /// <summary>Calls the callback for activation or deactivation if <see cref="IsActive"/> has changed.</summary>
    internal void SyncActivation()
    {
        if (IsActive && Stage == ComponentStage.Created)
        {
            Stage = ComponentStage.Active;
            World.Scenes.Schedule(this);
            RunCallback(Callbacks.Activated);
        }
        else if (!IsActive && Stage == ComponentStage.Active)
        {
            Stage = ComponentStage.Created;
            World.Scenes.Unschedule(this);
            RunCallback(Callbacks.Deactivated);
            ActiveSubscriptions?.Clear();
        }
    }

    /// <summary>Destroys the component, and disposes its <see cref="Lifetime"/>.</summary>
    internal void DestroyNow()
    {
        if (Stage == ComponentStage.Destroyed) return;
        var wasCreated = Stage >= ComponentStage.Created;
        Stage = ComponentStage.Destroyed;
        if (wasCreated) RunCallback(Callbacks.Teardown);
        IsDestroyed = true;
        if (Routines is not null) World.Routines.StopAll(this, includePersistent: true);
        _lifetime?.Dispose();
    }

    /// <summary>Runs one callback without arguments. An exception is logged and doesn't affect other components.</summary>
    internal void RunCallback(Callbacks callback)
    {
        if ((Overridden & callback) == 0) return;
        try
        {
            switch (callback)
            {
                case Callbacks.Created: OnCreated(); break;
                case Callbacks.Activated: OnActivated(); break;
                case Callbacks.FirstFrame: OnFirstFrame(); break;
                case Callbacks.EveryFrame: OnEveryFrame(); break;
                case Callbacks.LateFrame: OnLateFrame(); break;
                case Callbacks.FixedStep: OnFixedStep(); break;
                case Callbacks.Deactivated: OnDeactivated(); break;
                case Callbacks.Teardown: OnTeardown(); break;
                case Callbacks.AppQuitting: OnAppQuitting(); break;
            }
        }
        catch (Exception error)
        {
            LogError(callback, error);
        }
    }

    /// <summary>Logs an error in a callback, unless the component has failed too often.</summary>
    internal void LogError(Callbacks callback, Exception error)
    {
        if (_errorCount == MaxLoggedErrors) return;
        _errorCount++;
        Log.Error($"{GetType().Name} of {Object.Path}, {callback}: {error}");
    }
}

/// <summary>Stages in the lifetime of a component.</summary>
internal enum ComponentStage : byte { Constructed, Created, Active, Destroyed }
