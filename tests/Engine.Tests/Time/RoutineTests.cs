/*
 * Checks routines, waits, streams and the time scale frame by frame. Tests create a TestWorld,
 * start work on a Host component, advance the world with Step and compare what happened with the
 * expected frames. Many of them write to _log and read it through TakeLog, which also empties it,
 * so an assertion sees only what happened since the previous one. The order of entries matters
 * too: it shows in which order callbacks run within a frame.
 */
using R3;

namespace Eightfold.Engine.Tests.Time;

public class RoutineTests
{
    private sealed class Host : SceneComponent;

    private readonly List<string> _log = [];

    private string TakeLog()
    {
        var log = string.Join(", ", _log);
        _log.Clear();
        return log;
    }

    /// <summary>
    /// Logs before it waits, so the first entry appears as soon as the routine starts. The number
    /// keeps counting, which tells a continued routine ("life2") from a restarted one ("life0"). It
    /// ends only when it is stopped.
    /// </summary>
    private IEnumerator<Wait> LogEach(Wait wait, string name)
    {
        for (var i = 0; ; i++)
        {
            _log.Add($"{name}{i}");
            yield return wait;
        }
    }

    [Fact]
    public void DeactivationStopsRoutinesButNotSubscriptions()
    {
        using var world = new TestWorld();
        var host = new SceneObject("host").Add<Host>();
        host.Start(LogEach(Wait.NextFrame, "routine"));
        host.StartPersistent(LogEach(Wait.NextFrame, "life"));
        host.After(Wait.Frames(2), () => _log.Add("call"));
        World.Streams.EveryFrame.Subscribe(_ => _log.Add("stream")).AddTo(host);
        // Start runs a routine up to its first yield at once, before any frame is stepped.
        Assert.Equal("routine0, life0", TakeLog());
        world.Step();
        Assert.Equal("stream, routine1, life1", TakeLog());

        // The component is also disabled first, which must make no difference.
        host.Enabled = false;
        host.Object.ActiveSelf = false;
        // Starting on an inactive object gives a routine that is already over. Not even its first
        // entry, "never0", may be logged.
        Assert.False(host.Start(LogEach(Wait.NextFrame, "never")).IsRunning);
        Assert.False(host.After(Wait.NextFrame, () => _log.Add("never")).IsRunning);
        host.Object.ActiveSelf = true;
        world.Step();
        // This is the second frame, in which "call" was due. It is missing because deactivation
        // also cancelled the pending After call, and reactivation restores neither that nor
        // "routine".
        Assert.Equal("stream, life2", TakeLog());

        // Persistent routines are not affected by StopRoutines; only destroying the host ends them
        // here, together with the subscription.
        host.StopRoutines();
        world.Step();
        Assert.Equal("stream, life3", TakeLog());
        host.Object.DestroyNow();
        world.Step(2);
        Assert.Equal("", TakeLog());
    }

    [Fact]
    public void SubscriptionCanEndWhenItsHostIsDeactivated()
    {
        using var world = new TestWorld();
        var host = new SceneObject("host").Add<Host>();
        void Listen(string name) => World.Streams.EveryFrame.Subscribe(_ => _log.Add(name)).UntilDeactivated(host);

        Listen("first");
        world.Step();
        Assert.Equal("first", TakeLog());
        host.Object.ActiveSelf = false;
        // Subscribing while the host is inactive must end the subscription at once, so it does not
        // wake up with the host two lines later.
        Listen("never");
        host.Object.ActiveSelf = true;
        Listen("second");
        world.Step();
        Assert.Equal("second", TakeLog());
        host.Object.DestroyNow();
        world.Step();
        Assert.Equal("", TakeLog());
    }

    /// <summary>
    /// A frame lasts 1/60 s and a wait ends in the first frame that reaches its time, with a small
    /// tolerance: 0.0175 s is 1.05 frames and still ends in frame 1, but 0.018 s is 1.08 frames and
    /// ends in frame 2. Even a wait of 0 s takes one frame.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(0.001f, 1)]
    [InlineData(1 / 60f, 1)]
    [InlineData(0.0175f, 1)]
    [InlineData(0.018f, 2)]
    [InlineData(0.1f, 6)]
    [InlineData(0.5f, 30)]
    [InlineData(10, 600)]
    public void WaitsEndInTheRightFrame(float seconds, int frames)
    {
        using var world = new TestWorld();
        // The waits begin long after time zero, so the result must not depend on starting with a
        // fresh clock.
        world.Step(1000);
        var host = new SceneObject("host").Add<Host>();
        long gameTimeFrames = 0, realTimeFrames = 0, tweenFrames = 0;
        var start = World.Time.FrameNumber;
        host.After(Wait.Seconds(seconds), () => gameTimeFrames = World.Time.FrameNumber - start);
        host.After(Wait.RealSeconds(seconds), () => realTimeFrames = World.Time.FrameNumber - start);
        host.Transform.ScaleTo(2, seconds).OnComplete(() => tweenFrames = World.Time.FrameNumber - start);
        // The extra frame lets a wait that ends one frame late record its wrong number instead of
        // leaving 0.
        world.Step(frames + 1);
        Assert.Equal((frames, frames, Math.Max(frames, 1)), (gameTimeFrames, realTimeFrames, tweenFrames));
    }

    [Theory]
    [InlineData(30)]
    [InlineData(50)]
    [InlineData(59.94)]
    [InlineData(60)]
    [InlineData(75)]
    [InlineData(144)]
    [InlineData(240)]
    public void GameRunsAt60FramesPerSecondOnAnyDisplay(double refreshRate)
    {
        using var world = new TestWorld();
        // The fixed seed makes the intervals repeatable for a given runtime.
        var random = new Random(1);
        double elapsed = 0;
        var drawnCount = 0;
        while (elapsed < 60)
        {
            // Refresh intervals vary by up to 1 %.
            var seconds = (1 + (random.NextDouble() - 0.5) / 50) / refreshRate;
            elapsed += seconds;
            // Advance takes the real time since the last refresh and tells whether there is
            // something new to draw. At 30 Hz, a refresh covers about two frames and 1800
            // refreshes draw in a minute; at 144 Hz, many refreshes have no new frame and about
            // 3600 draw.
            if (World.Advance(seconds)) drawnCount++;
        }
        Assert.InRange(World.Time.FrameNumber, 3598, 3602);
        // No frame is drawn twice, and no refresh is skipped while there are enough frames.
        Assert.InRange(drawnCount, Math.Min(60, refreshRate) * 60 - 4, Math.Min(60, refreshRate) * 60 + 4);
    }

    [Fact]
    public void RoutineContinuesInTheFrameInWhichTheAwaitedOneEnds()
    {
        using var world = new TestWorld();
        var host = new SceneObject("host").Add<Host>();
        IEnumerator<Wait> Helper()
        {
            yield return Wait.NextFrame;
            yield return Wait.NextFrame;
            _log.Add($"helper {World.Time.FrameNumber}");
        }
        IEnumerator<Wait> Master()
        {
            yield return Wait.NextFrame;
            // Master gets here in frame 1 and Helper runs to its first yield at once, so its two
            // waits end in frames 2 and 3. Master must go on in frame 3 as well, not one frame
            // later.
            yield return Wait.For(host.Start(Helper()));
            _log.Add($"master {World.Time.FrameNumber}");
        }
        host.Start(Master());
        world.Step(5);
        Assert.Equal("helper 3, master 3", TakeLog());
    }

    [Fact]
    public void ErrorOnlyEndsItsOwnRoutineAndRunsFinallyBlocks()
    {
        using var world = new TestWorld();
        var host = new SceneObject("host").Add<Host>();
        IEnumerator<Wait> Fails(bool stopsItself)
        {
            try
            {
                yield return Wait.NextFrame;
                if (stopsItself) host.StopRoutines();
                else throw new InvalidOperationException("bad luck");
                // A routine that stops itself still runs on to this yield. It is ended there,
                // which runs the finally block but not the line below.
                yield return Wait.NextFrame;
                _log.Add("never");
            }
            finally
            {
                _log.Add("cleaned up");
            }
        }
        host.Start(Fails(stopsItself: false));
        host.Start(LogEach(Wait.NextFrame, "other"));
        world.Step(2);
        // The error comes in frame 1, before the other routine's turn, and that routine still
        // continues in frames 1 and 2.
        Assert.Equal("other0, cleaned up, other1, other2", TakeLog());
        Assert.Contains("bad luck", Assert.Single(world.LoggedProblems));
        host.Start(Fails(stopsItself: true));
        world.Step(2);
        // "other" started earlier and so has its turn first. StopRoutines then ends it too, which
        // is why "other4" is missing.
        Assert.Equal("other3, cleaned up", TakeLog());
    }

    [Fact]
    public void IntervalsDoNotDriftAndContinueDuringAPause()
    {
        using var world = new TestWorld();
        var ticks = new List<(long Number, long Frame)>();
        // Tick n is due in frame n × 6.6, rounded up: 6.6 gives 7, 13.2 gives 14 and 19.8 gives
        // 20.
        World.Streams.Interval(0.11f).Subscribe(number => ticks.Add((number, World.Time.FrameNumber)));
        world.Step(66);
        // 0.11 s is 6.6 frames. Rounding must not add up: the tenth tick is due in frame 66, not 70.
        Assert.Equal([7, 14, 20, 27, 33, 40, 47, 53, 60, 66], ticks.Select(tick => tick.Frame));
        Assert.Equal(Enumerable.Range(0, 10), ticks.Select(tick => (int)tick.Number));

        var realTimeTicks = 0;
        World.Streams.Interval(0.1f, isRealTime: true).Subscribe(_ => realTimeTicks++);
        // A scale of 0 stops game time. The real-time interval ticks every 6 frames, 10 times in
        // 60, while the game-time interval stays at its 10 earlier ticks.
        World.Time.Scale.Request("pause", 0);
        world.Step(60);
        Assert.Equal((10, 10), (realTimeTicks, ticks.Count));
    }

    [Fact]
    public void LowestTimeScaleRequestWins()
    {
        using var world = new TestWorld();
        var scale = World.Time.Scale;
        var owner = new SceneObject("owner");
        scale.Request("end of battle", 0.2f);
        scale.Request("tutorial", 0.5f);
        scale.Request("hit", 0, owner);
        Assert.Equal(0, scale.Value);
        // Deactivating its owner drops the request, and the next lowest one, 0.2, applies.
        owner.ActiveSelf = false;
        Assert.Equal(0.2f, scale.Value);
        // A request for an inactive owner has no effect.
        scale.Request("hit", 0, owner);
        Assert.Equal(0.2f, scale.Value);
        // A second request with the same name replaces the first. 0.2 becomes 0.7, so 0.5 is now
        // the lowest. With no requests left, the scale returns to 1.
        scale.Request("end of battle", 0.7f);
        Assert.Equal(0.5f, scale.Value);
        scale.Release("tutorial");
        scale.Release("end of battle");
        Assert.Equal(1, scale.Value);
    }
}
