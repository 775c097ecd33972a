namespace Eightfold.Engine;

/// <summary>Runs routines and delayed calls.</summary>
public sealed class Routines
{
    private readonly WaitList _frames = new();
    private readonly WaitList _fixedSteps = new();
    private readonly WaitList _endsOfFrame = new();
    private readonly WaitList _pictures = new();

    /// <summary>Belongs to nobody: it ends by itself or by its handle.</summary>
    public Routine Start(IEnumerator<Wait> steps) => Start(steps, null, forLife: true);

    internal Routine Start(IEnumerator<Wait> steps, SceneComponent? host, bool forLife)
    {
        if (!CanHost(host, forLife)) return Routine.None;
        var routine = new Routine(steps, null, host, forLife);
        Remember(routine);
        routine.Go();
        return routine;
    }

    internal Routine After(Wait wait, Action call, SceneComponent host)
    {
        if (!CanHost(host, forLife: false)) return Routine.None;
        var routine = new Routine(null, call, host, forLife: false);
        Remember(routine);
        routine.WaitFor(wait);
        return routine;
    }

    internal void StopAll(SceneComponent host, bool alsoForLife)
    {
        // A routine that ends may stop others.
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
            case Wait.Until.Drawn: _pictures.Add(routine, 1); break;
            case Wait.Until.Frames: _frames.Add(routine, Math.Max(1, (int)wait.Length)); break;
            default: _frames.Add(routine, 1); break;
        }
    }

    internal void Ended(Routine routine)
    {
        routine.Host?.Routines!.Remove(routine);
        if (routine.Followers is not { } followers) return;
        foreach (var follower in followers) _frames.Add(follower, 0);
        followers.Clear();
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
        _pictures.BeginTurn();
        _pictures.Run();
    }

    private static bool CanHost(SceneComponent? host, bool forLife) =>
        host is null || (!host.IsDestroyed && (forLife || host.Object.IsActive));

    private static void Remember(Routine routine)
    {
        if (routine.Host is { } host) (host.Routines ??= []).Add(routine);
    }
}
