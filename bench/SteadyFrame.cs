namespace Eightfold.Bench;

/// <summary>What a frame of the fight leaves for the garbage collector, all of it drawn.</summary>
internal sealed class SteadyFrame() : Measure("bytes allocated in a steady frame", 0)
{
    private const int Frames = 300;

    public override double Run()
    {
        World.Start(new WorldOptions("content"));
        new SceneObject("camera").Add<Camera>();
        Fight.Build();
        // Until every list has found its size.
        for (var i = 0; i < 2 * Frames; i++) World.Frame();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < Frames; i++) World.Frame();
        var garbage = GC.GetAllocatedBytesForCurrentThread() - before;
        World.Stop();
        return (double)garbage / Frames;
    }
}
