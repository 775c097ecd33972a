namespace Eightfold.Engine;

/// <summary>Runs routines (coroutines) and delayed calls.</summary>
public sealed class Routines
{
    private readonly WaitList _frames = new();
    private readonly WaitList _fixedSteps = new();
    private readonly WaitList _endsOfFrame = new();
    private readonly WaitList _drawnFrames = new();

    /// <summary>Starts a routine without a host. It runs until it ends or until <see cref="Routine.Stop"/> is called.</summary>
    public Routine Start(IEnumerator<Wait> steps) => Start(steps, null, forLife: true);

    internal Routine Start(IEnumerator<Wait> steps, SceneComponent? host, bool forLife)
    {
        if (!CanHost(host, forLife)) return Routine.None;
        var routine = new Routine(steps, null, host, forLife);
        Register(routine);
        routine.Resume();
        return routine;
    }

    internal Routine After(Wait wait, Action call, SceneComponent host)
    {
        if (!CanHost(host, forLife: false)) return Routine.None;
        var routine = new Routine(null, call, host, forLife: false);
        Register(routine);
        routine.WaitFor(wait);
        return routine;
    }

    internal void StopAll(SceneComponent host, bool alsoForLife)
    {
        // Ending a routine may stop others.
        for (var i = host.Routines!.Count - 1; i >= 0; i = Math.Min(i, host.Routines.Count) - 1)
            if (alsoForLife || !host.Routines[i].IsForLife)
                host.Routines[i].Stop();
    }

    internal void Enqueue(Routine routine, Wait wait)
    {
        switch (wait.Kind)
        {
            case Wait.Until.FixedStep: _fixedSteps.Add(routine, 1); break;
            case Wait.Until.EndOfFrame: _endsOfFrame.Add(routine, 1); break;
            case Wait.Until.Drawn: _drawnFrames.Add(routine, 1); break;
            case Wait.Until.Frames: _frames.Add(routine, Math.Max(1, (int)wait.Length)); break;
            default: _frames.Add(routine, 1); break;
        }
    }

    internal void Ended(Routine routine)
    {
        routine.Host?.Routines!.Remove(routine);
        if (routine.Waiters is not { } waiters) return;
        foreach (var waiter in waiters) _frames.Add(waiter, 0);
        waiters.Clear();
    }

    internal void BeginFrame() => _frames.BeginTurn();

    internal void BeginFixedStep() => _fixedSteps.BeginTurn();

    internal void RunDue() => _frames.Run();

    internal void RunFixedStep() => _fixedSteps.Run();

    internal void RunEndOfFrame()
    {
        _endsOfFrame.BeginTurn();
        _endsOfFrame.Run();
    }

    internal void RunAfterDrawing()
    {
        _drawnFrames.BeginTurn();
        _drawnFrames.Run();
    }

    private static bool CanHost(SceneComponent? host, bool forLife) =>
        host is null || (!host.IsDestroyed && (forLife || host.Object.IsActive));

    private static void Register(Routine routine)
    {
        if (routine.Host is { } host) (host.Routines ??= []).Add(routine);
    }
}
