namespace Eightfold.Engine;

/// <summary>Runs routines and delayed calls.</summary>
public sealed class Routines
{
    internal void Stop(Routine routine) { }
    internal void StopAll(SceneComponent host) { }
    internal void RunDue() { }
    internal void RunFixedStep() { }
    internal void RunEndOfFrame() { }
    internal void RunAfterDrawing() { }
}
