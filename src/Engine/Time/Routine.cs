namespace Eightfold.Engine;

/// <summary>A running iterator of <see cref="Wait"/>s.</summary>
public sealed class Routine : IDisposable
{
    public bool IsRunning { get; internal set; }

    public void Stop() => World.Routines.Stop(this);

    void IDisposable.Dispose() => Stop();
}
