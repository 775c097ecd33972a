namespace Eightfold.Engine;

/// <summary>A running iterator of <see cref="Wait"/>s, or a delayed call.</summary>
public sealed class Routine : IDisposable
{
    /// <summary>Stands for what didn't start.</summary>
    internal static readonly Routine None = new(null, null, null, forLife: false) { IsRunning = false };

    private readonly IEnumerator<Wait>? _steps;
    private readonly Action? _call;
    private Wait _wait;
    private double _due;
    private bool _isInside;

    internal Routine(IEnumerator<Wait>? steps, Action? call, SceneComponent? host, bool forLife)
    {
        (_steps, _call, Host, IsForLife) = (steps, call, host, forLife);
        Generation = host is null ? 0 : host.Generation;
    }

    public bool IsRunning { get; private set; } = true;

    /// <summary>That of its object when it started: another one now means that a pool has handed the object on.</summary>
    public int Generation { get; }

    internal SceneComponent? Host { get; }

    /// <summary>Survives the deactivation of its host.</summary>
    internal bool IsForLife { get; }

    /// <summary>The first turn of its <see cref="WaitList"/> that may serve it.</summary>
    internal long FirstTurn { get; set; }

    /// <summary>Those who wait for its end.</summary>
    internal List<Routine>? Followers { get; private set; }

    public void Stop()
    {
        if (!IsRunning) return;
        IsRunning = false;
        // An iterator that stops itself is cleaned up once it has returned.
        if (!_isInside) End();
    }

    void IDisposable.Dispose() => Stop();

    /// <summary>Runs up to the next wait.</summary>
    internal void Go()
    {
        _isInside = true;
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
        _isInside = false;
        if (IsRunning) WaitFor(_steps!.Current);
        else End();
    }

    internal void WaitFor(Wait wait)
    {
        _wait = wait;
        var clock = World.Time;
        _due = wait.Kind switch
        {
            Wait.Until.Seconds => clock.Now + wait.Length,
            Wait.Until.RealSeconds => clock.RealNow + wait.Length,
            _ => 0,
        };
        if (wait.Subject is Routine { IsRunning: true } leader) (leader.Followers ??= []).Add(this);
        else World.Routines.Enqueue(this, wait);
    }

    /// <summary>Whether what it waits for has come, its turn given.</summary>
    internal bool IsDue()
    {
        switch (_wait.Kind)
        {
            case Wait.Until.Seconds: return World.Time.Now + Clock.Tolerance >= _due;
            case Wait.Until.RealSeconds: return World.Time.RealNow + Clock.Tolerance >= _due;
            case Wait.Until.Condition: return Ask((Func<bool>)_wait.Subject!);
            default: return true;
        }
    }

    /// <summary>A condition that fails ends its routine.</summary>
    private bool Ask(Func<bool> condition)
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
        if (_steps is not null) Log.Guard(_steps.Dispose, "end of a routine");
        World.Routines.Ended(this);
    }
}
