using R3;

namespace Eightfold.Engine.Tests;

/// <summary>Checks the order of callbacks, streams, routines and drawing within a frame. The whole game relies on it.</summary>
public class FrameTests
{
    private static readonly List<string> Seen = [];

    private static string Take()
    {
        var seen = string.Join(", ", Seen);
        Seen.Clear();
        return seen;
    }

    /// <summary>Logs each of its callbacks.</summary>
    private sealed class Witness : SceneComponent
    {
        private void Tell(string what) => Seen.Add(Name == "hero" ? what : $"{Name} {what}");

        protected internal override void OnCreated() => Tell("created");
        protected internal override void OnActivated() => Tell("activated");
        protected internal override void OnFirstFrame() => Tell("first frame");
        protected internal override void OnFixedStep() => Tell("fixed step");
        protected internal override void OnContactBegin(Collider other) => Tell("contact");
        protected internal override void OnContactStay(Collider other) => Tell("contact");
        protected internal override void OnEveryFrame() => Tell("every frame");
        protected internal override void OnLateFrame() => Tell("late frame");
        protected internal override void OnDeactivated() => Tell("deactivated");
        protected internal override void OnTeardown() => Tell("teardown");
    }

    /// <summary>Logs everything else that runs in a frame: streams, timers, routines and tweens.</summary>
    private sealed class Surroundings : SceneComponent
    {
        protected internal override void OnActivated()
        {
            World.Streams.EveryFixedStep.Subscribe(_ => Seen.Add("fixed stream")).AddTo(this);
            World.Streams.EveryFrame.Subscribe(_ => Seen.Add("stream")).AddTo(this);
            World.Streams.Interval((float)Clock.FrameLength, real: true).Subscribe(_ => Seen.Add("timer")).AddTo(this);
            Start(Each(Wait.FixedStep, "fixed routine"));
            Start(Each(Wait.NextFrame, "routine"));
            Start(Each(Wait.EndOfFrame, "end of frame"));
            Start(Each(Wait.Drawn, "drawn"));
            Object.Count(0, 1, 1, _ => { }).Loop().OnUpdate(() => Seen.Add("tween"));
        }

        private static IEnumerator<Wait> Each(Wait wait, string name)
        {
            while (true)
            {
                yield return wait;
                Seen.Add(name);
            }
        }
    }

    private static SceneObject Make(string name, Transform? parent = null)
    {
        var made = new SceneObject(name, parent);
        made.Add<BoxCollider>(box => box.IsTrigger = true);
        made.Add<Witness>();
        return made;
    }

    [Fact]
    public void AFrameKeepsItsOrder()
    {
        const string step = "fixed stream, fixed step, contact, fixed routine";
        const string rest = "stream, every frame, timer, routine, tween, late frame, end of frame, drawn";

        using var world = new TestWorld();
        Seen.Clear();
        new SceneObject("others").Add<Surroundings>();
        new SceneObject("wall").Add<BoxCollider>();
        Make("hero");
        Assert.Equal("created, activated", Take());

        // Game time is at 0.0167 s now. The first fixed step is due at 0.02 s, in the second frame.
        world.Step();
        Assert.Equal($"first frame, {rest}", Take());
        world.Input.Hold(Key.A);
        World.Mailbox.Post(() => Seen.Add(World.Input.WentDown(Key.A) ? "message after input" : "message"));
        world.Step();
        Assert.Equal($"message after input, {step}, {rest}", Take());
        world.Step(3);
        Assert.Equal($"{step}, {rest}, {step}, {rest}, {step}, {rest}", Take());
        world.Step();
        Assert.Equal($"{step}, {rest}", Take());
        world.Step();
        Assert.Equal(rest, Take());

        // Frames continue while game time is paused.
        World.Time.Scale.Request("pause", 0);
        var now = World.Time.Now;
        world.Step(2);
        Assert.Equal($"{rest}, {rest}", Take());
        Assert.Equal((now, 0), (World.Time.Now, World.Time.Delta));
        World.Time.Scale.Release("pause");

        // After a hitch of one second, five frames are caught up on and only one is drawn. Only the wall clock counts the whole second.
        var (real, wall) = (World.Time.RealNow, World.Time.WallNow);
        World.Advance(1);
        var seen = Take().Split(", ");
        int Count(string what) => seen.Count(word => word == what);
        Assert.Equal((5, 5, 1, 5), (Count("every frame"), Count("fixed step"), Count("drawn"), Count("timer")));
        Assert.Equal(now + 5 / 60.0, World.Time.Now, 6);
        Assert.Equal(real + 5 / 60.0, World.Time.RealNow, 6);
        Assert.Equal(wall + 1, World.Time.WallNow, 6);

        // A pooled object is created once and has one first frame, but is activated each time.
        var pool = new Pool("spark", parent => Make("spark", parent));
        pool.Fill(1);
        world.Step();
        Assert.Equal("spark created", OfSparks());
        var spark = pool.Take(default);
        pool.Return(spark);
        pool.Take(default);
        Assert.Equal("spark_00 activated, spark_00 deactivated, spark_00 activated", OfSparks());
        world.Step();
        Assert.StartsWith("spark_00 first frame, spark_00 fixed step, spark_00 contact", OfSparks());
        pool.Return(spark);
        pool.Take(default);
        world.Step();
        Assert.StartsWith("spark_00 deactivated, spark_00 activated, spark_00 fixed step, spark_00 contact", OfSparks());

        // A scene that is requested during a frame is loaded in the next one. It is complete before its first frame.
        World.Scenes.Loaded += scene => Seen.Add($"{scene.Name} is there");
        World.Mailbox.Post(() => World.Scenes.Load("forest", () => Make("hero")));
        world.Step();
        Assert.EndsWith("drawn", Take());
        world.Step();
        Assert.Equal(
            "deactivated, spark_00 deactivated, spark_00 teardown, teardown, "
            + "created, activated, forest is there, first frame, fixed step, every frame, late frame", Take());
        Assert.Empty(world.Complaints);
    }

    private static string OfSparks() => string.Join(", ", Take().Split(", ").Where(word => word.StartsWith("spark")));
}
