using R3;

namespace Eightfold.Engine.Tests;

/// <summary>Checks the order of callbacks, streams, routines and drawing within a frame. The whole game relies on it.</summary>
public class FrameTests
{
    private static readonly List<string> Events = [];

    private static string TakeEvents()
    {
        var events = string.Join(", ", Events);
        Events.Clear();
        return events;
    }

    /// <summary>Logs each of its callbacks.</summary>
    private sealed class CallbackLogger : SceneComponent
    {
        private void Record(string callback) => Events.Add(Name == "hero" ? callback : $"{Name} {callback}");

        protected internal override void OnCreated() => Record("created");
        protected internal override void OnActivated() => Record("activated");
        protected internal override void OnFirstFrame() => Record("first frame");
        protected internal override void OnFixedStep() => Record("fixed step");
        protected internal override void OnContactBegin(Collider other) => Record("contact");
        protected internal override void OnContactStay(Collider other) => Record("contact");
        protected internal override void OnEveryFrame() => Record("every frame");
        protected internal override void OnLateFrame() => Record("late frame");
        protected internal override void OnDeactivated() => Record("deactivated");
        protected internal override void OnTeardown() => Record("teardown");
    }

    /// <summary>Logs everything else that runs in a frame: streams, timers, routines and tweens.</summary>
    private sealed class FrameLogger : SceneComponent
    {
        protected internal override void OnActivated()
        {
            World.Streams.EveryFixedStep.Subscribe(_ => Events.Add("fixed stream")).AddTo(this);
            World.Streams.EveryFrame.Subscribe(_ => Events.Add("stream")).AddTo(this);
            World.Streams.Interval((float)Clock.FrameLength, isRealTime: true).Subscribe(_ => Events.Add("timer")).AddTo(this);
            Start(LogAfterEach(Wait.FixedStep, "fixed routine"));
            Start(LogAfterEach(Wait.NextFrame, "routine"));
            Start(LogAfterEach(Wait.EndOfFrame, "end of frame"));
            Start(LogAfterEach(Wait.Drawn, "drawn"));
            Object.AnimateNumber(0, 1, 1, _ => { }).Loop().OnUpdate(() => Events.Add("tween"));
        }

        private static IEnumerator<Wait> LogAfterEach(Wait wait, string name)
        {
            while (true)
            {
                yield return wait;
                Events.Add(name);
            }
        }
    }

    private static SceneObject CreateObject(string name, Transform? parent = null)
    {
        var sceneObject = new SceneObject(name, parent);
        sceneObject.Add<BoxCollider>(box => box.IsTrigger = true);
        sceneObject.Add<CallbackLogger>();
        return sceneObject;
    }

    [Fact]
    public void FrameRunsInAFixedOrder()
    {
        const string stepEvents = "fixed stream, fixed step, contact, fixed routine";
        const string frameEvents = "stream, every frame, timer, routine, tween, late frame, end of frame, drawn";

        using var world = new TestWorld();
        Events.Clear();
        new SceneObject("others").Add<FrameLogger>();
        new SceneObject("wall").Add<BoxCollider>();
        CreateObject("hero");
        Assert.Equal("created, activated", TakeEvents());

        // Game time is at 0.0167 s now. The first fixed step is due at 0.02 s, in the second frame.
        world.Step();
        Assert.Equal($"first frame, {frameEvents}", TakeEvents());
        world.Input.Hold(Key.A);
        World.MainThread.Post(() => Events.Add(World.Input.WentDown(Key.A) ? "message after input" : "message"));
        world.Step();
        Assert.Equal($"message after input, {stepEvents}, {frameEvents}", TakeEvents());
        world.Step(3);
        Assert.Equal($"{stepEvents}, {frameEvents}, {stepEvents}, {frameEvents}, {stepEvents}, {frameEvents}", TakeEvents());
        world.Step();
        Assert.Equal($"{stepEvents}, {frameEvents}", TakeEvents());
        world.Step();
        Assert.Equal(frameEvents, TakeEvents());

        // Frames continue while game time is paused.
        World.Time.Scale.Request("pause", 0);
        var now = World.Time.Now;
        world.Step(2);
        Assert.Equal($"{frameEvents}, {frameEvents}", TakeEvents());
        Assert.Equal((now, 0), (World.Time.Now, World.Time.Delta));
        World.Time.Scale.Release("pause");

        // After a hitch of one second, five frames are caught up on and only one is drawn. Only the wall clock counts the whole second.
        var (real, wall) = (World.Time.UnscaledNow, World.Time.WallNow);
        World.Advance(1);
        var events = TakeEvents().Split(", ");
        int Count(string name) => events.Count(entry => entry == name);
        Assert.Equal((5, 5, 1, 5), (Count("every frame"), Count("fixed step"), Count("drawn"), Count("timer")));
        Assert.Equal(now + 5 / 60.0, World.Time.Now, 6);
        Assert.Equal(real + 5 / 60.0, World.Time.UnscaledNow, 6);
        Assert.Equal(wall + 1, World.Time.WallNow, 6);

        // A pooled object is created once and has one first frame, but is activated each time.
        var pool = new Pool("spark", parent => CreateObject("spark", parent));
        pool.Fill(1);
        world.Step();
        Assert.Equal("spark created", TakeSparkEvents());
        var spark = pool.Take(default);
        pool.Return(spark);
        pool.Take(default);
        Assert.Equal("spark_00 activated, spark_00 deactivated, spark_00 activated", TakeSparkEvents());
        world.Step();
        Assert.StartsWith("spark_00 first frame, spark_00 fixed step, spark_00 contact", TakeSparkEvents());
        pool.Return(spark);
        pool.Take(default);
        world.Step();
        Assert.StartsWith("spark_00 deactivated, spark_00 activated, spark_00 fixed step, spark_00 contact", TakeSparkEvents());

        // A scene that is requested during a frame is loaded in the next one. It is complete before its first frame.
        World.Scenes.Loaded += scene => Events.Add($"{scene.Name} is there");
        World.MainThread.Post(() => World.Scenes.Load("forest", () => CreateObject("hero")));
        world.Step();
        Assert.EndsWith("drawn", TakeEvents());
        world.Step();
        Assert.Equal(
            "deactivated, spark_00 deactivated, spark_00 teardown, teardown, "
            + "created, activated, forest is there, first frame, fixed step, every frame, late frame", TakeEvents());
        Assert.Empty(world.LoggedProblems);
    }

    private static string TakeSparkEvents() => string.Join(", ", TakeEvents().Split(", ").Where(entry => entry.StartsWith("spark")));
}
