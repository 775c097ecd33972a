using System.Numerics;

namespace Eightfold.Tests;

/// <summary>A part of the dead that has a figure of its own.</summary>
public sealed class SplitPartTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>The second push of a wall is a share of the first, the other way.</summary>
    [Fact]
    public void ItSpringsBackFromAWallAndLiesWhereItComesDown()
    {
        HeroBattle.Begin("####################");
        var container = new SceneObject("part");
        var body = container.Add<LooseBody>(loose => (loose.GravityScale, loose.FreezeRotation) = (1, true));
        container.Add<CircleCollider>(circle => circle.Radius = 0.2f);
        var figure = new SceneObject("figure", container.Transform);
        var skeleton = figure.Add<Skeleton>(skeleton => skeleton.Data = World.Assets.Get<SkeletonData>("sword"));
        container.ActiveSelf = false;
        var part = figure.Add<OnTouchGroundChangeAnim>(part =>
        {
            (part.AnimStart, part.AnimStartForward) = ("knock_back", "knock_up");
            (part.AnimAfterTouchGround, part.AnimAfterTouchGroundForward) = ("die", "die2");
            (part.SplitPartForce, part.SplitPartForceAngle) = (5, 90);
        });
        container.Add<Physics2DBridgeAnimation>(bridge => bridge.Controller = part);
        container.Transform.Position = new Vector3(3, 6, 0);
        container.ActiveSelf = true;
        Assert.Equal((5, "knock_up"), (MathF.Round(body.Velocity.X, 3), skeleton.Playing(0)));

        part.MyOnHitBegin(new Hit(null!, default, -Vector2.UnitX, 0));
        Assert.Equal(3, body.Velocity.X, 3);
        part.MyOnHitBegin(new Hit(null!, default, Vector2.UnitX, 0));
        Assert.Equal(3.8f, body.Velocity.X, 3);

        _world.StepUntil(() => body.Kind == BodyKind.Kinematic);
        Assert.Equal("die2", skeleton.Playing(0));
        var place = container.Transform.Position;
        _world.Step(30);
        Assert.Equal(place, container.Transform.Position);
    }
}
