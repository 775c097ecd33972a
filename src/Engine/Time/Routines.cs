/*
 * Starts routines and sorts their waits into four lists, for frames, fixed steps, ends of frames
 * and drawn frames. Routine.WaitFor calls Enqueue, the Run methods work through the lists, and an
 * ending routine reports to OnEnded, which takes it off its host and releases its waiters. For
 * frames and fixed steps, the Begin method is separate from the run.
 */
namespace Eightfold.Engine;

/// <summary>Runs routines (coroutines) and delayed calls.</summary>
public sealed class Routines
{
    private readonly WaitList _frames = new();
    private readonly WaitList _fixedSteps = new();
    private readonly WaitList _endsOfFrame = new();
    private readonly WaitList _drawnFrames = new();

    /// <summary>Starts a routine without a host. It runs until it ends or until <see cref="Routine.Stop"/> is called.</summary>
    public Routine Start(IEnumerator<Wait> steps) => Start(steps, null, survivesDeactivation: true);

    internal Routine Start(IEnumerator<Wait> steps, SceneComponent? host, bool survivesDeactivation)
    {
        if (!CanHost(host, survivesDeactivation)) return Routine.None;
        var routine = new Routine(steps, null, host, survivesDeactivation);
        // Registered first, since the routine may end within Resume, and OnEnded then has to find
        // it in the host's list.
        Register(routine);
        routine.Resume();
        return routine;
    }

    /// <summary>Calls an action after a wait, unless the host is deactivated before.</summary>
    internal Routine After(Wait wait, Action call, SceneComponent host)
    {
        if (!CanHost(host, survivesDeactivation: false)) return Routine.None;
        var routine = new Routine(null, call, host, survivesDeactivation: false);
        Register(routine);
        routine.WaitFor(wait);
        return routine;
    }

    /// <summary>
    /// The host must have had a routine, as its list is created on first registration. The index is
    /// cut to the current count: if stopping entry 4 leaves 2 entries, the loop continues at 1.
    /// </summary>
    internal void StopAll(SceneComponent host, bool includePersistent)
    {
        // Ending a routine may stop others.
        for (var i = host.Routines!.Count - 1; i >= 0; i = Math.Min(i, host.Routines.Count) - 1)
            if (includePersistent || !host.Routines[i].SurvivesDeactivation)
                host.Routines[i].Stop();
    }

    internal void Enqueue(Routine routine, Wait wait)
    {
        switch (wait.Kind)
        {
            case Wait.WaitKind.FixedStep: _fixedSteps.Add(routine, 1); break;
            case Wait.WaitKind.EndOfFrame: _endsOfFrame.Add(routine, 1); break;
            case Wait.WaitKind.Drawn: _drawnFrames.Add(routine, 1); break;
            // The amount is truncated and at least 1: 2.9 gives 2, and 0 gives 1.
            case Wait.WaitKind.Frames: _frames.Add(routine, Math.Max(1, (int)wait.Amount)); break;
            // Seconds, RealSeconds and Condition land here too; Routine.IsDue tells when they are
            // over.
            default: _frames.Add(routine, 1); break;
        }
    }

    internal void OnEnded(Routine routine)
    {
        routine.Host?.Routines!.Remove(routine);
        if (routine.Waiters is not { } waiters) return;
        // Waiters enter a list only now, because WaitFor added them to this routine instead of
        // enqueueing them.
        foreach (var waiter in waiters) _frames.Add(waiter, 0);
        waiters.Clear();
    }

    internal void BeginFrame() => _frames.BeginRun();

    internal void BeginFixedStep() => _fixedSteps.BeginRun();

    internal void RunDue() => _frames.Run();

    internal void RunFixedStep() => _fixedSteps.Run();

    internal void RunEndOfFrame()
    {
        _endsOfFrame.BeginRun();
        _endsOfFrame.Run();
    }

    internal void RunAfterDrawing()
    {
        _drawnFrames.BeginRun();
        _drawnFrames.Run();
    }

    private static bool CanHost(SceneComponent? host, bool survivesDeactivation) =>
        host is null || (!host.IsDestroyed && (survivesDeactivation || host.Object.IsActive));

    private static void Register(Routine routine)
    {
        if (routine.Host is { } host) (host.Routines ??= []).Add(routine);
    }
}
