namespace Eightfold.Engine;

/// <summary>Runs routines and delayed calls.</summary>
public sealed class Routines
{
    /// <summary>Belongs to nobody: it ends by itself or by its handle.</summary>
    public Routine Start(IEnumerator<Wait> steps) => Start(steps, null, false);

    internal Routine Start(IEnumerator<Wait> steps, SceneComponent? host, bool forLife) => new();
    internal Routine After(Wait wait, Action call, SceneComponent host) => new();
    internal void Stop(Routine routine) { }
    internal void StopAll(SceneComponent host) { }
    internal void RunDue() { }
    internal void RunFixedStep() { }
    internal void RunEndOfFrame() { }
    internal void RunAfterDrawing() { }
}
