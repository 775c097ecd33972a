using System.Numerics;

namespace Eightfold.Engine.Tests.Time;

public class TweenTests
{
    private readonly List<string> _told = [];

    private string Hear()
    {
        var told = string.Join(", ", _told);
        _told.Clear();
        return told;
    }

    private Tween Move(SceneObject owner, string name, float seconds = 1) =>
        owner.Transform.MoveTo(new(10, 0, 0), seconds).Ease(Ease.Linear).Named(name)
            .OnStart(() => _told.Add($"{name} starts")).OnComplete(() => _told.Add($"{name} completes"));

    [Fact]
    public void HidingCompletesTheFiniteAndKillsTheEndless()
    {
        using var world = new TestWorld();
        var owner = new SceneObject("owner");
        var finite = Move(owner, "finite");
        var endless = owner.Transform.ScaleTo(2, 1).Ease(Ease.Linear).Loop(yoyo: true).OnComplete(() => _told.Add("never"));
        world.Step(30);
        Assert.Equal((5, 1.5f), (Round(owner.Transform.Position.X), Round(owner.Transform.LocalScale.X)));
        owner.ActiveSelf = false;
        Assert.Equal("finite starts, finite completes", Hear());
        Assert.Equal((10, 1.5f), (owner.Transform.Position.X, Round(owner.Transform.LocalScale.X)));
        Assert.False(finite.IsPlaying || endless.IsPlaying);

        // Tweens of inactive objects complete immediately.
        owner.Transform.Position = default;
        Move(owner, "hidden").Delay(3);
        world.Step();
        Assert.Equal(("hidden starts, hidden completes", 10), (Hear(), owner.Transform.Position.X));
    }

    [Fact]
    public void AKilledTweenNeverCompletes()
    {
        using var world = new TestWorld();
        var (a, b) = (new SceneObject("a"), new SceneObject("b"));
        foreach (var owner in (SceneObject[])[a, b])
        {
            Move(owner, "x");
            Move(owner, "y");
        }
        world.Step(2);
        Hear();
        a.KillTweens("x");
        world.Step(60);
        Assert.Equal("y completes, x completes, y completes", Hear());

        // Destroying the object or changing the scene kills its tweens, without completing them.
        Move(a, "x");
        Move(b, "x");
        var kept = new SceneObject("kept");
        kept.PersistAcrossScenes();
        Move(kept, "curtain");
        world.Step();
        a.Destroy();
        World.Scenes.Load("next", () => { });
        world.Step(70);
        Assert.Equal("x starts, x starts, curtain starts, curtain completes", Hear());
    }

    [Fact]
    public void ASequenceGrowsWhileItRunsAndLoops()
    {
        using var world = new TestWorld();
        var owner = new SceneObject("owner");
        var sequence = owner.Sequence().Then(Move(owner, "there", 0.1f)).Then(() => _told.Add("call"));
        world.Step(4);
        sequence.ThenWait(0.1f).Then(owner.Transform.MoveTo(default, 0.1f).OnComplete(() => _told.Add("back")));
        world.Step(2);
        Assert.Equal(("there starts, there completes, call", 10), (Hear(), owner.Transform.Position.X));
        world.Step(12);
        Assert.Equal(("back", 0, false), (Hear(), owner.Transform.Position.X, sequence.IsPlaying));
        sequence.Then(() => _told.Add("more"));
        world.Step(2);
        Assert.Equal("more", Hear());

        sequence.Loop(2);
        sequence.Restart();
        world.Step(40);
        Assert.Equal("there starts, there completes, call, back, more, there starts, there completes, call, back, more", Hear());
    }

    [Fact]
    public void APanelOpensClosesAndOpensAgain()
    {
        using var world = new TestWorld();
        var panel = new SceneObject("panel");
        World.Time.Scale.Request("pause", 0);
        var open = panel.Transform.ScaleTo(1, 0.5f).Ease(Ease.OutBack).From(0).InRealTime().OnComplete(() => _told.Add("open"));
        Assert.Equal(0, panel.Transform.LocalScale.X);
        world.Step(31);
        Assert.Equal(("open", 1, 0.5f), (Hear(), panel.Transform.LocalScale.X, open.Duration));
        open.PlayBackward();
        world.Step(10);
        open.PlayForward();
        world.Step(5);
        open.PlayBackward();
        world.Step(31);
        Assert.Equal(("", 0, false), (Hear(), panel.Transform.LocalScale.X, open.IsPlaying));
        open.Restart();
        world.Step(31);
        Assert.Equal(("open", 1), (Hear(), panel.Transform.LocalScale.X));
    }

    [Fact]
    public void TurnsGoTheShortWayOrAllTheWay()
    {
        using var world = new TestWorld();
        var wheel = new SceneObject("wheel").Transform;
        wheel.LocalEuler = new(0, 0, 350);
        wheel.TurnTo(new(0, 0, 20), 0.5f).Ease(Ease.Linear);
        world.Step(15);
        Assert.Equal(5, wheel.LocalEuler.Z, 0.01f);
        world.Step(20);
        var turned = 0f;
        wheel.TurnBy(new(0, 0, 720), 1).Ease(Ease.Linear);
        for (var (i, before) = (0, 20f); i < 65; i++, before = wheel.LocalEuler.Z)
        {
            world.Step();
            turned += MathF.IEEERemainder(wheel.LocalEuler.Z - before, 360);
        }
        Assert.Equal(720, turned, 0.1f);
    }

    [Fact]
    public void AShakenThingGoesOnItsWayAndStandsStillAfterwards()
    {
        using var world = new TestWorld();
        var thing = new SceneObject("thing").Transform;
        var shake = thing.Shake(new(1, 1, 0), 1);
        world.Step(10);
        Assert.NotEqual(0, thing.Position.X);
        thing.Position += new Vector3(5, 0, 0);
        shake.Kill();
        Assert.Equal(5, thing.Position.X, 0.0001f);
        shake.Restart();
        world.Step(10);
        shake.Rewind();
        Assert.Equal(5, thing.Position.X, 0.0001f);
    }

    private static float Round(float value) => MathF.Round(value, 3);
}
