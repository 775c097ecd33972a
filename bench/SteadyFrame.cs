namespace Eightfold.Bench;

/// <summary>Memory that is allocated per frame, including drawing, once everything is loaded.</summary>
internal sealed class SteadyFrame(string place, Action build) : Measure($"bytes allocated in a steady frame of a {place}", 0)
{
    private const int Frames = 300;

    public static SteadyFrame OfBattle() => new("battle", () =>
    {
        new SceneObject("camera").Add<Camera>();
        Fight.Build();
    });

    /// <summary>Measures the gallery page that shows all widgets.</summary>
    public static SteadyFrame OfMenu() => new("menu", () =>
    {
        for (var load = World.Scenes.Load("gallery/kit"); !load.IsDone;) World.Frame();
    });

    public override double Run()
    {
        World.Start(new WorldOptions("content"));
        World.Assets.Register(typeof(SceneLink).Assembly);
        build();
        // Waits until all sprites are rasterised, and all lists have reached their final capacity.
        do World.Frame();
        while (!World.Assets.Atlas.IsComplete);
        for (var i = 0; i < 2 * Frames; i++) World.Frame();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < Frames; i++) World.Frame();
        var garbage = GC.GetAllocatedBytesForCurrentThread() - before;
        World.Stop();
        return (double)garbage / Frames;
    }
}
