using System.Numerics;

namespace Eightfold;

/// <summary>
/// Grabs the target that the attack has hit. It is carried along until the end event, the end of the step, or the death
/// of either unit.
/// </summary>
public sealed class Grip : Cue
{
    /// <summary>The duration is only an upper limit: the grab is always released earlier.</summary>
    private static readonly EffectData Grabbed = new() { Statics = { [OptParamType.EffectType] = (int)EffectId.Grabbed, [OptParamType.Duration] = 60 } };

    /// <summary>Half the width of a grabbed unit.</summary>
    private const float Body = 0.5f;

    /// <summary>Seconds in which the target is pulled from where it was hit to the hand.</summary>
    private const float Draws = 0.1f;

    private readonly DamageAttacker _attacker = new();
    private BaseCharacterController? _prey;
    private Vector2 _from;
    private double _since;

    /// <summary>Skeleton part that holds the target. Without such a part, the target is kept at the attacker's feet.</summary>
    public string From { get; set; } = "handFront";

    /// <summary>Offset from the hand to the target's feet, for an attacker that faces right.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>Rotation of the grabbed target, in degrees.</summary>
    public float Angle { get; set; }

    /// <summary>Initial velocity of the released target, per fixed step. Zero lets it fall.</summary>
    public Vector2 Throws { get; set; }

    protected internal override void Do(StrikePlayer strike)
    {
        // The target may have died and been revived since the hit.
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
        // The target may have died, left the battle, or been freed. It isn't carried into a pit, where it would get stuck in the walls.
        if (!_prey.Object.IsActive || !_prey.EffectManager.HaveEffect(EffectId.Grabbed) || FallsIntoHole(unit))
        {
            End(strike);
            return;
        }
        _prey.SetPlayerFlip(!unit.State.FlipChar);
        // Positioned while upright, because a rotated unit's feet aren't below it.
        if (Angle != 0) _prey.Tilt.RotateZ(0);
        var hand = unit.SkeletonAnimation.Part(From)?.Tip ?? unit.Position2D;
        var place = BeforeWalls(unit, hand + Offset * new Vector2(unit.Movement.DirX * unit.Transform.LocalScale.X, 1));
        // Some hands are so low that the target's legs would be in the ground.
        if (Angle == 0) place.Y = Math.Max(place.Y, unit.Position2D.Y);
        _prey.SetPosition(new Vector3(Vector2.Lerp(_from, place, Math.Min(1, (float)(World.Time.Now - _since) / Draws)), 0));
        // The target stays upright if there is no room to rotate it.
        if (Angle != 0 && !_prey.Tilt.RotateZ(Angle)) _prey.Movement.BackToGround();
    }

    /// <summary>Attacks reach through the barrier of an arena. A hero grabbed through it would be stuck outside.</summary>
    private static bool IsWallBetween(Vector2 from, Vector2 to) =>
        World.Collisions.Raycast(from, to - from, Vector2.Distance(from, to), out _, GameManager.LayerGroundMask, triggers: false);

    private static bool FallsIntoHole(BaseCharacterController unit) =>
        !unit.State.IsGrounded && unit.Movement.MoveVelocity.Y < 0 && Holes.IsBelow(unit.Position2D);

    /// <summary>Keeps the target on the attacker's side of walls and barriers, which a long arm may reach through.</summary>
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
        // Platforms only support a unit whose feet are above them.
        if (isHeld) prey.Movement.MoveTransform(new Vector2(0, Math.Max(0, strike.Unit.Position2D.Y - prey.Position2D.Y)));
        prey.Movement.BackToGround();
        if (!isHeld) return;
        // Also removes the status effects that the grab applied.
        prey.EffectManager.ClearEffect(EffectId.Grabbed);
        if (Throws != Vector2.Zero) prey.HitReaction.Throw(Throws, strike.Unit.State.FlipChar);
    }
}
