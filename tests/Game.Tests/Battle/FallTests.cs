using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Flight, bounces and landing of thrown units, and the position of corpses.</summary>
public sealed class FallTests : IDisposable
{
    private readonly GameWorld _world = new();
    private readonly PlayerController _hero;

    public FallTests()
    {
        _hero = HeroBattle.Begin("""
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
    [InlineData("effect_type KnockCurve value 0.2 duration 0.2")]
    [InlineData("effect_type KnockBack value 0.4 duration 0.5")]
    [InlineData("effect_type Force value 0 duration 0.4")]
    [InlineData("effect_type KnockUp value 0.2 duration 0.2")]
    public void WhoIsThrownGetsUpAgain(string effect)
    {
        // The hero faces away from the wall.
        _hero.SetPlayerFlip(true);
        _hero.EffectManager.AddEffect(Effects.Read(effect), Guid.NewGuid());
        _world.Step(2);
        Assert.False(_hero.State.IsGrounded && _hero.Movement.LastMoved == Vector2.Zero, "nothing threw him");
        _world.Step(240);
        Assert.Equal((true, false, false), (_hero.State.IsGrounded, _hero.Movement.IsFalling, _hero.IsStunned()));
        _world.Input.Hold(Key.X);
        _world.Step(3);
        Assert.True(_hero.PlayerState.IsDash);
    }

    /// <summary>A hero who hits a wall turns round, loses speed and ends up lying on the ground.</summary>
    [Fact]
    public void AWallThrowsHimBack()
    {
        _hero.HitReaction.Throw(new Vector2(0.2f, 0.2f), isLeft: false);
        var (farthest, isTurned) = (0f, _hero.State.IsFacingLeft);
        for (var frame = 0; frame < 60 && !_hero.State.IsGrounded; frame++)
        {
            _world.Step();
            farthest = Math.Max(farthest, _hero.Transform.Position.X);
        }
        Assert.InRange(_hero.Transform.Position.X, farthest - 3, farthest - 0.2f);
        Assert.NotEqual(isTurned, _hero.State.IsFacingLeft);
        Assert.True(_hero.HitReaction.IsDown);
    }

    [Fact]
    public void APushCanWait()
    {
        _hero.Movement.AddForceDelay(new Vector2(0, 0.3f), timeDelay: 0.5f);
        _world.Step(25);
        Assert.True(_hero.State.IsGrounded);
        _world.Step(10);
        Assert.False(_hero.State.IsGrounded);
    }

    /// <summary>The body rotates around its centre. Close to a wall, the hero stays upright.</summary>
    [Theory]
    [InlineData(4.5f, true)]
    [InlineData(6.7f, false)]
    public void ABodyTurnsWhereItHasRoom(float column, bool hasRoom)
    {
        _hero.SetPosition(_hero.Transform.Position with { X = column * HeroBattle.Cell });
        var (place, middle) = (_hero.Transform.Position, _hero.Middle);
        foreach (var isLeft in new[] { false, true })
        {
            _hero.SetPlayerFlip(isLeft);
            Assert.Equal(hasRoom, _hero.Tilt.RotateZ(-90));
            var feet = _hero.Transform.Position - new Vector3(middle, 0);
            if (hasRoom) Assert.Equal((isLeft ? 1.15f : -1.15f, 0f), (feet.X, feet.Y), Near);
            else Assert.Equal(place, _hero.Transform.Position);
            Assert.True(_hero.Tilt.RotateZ(0));
            Assert.Equal(0, Vector3.Distance(place, _hero.Transform.Position), 0.001f);
        }

        static bool Near((float X, float Y) a, (float X, float Y) b) => MathF.Abs(a.X - b.X) + MathF.Abs(a.Y - b.Y) < 0.001f;
    }

    /// <summary>The corpse's angle depends on the ground below the whole body, not only below the feet. Revival resets it.</summary>
    [Theory]
    [InlineData(4, 0.707f)]
    [InlineData(2.6f, 0.35f)]
    public void WhoDiesOnASlopeLiesAlongIt(float x, float rise)
    {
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
        _hero.SetPosition(new Vector3(x, 6, 0));
        _world.Step(90);
        var figure = _hero.LinksHelper.AnimationContainer.Transform;
        _hero.OnDead(Vector3.UnitX);
        _world.Step(120);
        Assert.Equal(rise, MathF.Abs(figure.Right.Y), 0.15f);
        _hero.Revive();
        _world.Step(60);
        Assert.Equal((0, 0), (MathF.Round(figure.Right.Y, 1), MathF.Round(figure.LocalPosition.Length(), 1)));
    }

    [Fact]
    public void WhoDiesAtAWallDoesntLieInIt()
    {
        _hero.SetPosition(_hero.Transform.Position with { X = 7 * HeroBattle.Cell - 0.6f });
        _hero.OnDead(Vector3.UnitX);
        _world.Step(120);
        Assert.InRange(_hero.LinksHelper.AnimationContainer.Transform.Position.X, 0, 7 * HeroBattle.Cell - 1.2f);
    }
}
