using System.Numerics;

namespace Eightfold;

/// <summary>
/// Rotates the skeleton of a unit that was knocked back or has died. In the air, the body tilts with its flight
/// direction. On the ground, it lies along the slope and outside walls.
/// </summary>
public sealed class UnitTilt(BaseCharacterController unit)
{
    /// <summary>Tilt in the air, as a fraction of the flight direction's angle.</summary>
    private const float TiltFactor = 0.4f;

    /// <summary>Maximum tilt in the air, in degrees.</summary>
    private const float MaxTiltDegrees = 28;

    /// <summary>Fraction of the remaining rotation that is applied per frame: in the air, and while the body settles on the ground.</summary>
    private const float AirRotationRate = 0.2f, GroundRotationRate = 0.08f;

    /// <summary>Rotation tolerance in degrees.</summary>
    private const float ToleranceDegrees = 0.05f;

    /// <summary>Half the length of a lying body: relative to the larger side of its collider, and its maximum.</summary>
    private const float HalfLengthFactor = 0.8f, MaxHalfLength = 1.8f;

    /// <summary>Height above the ground at which walls are looked for.</summary>
    private const float WallCheckHeight = 0.4f;

    private float _angle;

    /// <summary>Whether the skeleton is rotated about the body's centre instead of its feet.</summary>
    private bool _isInAir;

    /// <summary>Offset of the lying skeleton from the unit's position.</summary>
    private Vector2 _offset;

    /// <summary>Distance by which the current pose has moved the skeleton.</summary>
    private Vector3 _translation;

    private Transform SkeletonTransform => unit.Links.AnimationContainer.Transform;

    /// <summary>Must be called once per frame.</summary>
    public void Update()
    {
        if (World.Time.Delta <= 0) return;
        var (state, movement) = (unit.State, unit.Movement);
        if (!state.IsGrounded && (movement.IsFalling && movement.TiltsUntilLanding || state.IsDead && !unit.IsFlyingCharacter))
            TiltInAir(movement.LastMovement);
        else if (state.IsGrounded && (state.IsDead || unit.HitReaction.IsLying)) LieOnGround();
        else ApproachPose(0, GroundRotationRate, isInAir: false);
    }

    public void Reset()
    {
        if (_angle != 0 || _offset != default) ApplyPose(0, default, isInAir: false);
    }

    /// <summary>Must be called when the unit turns. Keeps a lying body in its place, instead of mirroring it into the ground or a wall.</summary>
    public void OnTurned()
    {
        if (_angle != 0 || _offset != default) ApplyPose(_isInAir ? _angle : -_angle, _offset with { X = -_offset.X }, _isInAir);
    }

    /// <summary>Rotates the whole unit, including its colliders, about its centre. 0 is upright.</summary>
    /// <returns>False if the ground leaves no room. The rotation is then unchanged. Rotating to 0 always succeeds.</returns>
    public bool RotateUnit(float degrees)
    {
        var (body, middle) = (unit.Transform, unit.Links.CenterPoint);
        var (position, rotation, center) = (body.Position, body.LocalRotation, middle.Position);
        body.LocalRotation = (unit.State.IsFacingLeft ? UtilityGame.FacingLeftRotation : Quaternion.Identity) * Rotations.FromEuler(0, 0, degrees);
        body.Teleport(body.Position + center - middle.Position);
        if (degrees == 0 || !unit.Movement.OverlapsGround) return true;
        (body.LocalRotation, body.Position) = (rotation, position);
        return false;
    }

    private void TiltInAir(Vector2 delta)
    {
        var tilt = delta.X == 0 ? 0 : float.RadiansToDegrees(MathF.Atan2(delta.Y, MathF.Abs(delta.X))) * TiltFactor;
        ApproachPose(Math.Clamp(tilt, -MaxTiltDegrees, MaxTiltDegrees) * MathF.Sign(delta.X * unit.Movement.FacingDirection), AirRotationRate, isInAir: true);
    }

    private void LieOnGround()
    {
        var body = unit.Links.HitCollider.OrNull()?.Bounds.Size ?? Vector2.One;
        var (feet, halfLength) = (unit.Position2D, Math.Min(Math.Max(body.X, body.Y) * HalfLengthFactor, MaxHalfLength));
        var offset = GetWallShift(feet, -halfLength) + GetWallShift(feet, halfLength);
        var (left, right) = (GetGroundHeight(feet, offset - halfLength), GetGroundHeight(feet, offset + halfLength));
        // Across a dip, the body rests on its ends; on a ridge, on its middle.
        var lift = Math.Max(0, (left + right) / 2);
        ApproachPose(float.RadiansToDegrees(MathF.Atan2(right - left, 2 * halfLength)) * unit.Movement.FacingDirection, GroundRotationRate, isInAir: false,
            new Vector2(offset * unit.Movement.FacingDirection, lift));
    }

    /// <summary>Returns the horizontal shift that keeps the lying body out of a wall.</summary>
    private static float GetWallShift(Vector2 feet, float delta) =>
        World.Collisions.Raycast(feet + new Vector2(0, WallCheckHeight), new Vector2(delta, 0), MathF.Abs(delta), out var wall, GameManager.LayerGroundMask,
            includeTriggers: false)
            && MathF.Abs(wall.Normal.Y) < 0.1f
            ? MathF.CopySign(MathF.Abs(delta) - wall.Distance + UnitMovement.SkinWidth, -delta)
            : 0;

    /// <summary>Returns the height of the ground relative to the feet. 0 beyond an edge.</summary>
    private static float GetGroundHeight(Vector2 feet, float delta) =>
        Terrain.FindGround(feet + new Vector2(delta, MaxHalfLength), out var ground, 2 * MaxHalfLength, includePlatforms: false)
            ? MaxHalfLength - ground.Distance : 0;

    private void ApproachPose(float angle, float rate, bool isInAir, Vector2 offset = default)
    {
        if (_angle == angle && _offset == offset) return;
        var isClose = MathF.Abs(angle - _angle) < ToleranceDegrees && Vector2.DistanceSquared(offset, _offset) < 1e-4f;
        if (isClose) ApplyPose(angle, offset, isInAir);
        else ApplyPose(_angle + (angle - _angle) * rate, Vector2.Lerp(_offset, offset, rate), isInAir);
    }

    private void ApplyPose(float angle, Vector2 offset, bool isInAir)
    {
        (_angle, _offset, _isInAir) = (angle, offset, isInAir);
        var middle = isInAir ? unit.Transform.InverseTransformPoint(unit.Links.CenterPoint.Position) : Vector3.Zero;
        var rotation = Rotations.FromEuler(0, 0, angle);
        SkeletonTransform.LocalRotation = rotation;
        var translation = middle - Vector3.Transform(middle, rotation) + new Vector3(offset, 0);
        // Applies the difference only, because a hit shakes the skeleton, and some templates place it beside the unit.
        SkeletonTransform.LocalPosition += translation - _translation;
        _translation = translation;
    }
}
