namespace Eightfold.Engine;

/// <summary>Coroutine: a running iterator of <see cref="Wait"/>s, or a delayed call.</summary>
public sealed class Routine : IDisposable
{
    /// <summary>Result for a routine that couldn't start.</summary>
    internal static readonly Routine None = new(null, null, null, survivesDeactivation: false) { IsRunning = false };

    private readonly IEnumerator<Wait>? _steps;
    private readonly Action? _call;
    private Wait _wait;
    private double _dueTime;
    private bool _isExecuting;

    internal Routine(IEnumerator<Wait>? steps, Action? call, SceneComponent? host, bool survivesDeactivation)
    {
        (_steps, _call, Host, SurvivesDeactivation) = (steps, call, host, survivesDeactivation);
        Generation = host is null ? 0 : host.Generation;
    }

    public bool IsRunning { get; private set; } = true;

    /// <summary>Generation of the object when the routine started. If the object's generation has changed, a pool has handed it out again.</summary>
    public int Generation { get; }

    internal SceneComponent? Host { get; }

    /// <summary>Whether the routine continues when its host is deactivated.</summary>
    internal bool SurvivesDeactivation { get; }

    /// <summary>Number of the first run of its <see cref="WaitList"/> in which the routine may resume.</summary>
    internal long EarliestRun { get; set; }

    /// <summary>Routines that wait for this one to end.</summary>
    internal List<Routine>? Waiters { get; private set; }

    public void Stop()
    {
        if (!IsRunning) return;
        IsRunning = false;
        // An iterator that stops its own routine is cleaned up after it has returned.
        if (!_isExecuting) End();
    }

    void IDisposable.Dispose() => Stop();

    /// <summary>Runs up to the next wait.</summary>
    internal void Resume()
    {
        _isExecuting = true;
        try
        {
            _call?.Invoke();
            if (_steps is null || !_steps.MoveNext()) IsRunning = false;
        }
        catch (Exception error)
        {
            Log.Error($"routine{(Host is null ? "" : $" of {Host.Object.Path}")}: {error}");
            IsRunning = false;
        }
        _isExecuting = false;
        if (IsRunning) WaitFor(_steps!.Current);
        else End();
    }

    internal void WaitFor(Wait wait)
    {
        _wait = wait;
        var clock = World.Time;
        _dueTime = wait.Kind switch
        {
            Wait.WaitKind.Seconds => clock.Now + wait.Amount,
            Wait.WaitKind.RealSeconds => clock.UnscaledNow + wait.Amount,
            _ => 0,
        };
        if (wait.Subject is Routine { IsRunning: true } awaited) (awaited.Waiters ??= []).Add(this);
        else World.Routines.Enqueue(this, wait);
    }

    /// <summary>Whether the wait is over, apart from <see cref="EarliestRun"/>.</summary>
    internal bool IsDue()
    {
        switch (_wait.Kind)
        {
            case Wait.WaitKind.Seconds: return World.Time.Now + Clock.WaitTolerance >= _dueTime;
            case Wait.WaitKind.RealSeconds: return World.Time.UnscaledNow + Clock.WaitTolerance >= _dueTime;
            case Wait.WaitKind.Condition: return Evaluate((Func<bool>)_wait.Subject!);
            default: return true;
        }
    }

    /// <summary>Evaluates a condition. An exception ends the routine.</summary>
    private bool Evaluate(Func<bool> condition)
    {
        try
        {
            return condition();
        }
        catch (Exception error)
        {
            Log.Error($"condition of a routine: {error}");
            Stop();
            return false;
        }
    }

    private void End()
    {
        if (_steps is not null) Log.Guard(_steps.Dispose, "disposing a routine");
        World.Routines.OnEnded(this);
    }
}
