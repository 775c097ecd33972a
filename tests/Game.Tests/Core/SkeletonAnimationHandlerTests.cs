using System.Numerics;

namespace Eightfold.Tests;

public class SkeletonAnimationHandlerTests
{
    [Fact]
    public void FarFromTheHeroSceneryRests()
    {
        using var world = new GameWorld();
        var hero = new SceneObject("hero").Transform;
        new SceneObject("camera").Add<CameraRig>(rig => rig.Target = hero);
        var thing = Template.FromText("""<object name="thing"><Skeleton data="walker" /><SkeletonAnimationHandler animation="." /></object>""").Create()
            .Get<SkeletonAnimationHandler>()!;
        var steps = 0;
        thing.PlayAnimation("walk", loop: true, "foot_step", () => steps++);
        world.Step(120);
        Assert.True(steps > 0);

        hero.Teleport(new Vector3(61, 0, 0));
        world.Step();
        var before = steps;
        world.Step(120);
        Assert.Equal(before, steps);
        Assert.False(thing.Animation.IsActive);

        hero.Teleport(new Vector3(59, 0, 0));
        world.Step(120);
        Assert.True(steps > before);
    }

    [Fact]
    public void WhatItsTemplateNamesGoesRoundFromTheBeginning()
    {
        using var world = new GameWorld();
        var thing = Template.FromText(
            """<object name="thing"><Skeleton data="crow" /><SkeletonAnimationHandler animation="." animationName="idle" /></object>""").Create()
            .Get<SkeletonAnimationHandler>()!;
        var rounds = 0;
        thing.Animation.Completed.Add(_ => rounds++);
        world.Step(60 * (int)(thing.Animation.Length("idle") + 1));
        Assert.True(rounds > 0);
    }
}
