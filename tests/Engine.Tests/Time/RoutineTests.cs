using R3;

namespace Eightfold.Engine.Tests.Time;

public class RoutineTests
{
    private sealed class Host : SceneComponent;

    private readonly List<string> _told = [];

    private string Hear()
    {
        var told = string.Join(", ", _told);
        _told.Clear();
        return told;
    }

    private IEnumerator<Wait> Each(Wait wait, string name)
    {
        for (var i = 0; ; i++)
        {
            _told.Add($"{name}{i}");
            yield return wait;
        }
    }

    [Fact]
    public void ARoutineDiesWithItsHostASubscriptionGoesOn()
    {
        using var world = new TestWorld();
        var host = new SceneObject("host").Add<Host>();
        host.Start(Each(Wait.NextFrame, "routine"));
        host.StartPersistent(Each(Wait.NextFrame, "life"));
        host.After(Wait.Frames(2), () => _told.Add("call"));
        World.Streams.EveryFrame.Subscribe(_ => _told.Add("stream")).AddTo(host);
        Assert.Equal("routine0, life0", Hear());
        world.Step();
        Assert.Equal("stream, routine1, life1", Hear());

        // The component is also disabled first, which must make no difference.
        host.Enabled = false;
        host.Object.ActiveSelf = false;
        Assert.False(host.Start(Each(Wait.NextFrame, "never")).IsRunning);
        Assert.False(host.After(Wait.NextFrame, () => _told.Add("never")).IsRunning);
        host.Object.ActiveSelf = true;
        world.Step();
        Assert.Equal("stream, life2", Hear());

        host.StopRoutines();
        world.Step();
        Assert.Equal("stream, life3", Hear());
        host.Object.DestroyNow();
        world.Step(2);
        Assert.Equal("", Hear());
    }

    [Fact]
    public void ASubscriptionCanEndWithTheActivityOfItsHost()
    {
        using var world = new TestWorld();
        var host = new SceneObject("host").Add<Host>();
        void Listen(string name) => World.Streams.EveryFrame.Subscribe(_ => _told.Add(name)).UntilDeactivated(host);

        Listen("first");
        world.Step();
        Assert.Equal("first", Hear());
        host.Object.ActiveSelf = false;
        Listen("never");
        host.Object.ActiveSelf = true;
        Listen("second");
        world.Step();
        Assert.Equal("second", Hear());
        host.Object.DestroyNow();
        world.Step();
        Assert.Equal("", Hear());
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(0.001f, 1)]
    [InlineData(1 / 60f, 1)]
    [InlineData(0.0175f, 1)]
    [InlineData(0.018f, 2)]
    [InlineData(0.1f, 6)]
    [InlineData(0.5f, 30)]
    [InlineData(10, 600)]
    public void AWaitEndsInTheFrameOfItsTime(float seconds, int frames)
    {
        using var world = new TestWorld();
        world.Step(1000);
        var host = new SceneObject("host").Add<Host>();
        long scaled = 0, real = 0, tweened = 0;
        var start = World.Time.FrameNumber;
        host.After(Wait.Seconds(seconds), () => scaled = World.Time.FrameNumber - start);
        host.After(Wait.RealSeconds(seconds), () => real = World.Time.FrameNumber - start);
        host.Transform.ScaleTo(2, seconds).OnComplete(() => tweened = World.Time.FrameNumber - start);
        world.Step(frames + 1);
        Assert.Equal((frames, frames, Math.Max(frames, 1)), (scaled, real, tweened));
    }

    [Theory]
    [InlineData(30)]
    [InlineData(50)]
    [InlineData(59.94)]
    [InlineData(60)]
    [InlineData(75)]
    [InlineData(144)]
    [InlineData(240)]
    public void HalfASecondIs30FramesOnAnyDisplay(double pictures)
    {
        using var world = new TestWorld();
        var random = new Random(1);
        double passed = 0;
        var drawn = 0;
        while (passed < 60)
        {
            // Refresh intervals vary by up to 1 %.
            var seconds = (1 + (random.NextDouble() - 0.5) / 50) / pictures;
            passed += seconds;
            if (World.Advance(seconds)) drawn++;
        }
        Assert.InRange(World.Time.FrameNumber, 3598, 3602);
        // No frame is drawn twice, and no refresh is skipped while there are enough frames.
        Assert.InRange(drawn, Math.Min(60, pictures) * 60 - 4, Math.Min(60, pictures) * 60 + 4);
    }

    [Fact]
    public void AMasterGoesOnInTheFrameInWhichItsHelperEnds()
    {
        using var world = new TestWorld();
        var host = new SceneObject("host").Add<Host>();
        IEnumerator<Wait> Helper()
        {
            yield return Wait.NextFrame;
            yield return Wait.NextFrame;
            _told.Add($"helper {World.Time.FrameNumber}");
        }
        IEnumerator<Wait> Master()
        {
            yield return Wait.NextFrame;
            yield return Wait.For(host.Start(Helper()));
            _told.Add($"master {World.Time.FrameNumber}");
        }
        host.Start(Master());
        world.Step(5);
        Assert.Equal("helper 3, master 3", Hear());
    }

    [Fact]
    public void AnErrorEndsItsRoutineAloneAndACleanUpRuns()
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
                yield return Wait.NextFrame;
                _told.Add("never");
            }
            finally
            {
                _told.Add("cleaned up");
            }
        }
        host.Start(Fails(stopsItself: false));
        host.Start(Each(Wait.NextFrame, "other"));
        world.Step(2);
        Assert.Equal("other0, cleaned up, other1, other2", Hear());
        Assert.Contains("bad luck", Assert.Single(world.Complaints));
        host.Start(Fails(stopsItself: true));
        world.Step(2);
        Assert.Equal("other3, cleaned up", Hear());
    }

    [Fact]
    public void IntervalsKeepTheirGridAndMakeUpLateTicks()
    {
        using var world = new TestWorld();
        var ticks = new List<(long Number, long Frame)>();
        World.Streams.Interval(0.11f).Subscribe(number => ticks.Add((number, World.Time.FrameNumber)));
        world.Step(66);
        // 0.11 s is 6.6 frames. Rounding must not add up: the tenth tick is due in frame 66, not 70.
        Assert.Equal([7, 14, 20, 27, 33, 40, 47, 53, 60, 66], ticks.Select(tick => tick.Frame));
        Assert.Equal(Enumerable.Range(0, 10), ticks.Select(tick => (int)tick.Number));

        var late = 0;
        World.Streams.Interval(0.1f, real: true).Subscribe(_ => late++);
        World.Time.Scale.Request("pause", 0);
        world.Step(60);
        Assert.Equal((10, 10), (late, ticks.Count));
    }

    [Fact]
    public void TheLowestRequestForSlownessWins()
    {
        using var world = new TestWorld();
        var scale = World.Time.Scale;
        var owner = new SceneObject("owner");
        scale.Request("end of battle", 0.2f);
        scale.Request("tutorial", 0.5f);
        scale.Request("hit", 0, owner);
        Assert.Equal(0, scale.Value);
        owner.ActiveSelf = false;
        Assert.Equal(0.2f, scale.Value);
        scale.Request("hit", 0, owner);
        Assert.Equal(0.2f, scale.Value);
        scale.Request("end of battle", 0.7f);
        Assert.Equal(0.5f, scale.Value);
        scale.Release("tutorial");
        scale.Release("end of battle");
        Assert.Equal(1, scale.Value);
    }
}
