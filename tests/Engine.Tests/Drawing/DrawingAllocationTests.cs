/*
 * Fills a scene with many kinds of renderers, lets it run until its buffers have grown, and checks
 * that further steps produce no garbage. One object circles without end and carries the trail,
 * pictures and particle emitter, while the camera and the lightning follow it, so their geometry
 * has to be rebuilt during the measurement.
 */
using System.Numerics;

namespace Eightfold.Engine.Tests.Drawing;

public class DrawingAllocationTests
{
    /// <summary>
    /// Moves on a circle with a radius of 3 and swings between -90° and 90°, so that neither
    /// position nor rotation ever settles.
    /// </summary>
    private sealed class CirclingMovement : SceneComponent
    {
        protected internal override void OnFixedStep()
        {
            var (sin, cos) = MathF.SinCos((float)World.Time.Now * 5);
            Transform.Position = new Vector3(cos, sin, 0) * 3;
            Transform.LocalEuler = new Vector3(0, 0, sin * 90);
        }
    }

    [Fact]
    public void DrawingMovingObjectsDoesNotAllocate()
    {
        using var world = new TestWorld(new RecordingGraphics());
        var sprite = new Sprite("any", new Vector2(100, 50)) { Texture = new Texture(100, 64, 64), UvArea = new Area(0, 0, 1, 1), Border = new Vector4(10) };
        var runner = new SceneObject("runner");
        runner.Add<CirclingMovement>();
        runner.Add<Trail>();
        // The box's top is at -3.5, just below the circle's lowest point of -3, where falling
        // particles can reach it.
        var ground = new SceneObject("ground") { Layer = World.Collisions.Layers["Ground"] };
        ground.Transform.Teleport(new Vector3(0, -4, 0));
        ground.Add<BoxCollider>(box => box.Size = new Vector2(30, 1));

        var camera = new SceneObject("camera");
        camera.Add<Camera>().PostProcessingPasses.Add(new Material("grey"));
        camera.Add<CameraRig>(rig => (rig.Target, rig.LookAhead, rig.ChromaticAberration) = (runner.Transform, Vector2.One, 0.5f));
        // One picture per mode, so that the drawing code of each is measured.
        foreach (var mode in Enum.GetValues<ImageMode>())
            new SceneObject("picture", runner.Transform).Add<SpriteRenderer>(component =>
                (component.Sprite, component.Mode, component.FillAmount, component.Size) = (sprite, mode, 0.3f, new Vector2(3, 2)));
        new SceneObject("cloth").Add<DeformableSprite>(component =>
            (component.Sprite, component.WaveAmplitude, component.Material) = (sprite, 1, new Material("dissolve")));
        new SceneObject("cloud").Add<SpriteRenderer>(component => component.Sprite = sprite).Object.Add<ParallaxLayer>(layer => layer.Period = 5);
        // Needs the pictures above, as it looks up the first SpriteRenderer among the runner's
        // children.
        new SceneObject("mask").Add<SpriteMask>(mask => mask.Sprite = sprite).MaskedRenderers.Add(runner.GetInChildren<SpriteRenderer>()!);
        new SceneObject("bolt").Add<Lightning>(component => component.Target = runner.Transform);
        new SceneObject("line").Add<LineRenderer>(component => component.Points.AddRange([Vector2.Zero, Vector2.One, Vector2.UnitX]));
        new SceneObject("map").Add<Tilemap>(map => (map.Tiles, map.Map) = (World.Assets.Get<TileSet>("tiles/forest"), "##=#"));
        new SceneObject("sparks", runner.Transform).Add<ParticleEmitter>(component =>
        {
            (component.Sprite, component.Loops, component.Rate, component.RateOverDistance, component.CollidesWithGround) = (sprite, true, 200, 5, true);
            (component.GravityScale, component.Bursts, component.ColorOverLife) = (1, [new ParticleBurst()], Color.White);
        });
        // Long enough for every list to reach its final capacity.
        world.Step(600);
        // A renderer that throws is disabled and logged. Without this check, it would drop out of
        // the measurement unnoticed.
        Assert.Empty(world.LoggedProblems);

        // Setup and warm-up stay outside of the delegate, so only these 120 steps count.
        Assert.Equal(0, Garbage.Measure(() => world.Step(120)));
    }
}
