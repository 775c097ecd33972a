/*
 * Checks how a skeleton plays, queues, replaces and clears animations on its numbered tracks, and
 * in which order it raises events for them. Most tests start animations on one unit, step the
 * world by frames and compare the recorded event texts with an expected list. The listeners are
 * added in the constructor, so a listener added by a test comes after the recording one. Some
 * tests clear the recorded list first, to look only at what follows. A test also fails if the
 * world has logged a problem by the time it is disposed of.
 */
using System.Numerics;

namespace Eightfold.Engine.Tests;

public sealed class AnimationTrackTests : IDisposable
{
    /// <summary>
    /// Field initializers run before the constructor's body, so the world already exists when the
    /// unit is created.
    /// </summary>
    private readonly TestWorld _world = new();
    private readonly Skeleton _unit;
    private readonly List<string> _events = [];

    public AnimationTrackTests()
    {
        _unit = TestSkeletons.Create("vuru");
        RecordEvents(_unit, _events);
    }

    public void Dispose()
    {
        _world.Dispose();
        // xUnit disposes of the instance after each test, so this check applies to every test of
        // the class.
        Assert.Empty(_world.LoggedProblems);
    }

    private static void RecordEvents(Skeleton unit, List<string> events)
    {
        unit.Started.Add(entry => events.Add($"start {entry.Name}"));
        unit.EventReached.Add(animationEvent => events.Add($"{animationEvent.Name} of {animationEvent.Entry.Name}"));
        unit.Completed.Add(entry => events.Add($"complete {entry.Name}"));
        unit.Ended.Add(entry => events.Add($"end {entry.Name}"));
    }

    [Fact]
    public void AttackRaisesItsEventsOnceAndInOrder()
    {
        var attack = _unit.Play(1, "attack_a");
        _world.Step(60);
        Assert.Equal(
            ["start attack_a", "hit_on of attack_a", "hitstop of attack_a", "hit_off of attack_a", "cancel_anim of attack_a", "complete attack_a"],
            _events);
        // The animation holds its last pose until it is cleared.
        Assert.Same(attack, _unit.CurrentEntry(1));
        var blade = _unit.Part("weapon")!.Tip;
        _world.Step(30);
        Assert.Equal(blade, _unit.Part("weapon")!.Tip);
        // Clearing raises the end event at once, without another step.
        _unit.Clear(attack);
        Assert.Equal("end attack_a", _events[^1]);
    }

    /// <summary>Units restart the same animations again and again in a fight, even while these are playing.</summary>
    [Fact]
    public void RestartingAnimationsDoesNotAllocate()
    {
        var unit = TestSkeletons.Create("vuru");
        unit.Completed.Add(unit.Clear);
        Assert.Equal(0, Garbage.Measure(() =>
        {
            foreach (var name in (ReadOnlySpan<string>)["hit_a", "hit_a", "attack_a"])
            {
                unit.Play(0, name);
                unit.Queue(0, "idle", loop: true);
                // Seven frames are short enough to interrupt animations, so replaced entries and
                // their queued successors are part of the measurement.
                _world.Step(7);
            }
        }));
    }

    [Fact]
    public void AnimationSetByAnEndedHandlerIsReplacedByTheRequestedOne()
    {
        _unit.Ended.Add(entry =>
        {
            if (entry.Name != "idle") return;
            // The old entry is already gone when its end is announced. The handler's walk
            // therefore starts on an empty track, and is then ended in turn by the run that was
            // requested first.
            Assert.Null(_unit.CurrentEntry(0));
            _unit.Play(0, "walk", loop: true);
            Assert.Equal("walk", _unit.CurrentAnimation(0));
        });
        _unit.Play(0, "idle", loop: true);
        _unit.Play(0, "run", loop: true);
        Assert.Equal(["start idle", "end idle", "start walk", "end walk", "start run"], _events);
        Assert.Equal("run", _unit.CurrentAnimation(0));
    }

    [Fact]
    public void ClearingInACompletedHandlerKeepsTheOrderOfEvents()
    {
        // This listener stands between the two recorders. The second one must still hear of the
        // completion before the end, although the clearing happens before its turn.
        _unit.Completed.Add(entry => _unit.Clear(entry));
        var otherEvents = new List<string>();
        RecordEvents(_unit, otherEvents);
        _unit.Play(2, "hit_a");
        _unit.Queue(2, "idle");
        _events.Clear();
        otherEvents.Clear();
        // The length is converted to a whole number of frames at 60 per second, so that the last
        // step is the one that completes the animation.
        _world.Step((int)MathF.Round(_unit.GetLengthSeconds("hit_a") * 60));
        Assert.Equal(["freeze of hit_a", "complete hit_a", "end hit_a"], _events);
        Assert.Equal(_events, otherEvents);
        _world.Step(30);
        // Clearing the entry has also dropped the queued idle, which therefore doesn't start
        // later.
        Assert.Equal("", _unit.CurrentAnimation(2));
    }

    [Fact]
    public void QueuedAnimationWaitsForTheEndOfTheLoopsCycle()
    {
        var run = _unit.Play(0, "run", loop: true);
        _world.Step(30);
        var idle = _unit.Queue(0, "idle", loop: true, delay: 2 / 60f);
        Assert.Same(idle, run.Next);
        _events.Clear();
        _world.Step(19);
        Assert.Equal("run", _unit.CurrentAnimation(0));
        // The switch comes in frame 30 + 19 + 1 = 50, once the loop has completed a cycle, and not
        // two frames after the call to Queue.
        _world.Step(1);
        Assert.Equal(["foot_step of run", "complete run", "foot_step of run", "end run", "start idle"], _events);
        Assert.Equal(0, idle.Time, 0.001f);
    }

    [Fact]
    public void AllListenersGetAnEventBeforeTheNextOneIsRaised()
    {
        var order = new List<string>();
        _unit.Started.Add(entry =>
        {
            order.Add($"first: {entry.Name}");
            // Starting another animation inside a listener raises a second event while the first
            // is still being delivered. If it were delivered at once, "second: run" would come
            // before "second: idle".
            if (entry.Name == "idle") _unit.Play(1, "run");
        });
        _unit.Started.Add(entry => order.Add($"second: {entry.Name}"));
        _unit.Play(0, "idle");
        Assert.Equal(["first: idle", "second: idle", "first: run", "second: run"], order);
    }

    [Fact]
    public void MissingAnimationCompletes()
    {
        var missing = _unit.Play(2, "");
        Assert.Equal(0, _unit.GetLengthSeconds(""));
        // An animation of length zero completes in the first step, so code that waits for the
        // completion doesn't hang.
        _world.Step();
        Assert.Equal("complete ", _events[^1]);
        _unit.Play(2, "attack_a");
        Assert.Equal("end ", _events[^2]);
        // The entry was already replaced. Clearing it again must not affect the animation that now
        // plays on the same track.
        _unit.Clear(missing);
        Assert.Equal("attack_a", _unit.CurrentAnimation(2));
    }

    [Fact]
    public void NewDataClearsAnimationsAndListeners()
    {
        _unit.Play(0, "idle", loop: true);
        _unit.Queue(0, "run");
        _events.Clear();
        _unit.Data = TestSkeletons.LoadData("runner");
        _world.Step(200);
        Assert.Equal("", _unit.CurrentAnimation(0));
        _unit.Play(0, "attack");
        // Neither the end of the old animations nor the start of the new one was recorded, so the
        // listeners are gone, too.
        Assert.Empty(_events);
    }

    [Fact]
    public void ShootingWhileRunningOnlyMovesAnArm()
    {
        var running = TestSkeletons.Create("rezidu");
        var shooting = TestSkeletons.Create("rezidu");
        running.Play(0, "run", loop: true);
        shooting.Play(0, "run", loop: true);
        _world.Step(10);
        shooting.Play(1, "shoot_a");
        _world.Step(6);
        // Both units have run for the same 16 frames, so a foot that the upper track leaves alone
        // is at exactly the same position.
        Assert.Equal(running.Part("footFront")!.Position, shooting.Part("footFront")!.Position);
        Assert.True(Vector2.Distance(running.Part("weapon")!.Tip, shooting.Part("weapon")!.Tip) > 0.3f);
        // A direction with X above 0.99 is within about 8° of horizontal.
        Assert.True(shooting.Part("lowerArmFront")!.Direction.X > 0.99f);
    }
}
