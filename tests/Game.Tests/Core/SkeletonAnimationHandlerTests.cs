/*
 * Checks that scenery animations loop, raise their events and pause while the hero is far away.
 * The objects are built from template text and run frame by frame, with footsteps or completed
 * loops counted to show whether an animation is advancing.
 */
using System.Numerics;

namespace Eightfold.Tests;

public class SkeletonAnimationHandlerTests
{
    [Fact]
    public void SceneryAnimationStopsFarFromHero()
    {
        using var world = new GameWorld();
        var hero = new SceneObject("hero").Transform;
        new SceneObject("camera").Add<CameraRig>(rig => rig.Target = hero);
        var scenery = Template.FromText("""<object name="thing"><Skeleton data="walker" /><SceneryAnimation animation="." /></object>""").Create()
            .Get<SceneryAnimation>()!;
        var footstepCount = 0;
        scenery.PlayAnimation("walk", loop: true, "foot_step", () => footstepCount++);
        world.Step(120);
        Assert.True(footstepCount > 0);

        // The positions 61 and 59 lie on either side of the distance at which the animation stops.
        hero.Teleport(new Vector3(61, 0, 0));
        world.Step();
        // The count is taken one frame after the jump, when the handler has had time to stop the
        // animation.
        var previousCount = footstepCount;
        world.Step(120);
        Assert.Equal(previousCount, footstepCount);
        Assert.False(scenery.Animation.IsActive);

        hero.Teleport(new Vector3(59, 0, 0));
        world.Step(120);
        Assert.True(footstepCount > previousCount);
    }

    [Fact]
    public void AnimationOfTemplateLoopsFromStart()
    {
        using var world = new GameWorld();
        var scenery = Template.FromText(
            """<object name="thing"><Skeleton data="crow" /><SceneryAnimation animation="." animationName="idle" /></object>""").Create()
            .Get<SceneryAnimation>()!;
        var loopCount = 0;
        scenery.Animation.Completed.Add(_ => loopCount++);
        // The extra second makes up for the cut fraction: a length of 1.5 seconds gives 2 whole
        // seconds, or 120 frames.
        world.Step(60 * (int)(scenery.Animation.GetLengthSeconds("idle") + 1));
        Assert.True(loopCount > 0);
    }
}
