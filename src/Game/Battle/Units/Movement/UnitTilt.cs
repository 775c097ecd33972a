using System.Numerics;

namespace Eightfold;

/// <summary>
/// Turns the figure of a unit that has lost its feet. Thrown through the air, it pitches about its middle: the end that
/// leads rises with it and dips as it comes down. On the ground it lies on all that it covers, and in no wall.
/// </summary>
public sealed class UnitTilt(BaseCharacterController unit)
{
    /// <summary>Of the angle of its way.</summary>
    private const float Share = 0.4f;

    /// <summary>Degrees.</summary>
    private const float Steepest = 28;

    /// <summary>What a frame makes up of the turn that is left: in the air, and while it sinks down.</summary>
    private const float Haste = 0.2f, Ease = 0.08f;

    /// <summary>Degrees that nobody sees.</summary>
    private const float Grain = 0.05f;

    /// <summary>Who lies reaches so far to each side, as a share of how tall or broad he stands, and at most.</summary>
    private const float Length = 0.8f, Longest = 1.8f;

    /// <summary>So high above the ground walls are felt for.</summary>
    private const float Knee = 0.4f;

    private float _angle;

    /// <summary>From where its body is to where its figure lies.</summary>
    private Vector2 _aside;

    private Transform Figure => unit.LinksHelper.AnimationContainer.Transform;

    /// <summary>In each frame.</summary>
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

    /// <summary>Turns its body along with it, about its middle and the way it faces; 0 stands upright.</summary>
    /// <returns>False where ground leaves no room to turn: then it stays as it was. It always gets upright, be it with its feet in the ground.</returns>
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
        // Over a dip it lies on its ends, on a ridge on its middle.
        var lift = Math.Max(0, (left + right) / 2);
        Approach(float.RadiansToDegrees(MathF.Atan2(right - left, 2 * reach)) * unit.Movement.DirX, Ease, isAloft: false,
            new Vector2(aside * unit.Movement.DirX, lift));
    }

    /// <summary>How far a wall keeps it from lying there.</summary>
    private static float FindWall(Vector2 foot, float way) =>
        World.Collisions.Raycast(foot + new Vector2(0, Knee), new Vector2(way, 0), MathF.Abs(way), out var wall, GameManager.LayerGroundMask, triggers: false)
            && MathF.Abs(wall.Normal.Y) < 0.1f
            ? MathF.CopySign(MathF.Abs(way) - wall.Distance + UnitMovement.Gap, -way)
            : 0;

    /// <summary>How much higher the ground is there. Over an edge it lies as if it went on.</summary>
    private static float FindGround(Vector2 foot, float way) =>
        Terrain.FindGround(foot + new Vector2(way, Longest), out var ground, 2 * Longest, platforms: false) ? Longest - ground.Distance : 0;

    private void Approach(float angle, float share, bool isAloft, Vector2 aside = default)
    {
        if (_angle == angle && _aside == aside) return;
        var isThere = MathF.Abs(angle - _angle) < Grain && Vector2.DistanceSquared(aside, _aside) < 1e-4f;
        if (isThere) TurnTo(angle, aside, isAloft);
        else TurnTo(_angle + (angle - _angle) * share, Vector2.Lerp(_aside, aside, share), isAloft);
    }

    /// <param name="isAloft">About its middle, not where it touches the ground.</param>
    private void TurnTo(float angle, Vector2 aside, bool isAloft)
    {
        (_angle, _aside) = (angle, aside);
        var middle = isAloft ? unit.Transform.InverseTransformPoint(unit.LinksHelper.TransformPosAnim.Position) : Vector3.Zero;
        var turn = Rotations.FromEuler(0, 0, angle);
        Figure.LocalRotation = turn;
        Figure.LocalPosition = middle - Vector3.Transform(middle, turn) + new Vector3(aside, 0);
    }
}
