using System.Numerics;

namespace Eightfold;

/// <summary>
/// Takes whom the strike has hit, and carries him until its event lets go, the step is over, or either of them is.
/// </summary>
public sealed class Grip : Cue
{
    /// <summary>Nobody is held for so long: somebody always lets go.</summary>
    private static readonly EffectData Grabbed = new() { Statics = { [OptParamType.EffectType] = (int)EffectId.Grabbed, [OptParamType.Duration] = 60 } };

    /// <summary>Half as wide as anybody who is held.</summary>
    private const float Body = 0.5f;

    /// <summary>Seconds in which he is drawn to the hand, wherever it has met him.</summary>
    private const float Draws = 0.1f;

    private readonly DamageAttacker _attacker = new();
    private BaseCharacterController? _prey;
    private Vector2 _from;
    private double _since;

    /// <summary>The part of the figure that holds him; without one he is kept before its feet.</summary>
    public string From { get; set; } = "handFront";

    /// <summary>From there to his feet, the way the unit looks.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>Degrees by which he is turned.</summary>
    public float Angle { get; set; }

    /// <summary>The way of the first step with which he flies off, when he is let go; without one he only falls.</summary>
    public Vector2 Throws { get; set; }

    protected internal override void Do(StrikePlayer strike)
    {
        // He may have died meanwhile, and stand there anew.
        if (!strike.HasHit || strike.Prey.OrNull() is not { TakesHits: true, CanBeHeld: true } prey || IsWallBetween(strike.Unit.Middle, prey.Middle)) return;
        (_prey, _from, _since) = (prey, prey.Position2D, World.Time.Now);
        (_attacker.Unit, _attacker.SourceDamageController) = (strike.Unit, strike.Blade);
        prey.EffectManager.GetOrCreateEffect(EffectId.Grabbed, strike.Unit.UnitGuid)!.ApplyEffect(prey, Grabbed, _attacker);
        strike.Sheathe();
        Stay(strike);
    }

    protected internal override void Stay(StrikePlayer strike)
    {
        if (_prey == null) return;
        var unit = strike.Unit;
        // He may have died, left the field, or been torn away. Into a hole nobody is taken along: he would hang in its walls.
        if (!_prey.Object.IsActive || !_prey.EffectManager.HaveEffect(EffectId.Grabbed) || FallsIntoHole(unit))
        {
            End(strike);
            return;
        }
        _prey.SetPlayerFlip(!unit.State.FlipChar);
        // Placed upright: turned, his feet aren't below him.
        if (Angle != 0) _prey.Tilt.RotateZ(0);
        var hand = unit.SkeletonAnimation.Part(From)?.Tip ?? unit.Position2D;
        var place = BeforeWalls(unit, hand + Offset * new Vector2(unit.Movement.DirX * unit.Transform.LocalScale.X, 1));
        // Some hands hang so low that his legs would be in the ground.
        if (Angle == 0) place.Y = Math.Max(place.Y, unit.Position2D.Y);
        _prey.SetPosition(new Vector3(Vector2.Lerp(_from, place, Math.Min(1, (float)(World.Time.Now - _since) / Draws)), 0));
        // Without room to lie he stands.
        if (Angle != 0 && !_prey.Tilt.RotateZ(Angle)) _prey.Movement.BackToGround();
    }

    /// <summary>Blows reach a hero through the barrier of his arena, but out of it nobody could bring him back.</summary>
    private static bool IsWallBetween(Vector2 from, Vector2 to) =>
        World.Collisions.Raycast(from, to - from, Vector2.Distance(from, to), out _, GameManager.LayerGroundMask, triggers: false);

    private static bool FallsIntoHole(BaseCharacterController unit) =>
        !unit.State.IsGrounded && unit.Movement.MoveVelocity.Y < 0 && Holes.IsBelow(unit.Position2D);

    /// <summary>A long arm reaches through walls and barriers; nobody is left behind them.</summary>
    private static Vector2 BeforeWalls(BaseCharacterController unit, Vector2 place)
    {
        var (middle, side) = (unit.Middle, MathF.Sign(place.X - unit.Middle.X));
        return World.Collisions.Raycast(middle, new Vector2(side, 0), MathF.Abs(place.X - middle.X) + Body, out var wall,
            GameManager.LayerGroundMask, triggers: false)
            ? place with { X = wall.Point.X - side * Body }
            : place;
    }

    protected internal override void End(StrikePlayer strike)
    {
        if (_prey == null) return;
        var prey = _prey;
        _prey = null;
        var isHeld = prey.EffectManager.HaveEffect(EffectId.Grabbed);
        prey.Tilt.RotateZ(0);
        // Planks carry nobody whose feet are below them.
        if (isHeld) prey.Movement.MoveTransform(new Vector2(0, Math.Max(0, strike.Unit.Position2D.Y - prey.Position2D.Y)));
        prey.Movement.BackToGround();
        if (!isHeld) return;
        // Also what its row brought.
        prey.EffectManager.ClearEffect(EffectId.Grabbed);
        if (Throws != Vector2.Zero) prey.HitReaction.Throw(Throws, strike.Unit.State.FlipChar);
    }
}
