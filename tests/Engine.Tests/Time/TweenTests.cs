/*
 * Checks when tweens start, complete, stop and rewind, and which values they leave behind. The
 * tests step a TestWorld at 60 frames per second, so a tween of one second takes 60 frames, and
 * most use linear easing to make values in between easy to calculate. Callbacks write to _log, and
 * TakeLog returns and empties it. Several tests step a few frames more than a tween needs, so that
 * only the final state counts.
 */
using System.Numerics;

namespace Eightfold.Engine.Tests.Time;

public class TweenTests
{
    private readonly List<string> _log = [];

    private string TakeLog()
    {
        var log = string.Join(", ", _log);
        _log.Clear();
        return log;
    }

    /// <summary>
    /// Moves the owner to x = 10 and logs both ends of the tween under its name, which KillTweens
    /// also uses to find it.
    /// </summary>
    private Tween Move(SceneObject owner, string name, float seconds = 1) =>
        owner.Transform.MoveTo(new(10, 0, 0), seconds).Ease(Ease.Linear).Named(name)
            .OnStart(() => _log.Add($"{name} starts")).OnComplete(() => _log.Add($"{name} completes"));

    [Fact]
    public void DeactivationCompletesFiniteTweensAndKillsEndlessOnes()
    {
        using var world = new TestWorld();
        var owner = new SceneObject("owner");
        var finite = Move(owner, "finite");
        var endless = owner.Transform.ScaleTo(2, 1).Ease(Ease.Linear).Loop(yoyo: true).OnComplete(() => _log.Add("never"));
        world.Step(30);
        Assert.Equal((5, 1.5f), (Round(owner.Transform.Position.X), Round(owner.Transform.LocalScale.X)));
        // The finite tween jumps to its end and reports completion. The endless one has no end to
        // jump to, so it stops at 1.5, where 30 of 60 frames have brought it, and its callback is
        // not called.
        owner.ActiveSelf = false;
        Assert.Equal("finite starts, finite completes", TakeLog());
        Assert.Equal((10, 1.5f), (owner.Transform.Position.X, Round(owner.Transform.LocalScale.X)));
        Assert.False(finite.IsPlaying || endless.IsPlaying);

        // Tweens of inactive objects complete immediately.
        owner.Transform.Position = default;
        // The delay of 3 s is skipped too: one frame is enough.
        Move(owner, "hidden").Delay(3);
        world.Step();
        Assert.Equal(("hidden starts, hidden completes", 10), (TakeLog(), owner.Transform.Position.X));
    }

    [Fact]
    public void KilledTweenNeverCompletes()
    {
        using var world = new TestWorld();
        var (a, b) = (new SceneObject("a"), new SceneObject("b"));
        foreach (var owner in (SceneObject[])[a, b])
        {
            Move(owner, "x");
            Move(owner, "y");
        }
        world.Step(2);
        // Drops the start entries, so that the next check sees completions only.
        TakeLog();
        a.KillTweens("x");
        world.Step(60);
        // The single "y completes" belongs to a, the pair to b: killing by name affects neither
        // a's other tween nor the tween of the same name on b.
        Assert.Equal("y completes, x completes, y completes", TakeLog());

        // Destroying the object or changing the scene kills its tweens, without completing them.
        Move(a, "x");
        Move(b, "x");
        var kept = new SceneObject("kept");
        kept.PersistAcrossScenes();
        Move(kept, "curtain");
        world.Step();
        a.Destroy();
        // Loading a scene removes b but not the persistent object, whose tween runs to its end
        // within the 70 frames.
        World.Scenes.Load("next", () => { });
        world.Step(70);
        Assert.Equal("x starts, x starts, curtain starts, curtain completes", TakeLog());
    }

    [Fact]
    public void SequenceCanBeExtendedWhileItRunsAndCanLoop()
    {
        using var world = new TestWorld();
        var owner = new SceneObject("owner");
        var sequence = owner.Sequence().Then(Move(owner, "there", 0.1f)).Then(() => _log.Add("call"));
        world.Step(4);
        // The sequence is extended in frame 4, while its first step still needs 2 of its 6 frames.
        // Wait and way back then take 6 frames each, which makes the 12 stepped below.
        sequence.ThenWait(0.1f).Then(owner.Transform.MoveTo(default, 0.1f).OnComplete(() => _log.Add("back")));
        world.Step(2);
        Assert.Equal(("there starts, there completes, call", 10), (TakeLog(), owner.Transform.Position.X));
        world.Step(12);
        Assert.Equal(("back", 0, false), (TakeLog(), owner.Transform.Position.X, sequence.IsPlaying));
        // Adding a step to a finished sequence makes it run again, but only the new step is
        // played.
        sequence.Then(() => _log.Add("more"));
        world.Step(2);
        Assert.Equal("more", TakeLog());

        // One pass takes 18 frames, so 40 are enough for two.
        sequence.Loop(2);
        sequence.Restart();
        world.Step(40);
        Assert.Equal("there starts, there completes, call, back, more, there starts, there completes, call, back, more", TakeLog());
    }

    [Fact]
    public void TweenCanBeReversedAndRestarted()
    {
        using var world = new TestWorld();
        var panel = new SceneObject("panel");
        World.Time.Scale.Request("pause", 0);
        // From(0) applies the start value at once, before any frame. InRealTime is needed because
        // the time scale is 0.
        var open = panel.Transform.ScaleTo(1, 0.5f).Ease(Ease.OutBack).From(0).InRealTime().OnComplete(() => _log.Add("open"));
        Assert.Equal(0, panel.Transform.LocalScale.X);
        world.Step(31);
        Assert.Equal(("open", 1, 0.5f), (TakeLog(), panel.Transform.LocalScale.X, open.Duration));
        open.PlayBackward();
        world.Step(10);
        open.PlayForward();
        world.Step(5);
        // From the end at 30 frames, the tween went back to 20 and forward to 25, so 31 frames are
        // enough to reach the start. Arriving there must not call OnComplete.
        open.PlayBackward();
        world.Step(31);
        Assert.Equal(("", 0, false), (TakeLog(), panel.Transform.LocalScale.X, open.IsPlaying));
        open.Restart();
        world.Step(31);
        Assert.Equal(("open", 1), (TakeLog(), panel.Transform.LocalScale.X));
    }

    [Fact]
    public void TurnToTakesTheShortestWayAndTurnByTheFullAngle()
    {
        using var world = new TestWorld();
        var wheel = new SceneObject("wheel").Transform;
        wheel.LocalEuler = new(0, 0, 350);
        wheel.RotateTo(new(0, 0, 20), 0.5f).Ease(Ease.Linear);
        world.Step(15);
        // The short way from 350 to 20 degrees is +30. Half of it leads to 365, which is 5. The
        // long way would be at 185 by now.
        Assert.Equal(5, wheel.LocalEuler.Z, 0.01f);
        world.Step(20);
        var turned = 0f;
        wheel.RotateBy(new(0, 0, 720), 1).Ease(Ease.Linear);
        for (var (i, before) = (0, 20f); i < 65; i++, before = wheel.LocalEuler.Z)
        {
            world.Step();
            // The remainder lies between -180 and 180 and so removes the jump at a full turn: from
            // 356 to 8 is a difference of -348, which counts as the 12 degrees turned per frame.
            turned += MathF.IEEERemainder(wheel.LocalEuler.Z - before, 360);
        }
        Assert.Equal(720, turned, 0.1f);
    }

    [Fact]
    public void ShakeKeepsOtherMovementsAndLeavesNoOffset()
    {
        using var world = new TestWorld();
        var target = new SceneObject("thing").Transform;
        var shake = target.Shake(new(1, 1, 0), 1);
        world.Step(10);
        Assert.NotEqual(0, target.Position.X);
        target.Position += new Vector3(5, 0, 0);
        // Ending the shake must remove only its own offset, not put back the position from before
        // it, or the 5 units moved meanwhile would be lost.
        shake.Kill();
        Assert.Equal(5, target.Position.X, 0.0001f);
        shake.Restart();
        world.Step(10);
        shake.Rewind();
        Assert.Equal(5, target.Position.X, 0.0001f);
    }

    /// <summary>
    /// Hides the small float errors of summed frame times, so that values can be compared exactly.
    /// </summary>
    private static float Round(float value) => MathF.Round(value, 3);
}
