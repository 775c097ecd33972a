using System.Numerics;

namespace Eightfold;

/// <summary>
/// Grabs the target that the attack has hit. The attacker carries the target until the end event, the end of the step,
/// or the death of either unit.
/// </summary>
public sealed class Grab : AttackAction
{
    /// <summary>The duration is only an upper limit: the grab is always released earlier.</summary>
    private static readonly EffectData GrabbedEffect = new() { Values = { [ModifierParam.EffectType] = (int)EffectId.Grabbed, [ModifierParam.Duration] = 60 } };

    /// <summary>Minimum distance of the target from walls: upright, and rotated.</summary>
    private const float HalfBodyWidth = 0.5f, HalfBodyHeight = 1.2f;

    /// <summary>Seconds in which the target is pulled from the point of the hit to the attacker's hand.</summary>
    private const float PullSeconds = 0.1f;

    /// <summary>Names the attacker as the source of the target's status effect.</summary>
    private readonly AttackerDamage _grabHit = new();
    private BaseCharacterController? _target;
    private Vector2 _startPosition;
    private double _grabTime;

    /// <summary>Skeleton part that holds the target. Without such a part, the target is kept at the attacker's feet.</summary>
    public string SkeletonPart { get; set; } = "handFront";

    /// <summary>Offset from the hand to the target's feet, for an attacker that faces right.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>Rotation of the grabbed target, in degrees.</summary>
    public float Angle { get; set; }

    /// <summary>Initial velocity of the released target, per fixed step. Zero lets it fall.</summary>
    public Vector2 ThrowVelocity { get; set; }

    protected internal override void Execute(AttackRunner attack)
    {
        // The target may have died and been revived since the hit.
        if (!attack.HasHit || attack.LastHitUnit.OrNull() is not { CanTakeHits: true, CanBeHeld: true } target) return;
        if (IsWallBetween(attack.Unit.Middle, target.Middle))
        {
            // The hits of some attacks have this effect themselves. It would keep the target in the air.
            target.EffectManager.ClearEffect(EffectId.Grabbed);
            return;
        }
        (_target, _startPosition, _grabTime) = (target, target.Position2D, World.Time.Now);
        (_grabHit.Attacker, _grabHit.SourceHitbox) = (attack.Unit, attack.Hitbox);
        target.EffectManager.GetOrCreateEffect(EffectId.Grabbed, attack.Unit.UnitGuid)!.ApplyEffect(target, GrabbedEffect, _grabHit);
        attack.DisableHitboxes();
        OnEveryFrame(attack);
    }

    protected internal override void OnEveryFrame(AttackRunner attack)
    {
        if (_target == null) return;
        var unit = attack.Unit;
        // The target may have died, left the battle, or been freed. It isn't carried into a pit, where it would get stuck in the walls.
        if (!_target.Object.IsActive || !_target.EffectManager.HasEffect(EffectId.Grabbed) || IsFallingIntoPit(unit))
        {
            End(attack);
            return;
        }
        _target.SetFacingLeft(!unit.State.IsFacingLeft);
        // Positioned while upright, because a rotated unit's feet aren't below it.
        if (Angle != 0) _target.Tilt.RotateUnit(0);
        var handPosition = unit.SkeletonAnimation.Part(SkeletonPart)?.DrawnTip ?? unit.Transform.DrawnPosition.AsVector2();
        var position = ClampToWalls(unit, handPosition + Offset * new Vector2(unit.Movement.FacingDirection * unit.Transform.LocalScale.X, 1));
        // Some hands are so low that the target's legs would be in the ground.
        if (Angle == 0) position.Y = Math.Max(position.Y, unit.Position2D.Y);
        _target.SetPosition(new Vector3(Vector2.Lerp(_startPosition, position, Math.Min(1, (float)(World.Time.Now - _grabTime) / PullSeconds)), 0));
        // The target stays upright if there is no room to rotate it.
        if (Angle != 0 && !_target.Tilt.RotateUnit(Angle)) _target.Movement.LiftOutOfGround();
    }

    /// <summary>
    /// Whether a wall is between two positions. Attacks reach through the barrier of an arena, but a hero grabbed
    /// through it would be stuck outside.
    /// </summary>
    private static bool IsWallBetween(Vector2 from, Vector2 to) =>
        World.Collisions.Raycast(from, to - from, Vector2.Distance(from, to), out _, GameManager.LayerGroundMask, includeTriggers: false);

    private static bool IsFallingIntoPit(BaseCharacterController unit) =>
        !unit.State.IsGrounded && unit.Movement.Velocity.Y < 0 && Holes.IsBelow(unit.Position2D);

    /// <summary>Keeps the target on the attacker's side of walls and barriers, which a long arm may reach through.</summary>
    private Vector2 ClampToWalls(BaseCharacterController unit, Vector2 position)
    {
        var (middle, side, margin) = (unit.Middle, MathF.Sign(position.X - unit.Middle.X), Angle == 0 ? HalfBodyWidth : HalfBodyHeight);
        return World.Collisions.Raycast(middle, new Vector2(side, 0), MathF.Abs(position.X - middle.X) + margin, out var wall,
            GameManager.LayerGroundMask, includeTriggers: false)
            ? position with { X = wall.Point.X - side * margin }
            : position;
    }

    protected internal override void End(AttackRunner attack)
    {
        if (_target == null) return;
        var target = _target;
        _target = null;
        var isHeld = target.EffectManager.HasEffect(EffectId.Grabbed);
        target.Tilt.RotateUnit(0);
        // Platforms only support a unit whose feet are above them.
        if (isHeld) target.Movement.Translate(new Vector2(0, Math.Max(0, attack.Unit.Position2D.Y - target.Position2D.Y)));
        target.Movement.LiftOutOfGround();
        if (!isHeld) return;
        // Also removes the status effects that the grab applied.
        target.EffectManager.ClearEffect(EffectId.Grabbed);
        if (ThrowVelocity != Vector2.Zero) target.HitReaction.Throw(ThrowVelocity, attack.Unit.State.IsFacingLeft);
    }
}
