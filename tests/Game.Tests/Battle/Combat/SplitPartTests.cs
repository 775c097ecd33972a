/*
 * Checks the flight, bounces and landing of the half severed from a dead unit, and when corpse and
 * half vanish. One test assembles a severed part by hand and passes it wall hits directly; the
 * others kill an enemy made from a template and step the world until the wanted phase is reached.
 * They share the GameWorld of the test instance, which xUnit creates anew for each test and
 * disposes afterwards. The enemies get their fixed update from EnemyMover, so it has to be added
 * before the world is stepped.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Severed parts of dead units, which have their own skeleton.</summary>
public sealed class SplitPartTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>Each bounce applies a weaker impulse in the opposite direction.</summary>
    [Fact]
    public void SplitPartBouncesOffWallsAndStaysWhereItLands()
    {
        HeroBattle.Start("####################");
        var container = new SceneObject("part");
        var body = container.Add<RigidBody>(rigidBody => (rigidBody.GravityScale, rigidBody.IsRotationFrozen) = (1, true));
        container.Add<CircleCollider>(circle => circle.Radius = 0.2f);
        var figure = new SceneObject("figure", container.Transform);
        var skeleton = figure.Add<Skeleton>(skeleton => skeleton.Data = World.Assets.Get<SkeletonData>("sword"));
        // The launch happens on activation, as the velocity is checked right after it without a
        // step. So the part stays inactive until its animations, impulse, collision bridge and
        // position are set.
        container.ActiveSelf = false;
        var part = figure.Add<SeveredFigure>(part =>
        {
            (part.BackwardFlightAnimation, part.ForwardFlightAnimation) = ("knock_back", "knock_up");
            (part.BackwardLandingAnimation, part.ForwardLandingAnimation) = ("die", "die2");
            (part.LaunchImpulse, part.LaunchAngle) = (5, 90);
        });
        container.Add<SeveredFigureCollision>(bridge => bridge.Figure = part);
        container.Transform.Position = new Vector3(3, 6, 0);
        container.ActiveSelf = true;
        // At a launch angle of 90, the impulse of 5 shows up in full along +X, and the forward
        // animation is chosen.
        Assert.Equal((5, "knock_up"), (MathF.Round(body.Velocity.X, 3), skeleton.CurrentAnimation(0)));

        // A bounce has 0.4 times the strength of the impulse before it: 5 * 0.4 = 2 to the left
        // gives 5 - 2 = 3, then 2 * 0.4 = 0.8 to the right gives 3.8.
        part.OnBodyHit(new Hit(null!, default, -Vector2.UnitX, 0));
        Assert.Equal(3, body.Velocity.X, 3);
        part.OnBodyHit(new Hit(null!, default, Vector2.UnitX, 0));
        Assert.Equal(3.8f, body.Velocity.X, 3);

        // Landing turns the body kinematic, so gravity no longer moves it and the position must
        // stay exactly the same.
        _world.StepUntil(() => body.Kind == BodyKind.Kinematic);
        Assert.Equal("die2", skeleton.CurrentAnimation(0));
        var landingPosition = container.Transform.Position;
        _world.Step(30);
        Assert.Equal(landingPosition, container.Transform.Position);
    }

    /// <summary>
    /// The corpse stays until its severed upper half has landed, and both disappear together. The next life starts with
    /// a complete body.
    /// </summary>
    [Fact]
    public void CorpseStaysUntilSplitPartHasLanded()
    {
        World.Assets.Template("effects/battle")!.Create();
        var hero = HeroBattle.Start("####################").Hero;
        var unit = World.Assets.Template("enemy/sword")!.Create(hero.Transform.Position + new Vector3(1.5f, 0, 0), Quaternion.Identity).Get<EnemyController>()!;
        unit.OnSpawn();
        unit.SetAppearing(false);
        unit.Object.Add<EnemyMover>(enemyMover => enemyMover.Unit = unit);
        unit.KnockBack(HitWeight.Heavy, pushesLeft: false);
        unit.OnDead(Vector3.UnitX);
        _world.StepUntil(() => unit.IsPartFalling);
        var part = unit.SplitPart!;
        var upperHalf = part.Figure!.Object.Get<Skeleton>()!;
        // The two skeletons complement each other: the corpse hides the head and keeps the hips,
        // the severed half does the reverse.
        Assert.Equal((false, true), (unit.SkeletonAnimation.Part("head")!.Visible, unit.SkeletonAnimation.Part("hips")!.Visible));
        Assert.Equal((true, false), (upperHalf.Part("head")!.Visible, upperHalf.Part("hips")!.Visible));
        // It flies head first from the beginning.
        var rotation = part.Figure.Transform.LocalRotation;
        _world.Step();
        Assert.Equal(rotation, part.Figure.Transform.LocalRotation);
        // Makes the upper half land long after the rest.
        part.Transform.Position += new Vector3(0, 60, 0);
        _world.StepUntil(() => unit.IsWaitingForSeveredPart);
        _world.StepUntil(() => !unit.IsPartFalling);
        Assert.Equal("half_lie_back", upperHalf.CurrentAnimation(0));
        _world.Step(30);
        Assert.True(unit.Object.IsActive);
        _world.Step(60 * 3);
        Assert.Equal((false, false), (unit.Object.IsActive, part.Object.IsActive));

        // The same object is reused with its head still hidden by the split, so OnSpawn has to
        // show it again.
        unit.Object.ActiveSelf = true;
        unit.OnSpawn();
        unit.SetFacingLeft(true);
        Assert.True(unit.SkeletonAnimation.Part("head")!.Visible);
        Assert.Equal(UtilityGame.FacingLeftRotation, unit.Transform.Rotation);
    }

    /// <summary>The corpse lies at the edge of a hole, into which its upper half has fallen.</summary>
    [Fact]
    public void CorpseDisappearsAfterSplitPartFellIntoHole()
    {
        World.Assets.Template("effects/battle")!.Create();
        // Eight solid cells, then the hole. The enemy stands near the edge and is pushed right,
        // towards it.
        HeroBattle.Start("########............");
        var position = new Vector3(8, HeroBattle.CellSize + UnitMovement.SkinWidth, 0);
        var unit = World.Assets.Template("enemy/sword")!.Create(position, Quaternion.Identity).Get<EnemyController>()!;
        unit.OnSpawn();
        unit.SetAppearing(false);
        unit.Object.Add<EnemyMover>(enemyMover => enemyMover.Unit = unit);
        unit.KnockBack(HitWeight.Light, pushesLeft: false);
        unit.OnDead(Vector3.UnitX);
        _world.StepUntil(() => unit.IsPartFalling);
        _world.Step(60 * 6);
        // The height above 0 shows that the corpse itself stayed on the ledge, so falling isn't
        // what removed it.
        Assert.Equal((false, true), (unit.Object.IsActive, unit.Position2D.Y > 0));
    }

    private sealed class EnemyMover : SceneComponent
    {
        public EnemyController Unit { get; set; } = null!;

        protected override void OnFixedStep() => Unit.FixedUpdateCharacter();
    }
}
