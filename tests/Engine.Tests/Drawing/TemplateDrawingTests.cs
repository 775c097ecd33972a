/*
 * Builds a scene from one large XML template, runs it for a few frames and checks that the text
 * became the right objects and values. The template covers cameras, sprites, trails, parallax,
 * tilemaps and particles. Attributes without an assertion of their own are only covered by the
 * check that nothing was logged, so a new one needs an assertion if its value matters.
 */
using System.Numerics;

namespace Eightfold.Engine.Tests.Drawing;

public class TemplateDrawingTests
{
    [Fact]
    public void TemplatesCanDefineSpritesEffectsAndCameras()
    {
        using var world = new TestWorld();
        var battle = Template.FromText("""
            <object name="battle">
              <object name="camera">
                <Camera background="#102030" />
                <CameraRig target="hero" offset="0 2.5" left="-20" right="60">
                  <cinematic><stops><item target="hero" moveSeconds="0.5" holdSeconds="2" zoom="1.4" /></stops></cinematic>
                </CameraRig>
              </object>
              <object name="hero">
                <SpriteRenderer sprite="fx/star" color="#FF4D4D" sortingLayer="Player" order="3" material="grey" additive="true" />
                <Trail pointLifetime="0.4" widthOverLength="0 1, 1 0" colorOverLength="0 #fff, 1 #fff0" />
              </object>
              <object name="sky"><ParallaxLayer parallaxFactor="0.9 0.5" scrollVelocity="0.2 0" /></object>
              <object name="ground" position="-5 -5">
                <Tilemap tiles="tiles/forest"><map>
                  ..===..
                  ##.../#
                  ##~~###
                </map></Tilemap>
              </object>
              <object name="sparks">
                <ParticleEmitter sprites="fx/spark, fx/shard" rate="20" particleLifetime="0.3 0.6" speed="2 4" shape="circle" loops="true"
                                 randomColors="0 #FF4D4D, 1 #FFD06A" colorOverLife="0 #fff, 1 #fff0" sizeOverLife="0 1, 1 0" collidesWithGround="true">
                  <burst time="0.1" particleCount="3 5" />
                  <burst time="0.4" particleCount="8" burstsPerCycle="2" />
                  <subEmitter trigger="Ground" name="splash" particleCount="2" />
                </ParticleEmitter>
                <object name="splash"><ParticleEmitter playsOnActivation="false" /></object>
              </object>
            </object>
            """).Create();
        world.Step(5);

        Assert.Empty(world.LoggedProblems);
        var rig = battle.Child("camera")!.Get<CameraRig>()!;
        // The rig names its target before the hero is declared, so the reference must also resolve
        // to an object further down.
        Assert.Equal((battle.Child("hero")!.Transform, 60f), (rig.Target, rig.Right));
        Assert.Equal(1.4f, Assert.Single(rig.Cinematic.Stops).Zoom);
        var sprite = battle.Child("hero")!.Get<SpriteRenderer>()!;
        Assert.Equal(("Player", "grey"), (sprite.SortingLayer.Name, sprite.Material!.ShaderName));
        var map = battle.Child("ground")!.Get<Tilemap>()!;
        // Line breaks and indentation around the map text must not count as cells, which leaves 7
        // columns and 3 rows.
        Assert.Equal((7, 3), (map.Width, map.Height));
        // Rows count from the bottom, so row 2 is the first line of the map, ..===.., and column 3
        // is the middle of its platform.
        Assert.Equal("tiles/forest/platform_middle", map.SpriteAt(3, 2)!.Name);
        var sparks = battle.Child("sparks")!.Get<ParticleEmitter>()!;
        Assert.Equal((2, 2, new MinMax(3, 5)), (sparks.Sprites.Length, sparks.Bursts.Length, sparks.Bursts[0].ParticleCount));
        // The template sets no extent, so this is the value that the emitter has without one.
        Assert.Equal(new Vector2(1), sparks.Extent);
    }
}
