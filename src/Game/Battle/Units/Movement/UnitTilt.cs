using System.Numerics;

namespace Eightfold;

/// <summary>
/// Rotates the skeleton of a unit that was knocked back or has died. In the air, the body tilts with its flight
/// direction. On the ground, it lies along the slope and outside walls.
/// </summary>
public sealed class UnitTilt(BaseCharacterController unit)
{
    /// <summary>Tilt in the air, as a fraction of the flight direction's angle.</summary>
    private const float Share = 0.4f;

    /// <summary>Maximum tilt in the air, in degrees.</summary>
    private const float Steepest = 28;

    /// <summary>Fraction of the remaining rotation that is applied per frame: in the air, and while the body settles on the ground.</summary>
    private const float Haste = 0.2f, Ease = 0.08f;

    /// <summary>Rotation tolerance in degrees.</summary>
    private const float Grain = 0.05f;

    /// <summary>Half the length of a lying body: relative to the larger side of its collider, and its maximum.</summary>
    private const float Length = 0.8f, Longest = 1.8f;

    /// <summary>Height above the ground at which walls are looked for.</summary>
    private const float Knee = 0.4f;

    private float _angle;

    /// <summary>Offset of the lying skeleton from the unit's position.</summary>
    private Vector2 _aside;

    private Transform Figure => unit.LinksHelper.AnimationContainer.Transform;

    /// <summary>Must be called once per frame.</summary>
    public void Advance()
    {
        if (World.Time.Delta <= 0) return;
        var (state, movement) = (unit.State, unit.Movement);
        if (!state.IsGrounded && (movement.IsFalling && movement.IsTouchGroundWhenFall || state.IsDead && !unit.IsFlyingCharacter)) Pitch(movement.LastMoved);
        else if (state.IsGrounded && (state.IsDead || unit.HitReaction.Lies)) Lie();
        else Approach(0, Ease, isAloft: false);
    }

    public void ClearRotate()
    {
        if (_angle != 0 || _aside != default) TurnTo(0, default, isAloft: false);
    }

    /// <summary>Rotates the whole unit, including its colliders, about its centre. 0 is upright.</summary>
    /// <returns>False if the ground leaves no room. The rotation is then unchanged. Rotating to 0 always succeeds.</returns>
    public bool RotateZ(float targetDegree)
    {
        var (body, middle) = (unit.Transform, unit.LinksHelper.TransformPosAnim);
        var (place, turn, center) = (body.Position, body.LocalRotation, middle.Position);
        body.LocalRotation = (unit.State.FlipChar ? UtilityGame.FlipCharacter : Quaternion.Identity) * Rotations.FromEuler(0, 0, targetDegree);
        body.Position += center - middle.Position;
        if (targetDegree == 0 || !unit.Movement.Overlaps) return true;
        (body.LocalRotation, body.Position) = (turn, place);
        return false;
    }

    private void Pitch(Vector2 way)
    {
        var climb = way.X == 0 ? 0 : float.RadiansToDegrees(MathF.Atan2(way.Y, MathF.Abs(way.X))) * Share;
        Approach(Math.Clamp(climb, -Steepest, Steepest) * MathF.Sign(way.X * unit.Movement.DirX), Haste, isAloft: true);
    }

    private void Lie()
    {
        var body = unit.LinksHelper.AnimationCollider.OrNull()?.Bounds.Size ?? Vector2.One;
        var (foot, reach) = (unit.Position2D, Math.Min(Math.Max(body.X, body.Y) * Length, Longest));
        var aside = FindWall(foot, -reach) + FindWall(foot, reach);
        var (left, right) = (FindGround(foot, aside - reach), FindGround(foot, aside + reach));
        // Across a dip, the body rests on its ends; on a ridge, on its middle.
        var lift = Math.Max(0, (left + right) / 2);
        Approach(float.RadiansToDegrees(MathF.Atan2(right - left, 2 * reach)) * unit.Movement.DirX, Ease, isAloft: false,
            new Vector2(aside * unit.Movement.DirX, lift));
    }

    /// <summary>Returns the horizontal shift that keeps the lying body out of a wall.</summary>
    private static float FindWall(Vector2 foot, float way) =>
        World.Collisions.Raycast(foot + new Vector2(0, Knee), new Vector2(way, 0), MathF.Abs(way), out var wall, GameManager.LayerGroundMask, triggers: false)
            && MathF.Abs(wall.Normal.Y) < 0.1f
            ? MathF.CopySign(MathF.Abs(way) - wall.Distance + UnitMovement.Gap, -way)
            : 0;

    /// <summary>Returns the height of the ground relative to the feet. 0 beyond an edge.</summary>
    private static float FindGround(Vector2 foot, float way) =>
        Terrain.FindGround(foot + new Vector2(way, Longest), out var ground, 2 * Longest, platforms: false) ? Longest - ground.Distance : 0;

    private void Approach(float angle, float share, bool isAloft, Vector2 aside = default)
    {
        if (_angle == angle && _aside == aside) return;
        var isThere = MathF.Abs(angle - _angle) < Grain && Vector2.DistanceSquared(aside, _aside) < 1e-4f;
        if (isThere) TurnTo(angle, aside, isAloft);
        else TurnTo(_angle + (angle - _angle) * share, Vector2.Lerp(_aside, aside, share), isAloft);
    }

    /// <param name="isAloft">Whether to rotate about the body's centre instead of its feet.</param>
    private void TurnTo(float angle, Vector2 aside, bool isAloft)
    {
        (_angle, _aside) = (angle, aside);
        var middle = isAloft ? unit.Transform.InverseTransformPoint(unit.LinksHelper.TransformPosAnim.Position) : Vector3.Zero;
        var turn = Rotations.FromEuler(0, 0, angle);
        Figure.LocalRotation = turn;
        Figure.LocalPosition = middle - Vector3.Transform(middle, turn) + new Vector3(aside, 0);
    }
}
