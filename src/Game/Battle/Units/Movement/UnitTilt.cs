using System.Numerics;

namespace Eightfold;

/// <summary>
/// Turns the figure of a unit that has lost its feet. Thrown through the air, it pitches about its middle: the end that
/// leads rises with it and dips as it comes down. On the ground it lies along the slope.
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

    private float _angle;

    private Transform Figure => unit.LinksHelper.AnimationContainer.Transform;

    /// <summary>In each frame.</summary>
    public void Advance()
    {
        if (World.Time.Delta <= 0) return;
        var (state, movement) = (unit.State, unit.Movement);
        if (!state.IsGrounded && (movement.IsFalling && movement.IsTouchGroundWhenFall || state.IsDead && !unit.IsFlyingCharacter)) Pitch(movement.LastMoved);
        else if (state.IsGrounded && (state.IsDead || unit.HitReaction.Lies)) Approach(float.RadiansToDegrees(MathF.Atan(movement.Slope)), Ease, isAloft: false);
        else Approach(0, Ease, isAloft: false);
    }

    public void ClearRotate()
    {
        if (_angle != 0) TurnTo(0, isAloft: false);
    }

    /// <summary>Turns its body along with it, about its middle and the way it faces; 0 stands upright.</summary>
    /// <returns>False where ground leaves no room for that: then it stays as it was.</returns>
    public bool RotateZ(float targetDegree)
    {
        var (body, middle) = (unit.Transform, unit.LinksHelper.TransformPosAnim);
        var (place, turn, center) = (body.Position, body.LocalRotation, middle.Position);
        body.LocalRotation = (unit.State.FlipChar ? UtilityGame.FlipCharacter : Quaternion.Identity) * Rotations.FromEuler(0, 0, targetDegree);
        body.Position += center - middle.Position;
        if (!unit.Movement.Overlaps) return true;
        (body.LocalRotation, body.Position) = (turn, place);
        return false;
    }

    private void Pitch(Vector2 way)
    {
        var climb = way.X == 0 ? 0 : float.RadiansToDegrees(MathF.Atan2(way.Y, MathF.Abs(way.X))) * Share;
        Approach(Math.Clamp(climb, -Steepest, Steepest) * MathF.Sign(way.X * unit.Movement.DirX), Haste, isAloft: true);
    }

    private void Approach(float angle, float share, bool isAloft)
    {
        if (_angle == angle) return;
        TurnTo(MathF.Abs(angle - _angle) < Grain ? angle : _angle + (angle - _angle) * share, isAloft);
    }

    /// <param name="isAloft">About its middle, not where it touches the ground.</param>
    private void TurnTo(float angle, bool isAloft)
    {
        _angle = angle;
        var middle = isAloft ? unit.Transform.InverseTransformPoint(unit.LinksHelper.TransformPosAnim.Position) : Vector3.Zero;
        var turn = Rotations.FromEuler(0, 0, angle);
        Figure.LocalRotation = turn;
        Figure.LocalPosition = middle - Vector3.Transform(middle, turn);
    }
}
