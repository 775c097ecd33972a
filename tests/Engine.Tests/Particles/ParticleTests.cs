/*
 * Checks emission, parent and child emitters, and ground hits by stepping a TestWorld and counting
 * particles. The expected counts work out at 60 steps per second, so steps divided by 60 give the
 * simulated seconds. Every test creates its world first, since the scene objects and the static
 * World members depend on it.
 */
using System.Numerics;

namespace Eightfold.Engine.Tests.Particles;

public class ParticleTests
{
    /// <summary>
    /// Settings such as PlaysOnActivation must be in place when the emitter is activated, so they
    /// are passed through the callback of Add instead of being set afterwards.
    /// </summary>
    private static ParticleEmitter CreateEmitter(Action<ParticleEmitter> configure, string name = "emitter", Transform? parent = null) =>
        new SceneObject(name, parent).Add(configure);

    [Fact]
    public void EmitsByRateAndInBursts()
    {
        using var world = new TestWorld();
        var emitter = CreateEmitter(emitter => (emitter.Rate, emitter.Duration, emitter.Delay, emitter.ParticleLifetime, emitter.Bursts) =
            (60, 1, 0.5f, 10, [new ParticleBurst { Time = 0.25f, ParticleCount = 7, BurstsPerCycle = 3, Interval = 0.1f }]));
        world.Step(30);
        Assert.Equal(0, emitter.ParticleCount);
        // 12 steps at a rate of 60 give about 12 particles. Only 0.2 s have passed since the
        // delay, so the burst at 0.25 s is still to come.
        world.Step(12);
        Assert.InRange(emitter.ParticleCount, 11, 13);
        // The cycle of 1 s is over: 60 particles by rate plus 3 bursts of 7. They live for 10 s,
        // so the emitter is alive without playing.
        world.Step(60);
        Assert.InRange(emitter.ParticleCount, 60 + 21 - 1, 60 + 21 + 1);
        Assert.False(emitter.IsPlaying);
        Assert.True(emitter.IsAlive());
        world.Step(600);
        Assert.False(emitter.IsAlive());
    }

    [Fact]
    public void ChildEmittersPlayAndStopWithTheirParent()
    {
        using var world = new TestWorld();
        var parent = CreateEmitter(emitter => (emitter.PlaysOnActivation, emitter.Rate, emitter.Duration, emitter.ParticleLifetime) = (false, 60, 0.2f, 0.1f));
        var child = CreateEmitter(emitter => (emitter.PlaysOnActivation, emitter.Rate, emitter.Loops, emitter.ParticleLifetime) = (false, 60, true, 0.5f),
            "child", parent.Transform);
        world.Step(5);
        Assert.False(parent.IsAlive());

        parent.Play();
        // The parent's own particles are gone after 0.2 + 0.1 s, but the looping child still
        // counts for IsAlive.
        world.Step(60);
        Assert.False(parent.IsAlive(withChildren: false));
        Assert.True(parent.IsAlive());
        parent.Stop();
        // 20 steps are 0.33 s, less than the child's particle lifetime of 0.5 s.
        world.Step(20);
        Assert.True(parent.IsAlive(), "what flies lives on");
        parent.Restart();
        Assert.Equal(0, child.ParticleCount);
        world.Step(2);
        Assert.True(parent.ParticleCount > 0 && child.ParticleCount > 0);
        parent.Stop();
        parent.Clear();
        Assert.False(parent.IsAlive());

        parent.Play();
        world.Step(5);
        parent.Object.ActiveSelf = false;
        Assert.False(parent.IsAlive());
    }

    [Fact]
    public void GroundHitsAreReportedAndTriggerSubEmitters()
    {
        using var world = new TestWorld();
        var ground = new SceneObject("ground") { Layer = World.Collisions.Layers["Ground"] };
        // The box is 2 high, so its top lies at y = 0, 2 m below the rain.
        ground.Transform.Teleport(new Vector3(0, -1, 0));
        ground.Add<BoxCollider>(box => box.Size = new Vector2(40, 2));

        // Stays inactive until the splash child and the Landed handler exist, because activation
        // sets off the burst.
        var rainObject = new SceneObject("rain") { ActiveSelf = false };
        rainObject.Transform.Teleport(new Vector3(3, 2, 0));
        var splash = CreateEmitter(emitter => (emitter.PlaysOnActivation, emitter.ParticleLifetime, emitter.Speed) = (false, 5, 0), "splash",
            rainObject.Transform);
        var hits = new List<ParticleHit>();
        var rain = rainObject.Add<ParticleEmitter>(emitter =>
        {
            (emitter.Bursts, emitter.SpreadAngle, emitter.Speed, emitter.ParticleLifetime) = ([new ParticleBurst { ParticleCount = 5 }], 0, 0, 5);
            (emitter.GravityScale, emitter.CollidesWithGround, emitter.DiesOnGround) = (3, true, true);
            emitter.SubEmitters = [new SubEmitter { Trigger = ParticleEvent.Ground, Name = "splash", ParticleCount = 2 }];
        });
        rain.Landed += hits.Add;
        rainObject.ActiveSelf = true;
        // The fall takes about 0.37 s and particles live for 5 s, so after 2 s the rain is gone
        // through DiesOnGround, not age, and the 5 · 2 splashes are still there.
        world.Step(120);

        Assert.Equal(5, hits.Count);
        Assert.All(hits, hit =>
        {
            Assert.True(Vector2.Distance(new Vector2(3, 0), hit.Point) < 0.01f);
            Assert.Equal(Vector2.UnitY, hit.Normal);
            // v² = 2 · 3 g · 2 m
            Assert.Equal(-MathF.Sqrt(12 * 9.81f), hit.Velocity.Y, 0.5f);
        });
        Assert.Equal(0, rain.ParticleCount);
        Assert.Equal(10, splash.ParticleCount);
    }
}
