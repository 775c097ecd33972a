using R3;

namespace Eightfold.Engine;

/// <summary>
/// A piece of behaviour on a scene object. Override only the callbacks you need: the others cost nothing.
/// </summary>
public abstract class SceneComponent : EngineObject
{
    /// <summary>Maximum number of logged errors per component. One that fails in every frame would fill the log.</summary>
    private const int MaxLoggedErrors = 10;

    private bool _enabled = true;
    private byte _errorCount;
    private CompositeDisposable? _lifetime;

    internal Callbacks Overridden { get; }
    internal ComponentStage Stage;
    internal CallbackSlots Slots;

    /// <summary>Whether its first frame has run. Before that it gets no updates and no contacts.</summary>
    internal bool HadFirstFrame;

    /// <summary>Its running routines; null until the first one.</summary>
    internal List<Routine>? Routines;

    /// <summary>Subscriptions that end with its deactivation; null until the first one.</summary>
    internal CompositeDisposable? ActiveSubscriptions;

    protected SceneComponent() => Overridden = CallbackTable.Of(GetType());

    /// <summary>Set before the first callback runs.</summary>
    public SceneObject Object { get; internal set; } = null!;

    public Transform Transform => Object.Transform;

    /// <summary>Ends with the component, not with its deactivation: add subscriptions and listeners here.</summary>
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

    /// <summary>The transform as an element of the user interface; fails on an object of the world.</summary>
    public UiTransform Rect => (UiTransform)Object.Transform;

    public string Name => Object.Name;

    /// <summary>Incremented each time that a pool hands out the object. By comparing it, a routine notices that its object has been reused.</summary>
    public int Generation => Object.Generation;

    /// <summary>Whether the component is enabled. A disabled one gets no callbacks for frames, steps and contacts.</summary>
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
    /// Starts a routine that stops when the object is deactivated. It runs up to its first wait before this returns. On
    /// an inactive object nothing starts.
    /// </summary>
    public Routine Start(IEnumerator<Wait> steps) => World.Routines.Start(steps, this, forLife: false);

    /// <summary>Starts a routine that continues while the object is inactive. It stops when this component is destroyed, or by its handle.</summary>
    public Routine StartForLife(IEnumerator<Wait> steps) => World.Routines.Start(steps, this, forLife: true);

    /// <summary>Schedules a call, <c>After(Wait.Seconds(1), Hide)</c>. It's cancelled when the object is deactivated.</summary>
    public Routine After(Wait wait, Action call) => World.Routines.After(wait, call, this);

    /// <summary>
    /// Repeats a call at an interval, <c>Every(1, ShowTime)</c>. It uses real time, so it continues while the game is
    /// paused, and ends when the object is deactivated.
    /// </summary>
    public void Every(float seconds, Action call) => World.Streams.Interval(seconds, real: true).Subscribe(_ => call()).UntilDeactivated(this);

    /// <summary>Stops the routines and delayed calls that end with deactivation.</summary>
    public void StopRoutines()
    {
        if (Routines is not null) World.Routines.StopAll(this, alsoForLife: false);
    }

    protected internal virtual void OnCreated() { }
    protected internal virtual void OnActivated() { }
    protected internal virtual void OnFirstFrame() { }
    protected internal virtual void OnEveryFrame() { }
    protected internal virtual void OnLateFrame() { }
    protected internal virtual void OnFixedStep() { }
    protected internal virtual void OnDeactivated() { }
    protected internal virtual void OnTeardown() { }
    protected internal virtual void OnContactBegin(Collider other) { }
    protected internal virtual void OnContactStay(Collider other) { }
    protected internal virtual void OnContactEnd(Collider other) { }
    protected internal virtual void OnHitBegin(Hit hit) { }
    protected internal virtual void OnHitEnd(Collider other) { }
    protected internal virtual void OnAppPaused(bool paused) { }
    protected internal virtual void OnAppFocused(bool focused) { }
    protected internal virtual void OnAppQuitting() { }

    /// <summary>Runs once, before <see cref="OnCreated"/> of any component in the same copy. Only for components of the engine.</summary>
    internal virtual void OnAttached() { }

    internal void Create()
    {
        if (Stage != ComponentStage.Built) return;
        Stage = ComponentStage.Created;
        Guard(Callbacks.Created);
    }

    /// <summary>Brings the activation callbacks in line with <see cref="IsActive"/>.</summary>
    internal void SyncActivation()
    {
        if (IsActive && Stage == ComponentStage.Created)
        {
            Stage = ComponentStage.Active;
            World.Scenes.Schedule(this);
            Guard(Callbacks.Activated);
        }
        else if (!IsActive && Stage == ComponentStage.Active)
        {
            Stage = ComponentStage.Created;
            World.Scenes.Unschedule(this);
            Guard(Callbacks.Deactivated);
            ActiveSubscriptions?.Clear();
        }
    }

    /// <summary>Destroys the component, and disposes its <see cref="Lifetime"/>.</summary>
    internal void End()
    {
        if (Stage == ComponentStage.Gone) return;
        var created = Stage >= ComponentStage.Created;
        Stage = ComponentStage.Gone;
        if (created) Guard(Callbacks.Teardown);
        IsDestroyed = true;
        if (Routines is not null) World.Routines.StopAll(this, alsoForLife: true);
        _lifetime?.Dispose();
    }

    /// <summary>Runs one callback without arguments; an error in it is logged and hurts nobody else.</summary>
    internal void Guard(Callbacks callback)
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
            if (_errorCount == MaxLoggedErrors) return;
            _errorCount++;
            Log.Error($"{GetType().Name} of {Object.Path}, {callback}: {error}");
        }
    }
}

/// <summary>Stages in the lifetime of a component.</summary>
internal enum ComponentStage : byte { Built, Created, Active, Gone }
