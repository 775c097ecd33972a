namespace Eightfold.Bench;

/// <summary>Memory that is allocated per frame, including drawing, once everything is loaded.</summary>
internal sealed class AllocationBenchmark(string scene, Action buildScene) : Benchmark($"bytes allocated in a steady frame of a {scene}", 0)
{
    private const int Frames = 300;

    public static AllocationBenchmark OfBattle() => new("battle", () =>
    {
        new SceneObject("camera").Add<Camera>();
        CrowdBenchmark.AddCrowd();
    });

    /// <summary>Measures the gallery page that shows all widgets.</summary>
    public static AllocationBenchmark OfMenu() => new("menu", () =>
    {
        for (var load = World.Scenes.Load("gallery/kit"); !load.IsDone;) World.RunFrame();
    });

    public override double Run()
    {
        World.Start(new WorldOptions("content"));
        World.Assets.Register(typeof(SceneLink).Assembly);
        buildScene();
        // Waits until all sprites are rasterised, and all lists have reached their final capacity.
        do World.RunFrame();
        while (!World.Assets.Atlas.IsComplete);
        for (var i = 0; i < 2 * Frames; i++) World.RunFrame();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < Frames; i++) World.RunFrame();
        var bytes = GC.GetAllocatedBytesForCurrentThread() - before;
        World.Stop();
        return (double)bytes / Frames;
    }
}
