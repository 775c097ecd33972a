/*
 * Throws, drops and kills a hero in a simulated world and checks where he and his figure end up.
 * xUnit creates a new instance for each test case, so the constructor builds a fresh world and
 * map, then steps until the hero can be controlled. A test then applies an effect, a throw or a
 * new position, advances the world by a number of steps, and compares state and coordinates.
 * Nothing moves between steps, so the step counts decide which phase of a flight is observed.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Flight, bounces and landing of thrown units, and the position of corpses.</summary>
public sealed class FallTests : IDisposable
{
    /// <summary>
    /// The initializer runs before the constructor body, so the world exists by the time a battle
    /// is started in it. Dispose ends it after the test case.
    /// </summary>
    private readonly GameWorld _world = new();
    private readonly PlayerController _hero;

    public FallTests()
    {
        // The hero starts at column 4 of an open room whose wall is column 7. Tests that place him
        // near the wall rely on that column, so changing the map means changing their numbers as
        // well.
        _hero = HeroBattle.Start("""
            .......#
            .......#
            .......#
            .......#
            ########
            """, column: 4).Hero;
        _world.StepUntil(() => _hero.State.IsControlled);
    }

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData("effect_type KnockBackInArc value 0.2 duration 0.2")]
    [InlineData("effect_type KnockBack value 0.4 duration 0.5")]
    [InlineData("effect_type ThrowAtAngle value 0 duration 0.4")]
    [InlineData("effect_type KnockUp value 0.2 duration 0.2")]
    public void ThrownHeroGetsUpAndCanAct(string effect)
    {
        // The hero faces away from the wall.
        _hero.SetFacingLeft(true);
        _hero.EffectManager.AddEffect(Effects.Parse(effect), Guid.NewGuid());
        _world.Step(2);
        // A push along the ground leaves him grounded and a lift may not move him sideways, so
        // either leaving the ground or moving is enough proof that the effect worked.
        Assert.False(_hero.State.IsGrounded && _hero.Movement.LastMovement == Vector2.Zero, "nothing threw him");
        _world.Step(240);
        // All three flags are compared in one tuple, so a failure shows the whole state. The dash
        // below then proves that input is accepted again as well.
        Assert.Equal((true, false, false), (_hero.State.IsGrounded, _hero.Movement.IsFalling, _hero.IsStunned()));
        _world.Input.Hold(Key.X);
        _world.Step(3);
        Assert.True(_hero.PlayerState.IsDashing);
    }

    /// <summary>The hit shakes his figure while it is still tilted.</summary>
    [Fact]
    public void HitBeforeLandingDoesNotDisplaceFigure()
    {
        var figure = _hero.Links.AnimationContainer;
        _hero.HitReaction.Throw(new Vector2(0.05f, 0.25f), pushesLeft: true);
        // Waits for the descent below height 2, so that the shake starts late in the flight and is
        // still running around the landing.
        _world.StepUntil(() => _hero.Movement.Velocity.Y < 0 && _hero.Position2D.Y < 2);
        figure.Get<HitFeedback>()!.Shake(HitWeight.Heavy);
        _world.StepUntil(() => _hero.HitReaction.IsOver);
        // The extra steps let the shake and the tilt finish. Only then must the figure be back at
        // its local origin.
        _world.Step(60);
        Assert.InRange(figure.Transform.LocalPosition.Length(), 0, 0.001f);
    }

    /// <summary>A hero who hits a wall turns round, loses speed and ends up lying on the ground.</summary>
    [Fact]
    public void ThrownHeroBouncesOffWall()
    {
        _hero.HitReaction.Throw(new Vector2(0.2f, 0.2f), pushesLeft: false);
        var (maxX, wasFacingLeft) = (0f, _hero.State.IsFacingLeft);
        // The loop ends at landing, or after 60 frames at the latest. Throw has to lift him at
        // once: if he were still grounded here, maxX would stay 0 and the range check below would
        // fail.
        for (var frame = 0; frame < 60 && !_hero.State.IsGrounded; frame++)
        {
            _world.Step();
            maxX = Math.Max(maxX, _hero.Transform.Position.X);
        }
        // maxX is the point where he met the wall. He must land at least 0.2 back from it, which
        // proves the bounce, but at most 3, which proves the lost speed.
        Assert.InRange(_hero.Transform.Position.X, maxX - 3, maxX - 0.2f);
        Assert.NotEqual(wasFacingLeft, _hero.State.IsFacingLeft);
        Assert.True(_hero.HitReaction.IsKnockedOffFeet);
    }

    /// <summary>Otherwise the hero would stay in the first frame of the appearance animation.</summary>
    [Fact]
    public void FrozenHeroThawsAfterFallIntoHole()
    {
        // The duration of 9 seconds is far longer than the steps this test runs, so the freeze
        // can't simply expire. If he is free at the end, the fall has ended it.
        _hero.EffectManager.AddEffect(Effects.Parse("effect_type Freeze duration 9"), Guid.NewGuid());
        _world.Step(30);
        _hero.SetPosition(_hero.Transform.Position with { Y = Holes.FallLimitY - 1 });
        new Holes().HandleFall(_hero);
        _world.Step(150);
        Assert.Equal((false, false), (_hero.PlayerState.IsAppearing, _hero.IsStunned()));
    }

    /// <summary>Enemies near the hole have to wait until the player can react to them.</summary>
    [Fact]
    public void HeroIsSafeAfterFallIntoHoleUntilAbleToAct()
    {
        var holes = new Holes();
        // This call comes while he stands on the ground, before the one below the limit that
        // counts as a fall.
        holes.HandleFall(_hero);
        _hero.SetPosition(_hero.Transform.Position with { Y = Holes.FallLimitY - 1 });
        holes.HandleFall(_hero);
        // The first check runs before any step, so the protection must already hold when
        // HandleFall returns. isFirst forces that check even if he isn't appearing yet. After it,
        // the flags are checked once per step until the appearance ends.
        for (var isFirst = true; isFirst || _hero.PlayerState.IsAppearing; isFirst = false, _world.Step())
            Assert.Equal((false, false), (_hero.CanTakeHits, _hero.CanBeTargeted));
        Assert.Equal((true, true), (_hero.CanTakeHits, _hero.CanBeTargeted));
    }

    [Fact]
    public void ForceCanBeDelayed()
    {
        _hero.Movement.AddImpulseAfter(new Vector2(0, 0.3f), delaySeconds: 0.5f);
        // The delay of 0.5 seconds lies between the two checks, at 25 and 35 steps. The first
        // proves that the impulse waits, the second that it arrives.
        _world.Step(25);
        Assert.True(_hero.State.IsGrounded);
        _world.Step(10);
        Assert.False(_hero.State.IsGrounded);
    }

    /// <summary>The body rotates around its centre. Close to a wall, the hero stays upright.</summary>
    [Theory]
    [InlineData(4.5f, true)]
    [InlineData(6.7f, false)]
    public void BodyRotatesOnlyWithEnoughSpace(float column, bool hasSpace)
    {
        // The wall begins at column 7, so 4.5 leaves 2.5 cells for the lying body, while 6.7
        // leaves only 0.3.
        _hero.SetPosition(_hero.Transform.Position with { X = column * HeroBattle.CellSize });
        var (position, center) = (_hero.Transform.Position, _hero.Middle);
        foreach (var isLeft in new[] { false, true })
        {
            _hero.SetFacingLeft(isLeft);
            Assert.Equal(hasSpace, _hero.Tilt.RotateUnit(-90));
            // The feet are 1.15 below the centre. Turning by -90 degrees swings them from (0,
            // -1.15) to (-1.15, 0) when he faces right, and to the mirrored (1.15, 0) when he
            // faces left. Without space RotateUnit returns false and must leave the position
            // exactly as it was.
            var feetOffset = _hero.Transform.Position - new Vector3(center, 0);
            if (hasSpace) Assert.Equal((isLeft ? 1.15f : -1.15f, 0f), (feetOffset.X, feetOffset.Y), Near);
            else Assert.Equal(position, _hero.Transform.Position);
            // Returning to upright succeeds even beside the wall and restores the starting
            // position. The second facing therefore starts from the same place, and the centre
            // measured before the loop stays valid.
            Assert.True(_hero.Tilt.RotateUnit(0));
            Assert.Equal(0, Vector3.Distance(position, _hero.Transform.Position), 0.001f);
        }

        static bool Near((float X, float Y) a, (float X, float Y) b) => MathF.Abs(a.X - b.X) + MathF.Abs(a.Y - b.Y) < 0.001f;
    }

    /// <summary>The corpse's angle depends on the ground below the whole body, not only below the feet. Revival resets it.</summary>
    [Theory]
    [InlineData(4, 0.707f)]
    [InlineData(2.6f, 0.35f)]
    public void CorpseAlignsWithSlope(float x, float expectedSlope)
    {
        // The slashes form a slope of 45 degrees that rises to the right over three columns.
        Template.FromText("""
            <object name="hill" position="1.28 1.28" layer="Ground" tag="ground">
              <Tilemap tiles="tiles/forest"><map>
                .../#
                ../##
                ./###
              </map></Tilemap>
              <TilemapCollider />
            </object>
            """).Create();
        // He is dropped from above the hill and gets 90 steps to settle before he dies.
        _hero.SetPosition(new Vector3(x, 6, 0));
        _world.Step(90);
        var skeleton = _hero.Links.AnimationContainer.Transform;
        _hero.OnDead(Vector3.UnitX);
        _world.Step(120);
        // The Y of the unit vector Right is the sine of the tilt: 0.707 is 45 degrees, with the
        // whole body on the slope, and 0.35 is about 20 degrees, with only part of it there. The
        // sign depends on the direction he lies in, so it is dropped.
        Assert.Equal(expectedSlope, MathF.Abs(skeleton.Right.Y), 0.15f);
        _hero.Revive();
        _world.Step(60);
        Assert.Equal((0, 0), (MathF.Round(skeleton.Right.Y, 1), MathF.Round(skeleton.LocalPosition.Length(), 1)));
    }

    /// <summary>Another hit may turn the corpse.</summary>
    [Fact]
    public void CorpseDoesNotOverlapWall()
    {
        var figure = _hero.Links.AnimationContainer.Transform;
        // He dies 0.6 from the wall, which is too close for a lying body. The check below wants
        // the figure at least 1.2 away, so it has to be moved and not just tilted.
        _hero.SetPosition(_hero.Transform.Position with { X = 7 * HeroBattle.CellSize - 0.6f });
        _hero.OnDead(Vector3.UnitX);
        _world.Step(120);
        var x = figure.Position.X;
        Assert.InRange(x, 0, 7 * HeroBattle.CellSize - 1.2f);
        _hero.TurnRound();
        Assert.Equal(x, figure.Position.X, 0.01f);
    }

    /// <summary>A hero who replaces one who died below a platform still counts as grounded. The hero must not return to the air below it.</summary>
    [Fact]
    public void HeroReturnsFromHoleToGround()
    {
        var (holes, ground) = (new Holes(), _hero.Transform.Position);
        holes.HandleFall(_hero);
        Template.FromText("""<object name="platform" position="4 6" layer="Platform"><BoxCollider size="8 0.2" /></object>""").Create();
        // No step runs between these calls, so the grounded flag still has its value from the
        // floor although he now hangs at 5.5, just below the platform at 6. This position must not
        // replace the earlier one as the place to return to.
        _hero.SetPosition(new Vector3(4, 5.5f, 0));
        holes.HandleFall(_hero);
        _hero.SetPosition(ground with { Y = Holes.FallLimitY - 1 });
        holes.HandleFall(_hero);
        // Compared without a step, so HandleFall itself has to put him back, at exactly the
        // position of the first call.
        Assert.Equal(ground, _hero.Transform.Position);
    }
}
