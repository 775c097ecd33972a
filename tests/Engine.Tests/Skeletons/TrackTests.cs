/*
 * Checks how a skeleton's tracks play, queue, replace and clear animations, and in which order
 * their notices arrive. The constructor makes one unit and has Listen write its notices as text
 * into _heard. Tests then advance the world, where 60 steps are one second, and compare the whole
 * list, so that a missing, extra or misplaced notice fails. Disposal also demands that the world
 * has no complaints.
 */
using System.Numerics;

namespace Eightfold.Engine.Tests;

public sealed class TrackTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly Skeleton _unit;
    private readonly List<string> _heard = [];

    public TrackTests()
    {
        _unit = Figures.Make("vuru");
        Listen(_unit, _heard);
    }

    public void Dispose()
    {
        // The world goes first, so that a failed assertion can't leave it undisposed.
        _world.Dispose();
        Assert.Empty(_world.Complaints);
    }

    private static void Listen(Skeleton unit, List<string> heard)
    {
        unit.Started.Add(entry => heard.Add($"start {entry.Name}"));
        unit.EventReached.Add(what => heard.Add($"{what.Name} of {what.Entry.Name}"));
        unit.Completed.Add(entry => heard.Add($"complete {entry.Name}"));
        unit.Ended.Add(entry => heard.Add($"end {entry.Name}"));
    }

    [Fact]
    public void AnAttackTellsItsWholeStoryOnce()
    {
        var attack = _unit.Set(1, "attack_a");
        _world.Step(60);
        // There is no end notice yet, because completing doesn't take an animation off its track.
        Assert.Equal(
            ["start attack_a", "hit_on of attack_a", "hitstop of attack_a", "hit_off of attack_a", "cancel_anim of attack_a", "complete attack_a"],
            _heard);
        // The animation holds its last pose until it is cleared.
        Assert.Same(attack, _unit.Current(1));
        var blade = _unit.Part("weapon")!.Tip;
        _world.Step(30);
        Assert.Equal(blade, _unit.Part("weapon")!.Tip);
        _unit.Clear(attack);
        Assert.Equal("end attack_a", _heard[^1]);
    }

    /// <summary>Units restart the same animations again and again in a fight, even while these are playing.</summary>
    [Fact]
    public void PlayingOnLeavesNothingToCollect()
    {
        // A unit of its own, because the listeners of _unit build strings, which would be counted
        // as garbage.
        var unit = Figures.Make("vuru");
        unit.Completed.Add(unit.Clear);
        Assert.Equal(0, Garbage.Of(() =>
        {
            foreach (var name in (ReadOnlySpan<string>)["hit_a", "hit_a", "attack_a"])
            {
                unit.Set(0, name);
                unit.Queue(0, "idle", loop: true);
                _world.Step(7);
            }
        }));
    }

    [Fact]
    public void AnotherAnimationInTheEndNoticeGivesWayToTheOneThatWasAskedFor()
    {
        _unit.Ended.Add(entry =>
        {
            // The end of walk arrives here as well, and would start walk again without this check.
            if (entry.Name != "idle") return;
            Assert.Null(_unit.Current(0));
            _unit.Set(0, "walk", loop: true);
            Assert.Equal("walk", _unit.CurrentAnimation(0));
        });
        _unit.Set(0, "idle", loop: true);
        _unit.Set(0, "run", loop: true);
        // walk starts inside the end notice of idle, before Set gets to run, so run has to end it
        // first.
        Assert.Equal(["start idle", "end idle", "start walk", "end walk", "start run"], _heard);
        Assert.Equal("run", _unit.CurrentAnimation(0));
    }

    [Fact]
    public void WhoClearsInACompleteNoticeIsHeardAfterIt()
    {
        // This listener stands between the two lists. Clearing here must not let the second list
        // hear the end before the completion.
        _unit.Completed.Add(entry => _unit.Clear(entry));
        var later = new List<string>();
        Listen(_unit, later);
        _unit.Set(2, "hit_a");
        _unit.Queue(2, "idle");
        _heard.Clear();
        later.Clear();
        _world.Step((int)MathF.Round(_unit.Length("hit_a") * 60));
        Assert.Equal(["freeze of hit_a", "complete hit_a", "end hit_a"], _heard);
        Assert.Equal(_heard, later);
        _world.Step(30);
        // Clearing hit_a has also dropped the idle queued behind it.
        Assert.Equal("", _unit.CurrentAnimation(2));
    }

    [Fact]
    public void WhatIsQueuedBehindALoopWaitsForTheEndOfItsRound()
    {
        var run = _unit.Set(0, "run", loop: true);
        _world.Step(30);
        // The delay is two frames, in seconds. The change comes 20 frames after this call, and run
        // has begun another round by then, hence its foot_step after completing.
        var idle = _unit.Queue(0, "idle", loop: true, delay: 2 / 60f);
        Assert.Same(idle, run.Next);
        _heard.Clear();
        _world.Step(19);
        Assert.Equal("run", _unit.CurrentAnimation(0));
        _world.Step(1);
        Assert.Equal(["foot_step of run", "complete run", "foot_step of run", "end run", "start idle"], _heard);
        Assert.Equal(0, idle.Time, 0.001f);
    }

    [Fact]
    public void EveryListenerHearsOneNoticeBeforeAnybodyHearsTheNext()
    {
        var order = new List<string>();
        _unit.Started.Add(entry =>
        {
            order.Add($"first: {entry.Name}");
            // run gets its own track and is started while idle's notice is still going round, so
            // its notice has to wait for the second listener.
            if (entry.Name == "idle") _unit.Set(1, "run");
        });
        _unit.Started.Add(entry => order.Add($"second: {entry.Name}"));
        _unit.Set(0, "idle");
        Assert.Equal(["first: idle", "second: idle", "first: run", "second: run"], order);
    }

    [Fact]
    public void AnAnimationThatIsMissingCompletesSoThatNobodyWaitsForever()
    {
        var skill = _unit.Set(2, "");
        Assert.Equal(0, _unit.Length(""));
        _world.Step();
        Assert.Equal("complete ", _heard[^1]);
        _unit.Set(2, "attack_a");
        Assert.Equal("end ", _heard[^2]);
        // This entry has already been replaced, so clearing it must not touch attack_a.
        _unit.Clear(skill);
        Assert.Equal("attack_a", _unit.CurrentAnimation(2));
    }

    [Fact]
    public void NewDataBeginsInSilence()
    {
        _unit.Set(0, "idle", loop: true);
        _unit.Queue(0, "run");
        _heard.Clear();
        _unit.Data = Figures.Get("runner");
        _world.Step(200);
        Assert.Equal("", _unit.CurrentAnimation(0));
        // Neither the loss of idle and run nor this new start may reach the listeners added before
        // the data changed.
        _unit.Set(0, "attack");
        Assert.Empty(_heard);
    }

    [Fact]
    public void AShotMovesOneArmOfARunner()
    {
        var still = Figures.Make("rezidu");
        var shooter = Figures.Make("rezidu");
        still.Set(0, "run", loop: true);
        shooter.Set(0, "run", loop: true);
        _world.Step(10);
        // Both units have run equally long, so any difference below comes from the shot alone.
        shooter.Set(1, "shoot_a");
        _world.Step(6);
        Assert.Equal(still.Part("footFront")!.Position, shooter.Part("footFront")!.Position);
        Assert.True(Vector2.Distance(still.Part("weapon")!.Tip, shooter.Part("weapon")!.Tip) > 0.3f);
        Assert.True(shooter.Part("lowerArmFront")!.Axis.X > 0.99f);
    }
}
