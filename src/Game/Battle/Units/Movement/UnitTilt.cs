using System.Numerics;

namespace Eightfold;

/// <summary>
/// Pitches the figure of a unit that is thrown through the air, about its middle: the end that leads rises with it and
/// dips as it comes down. The poses themselves lie in the air.
/// </summary>
public sealed class UnitTilt(BaseCharacterController unit)
{
    /// <summary>Of the angle of its way.</summary>
    private const float Share = 0.4f;

    /// <summary>Degrees.</summary>
    private const float Steepest = 28;

    /// <summary>What a frame makes up of the turn that is left.</summary>
    private const float Haste = 0.2f;

    private float _angle;

    private Transform Figure => unit.LinksHelper.AnimationContainer.Transform;

    public void Advance()
    {
        if (World.Time.Delta <= 0) return;
        var way = unit.Movement.LastMoved;
        var climb = way.X == 0 ? 0 : float.RadiansToDegrees(MathF.Atan2(way.Y, MathF.Abs(way.X))) * Share;
        var pitch = Math.Clamp(climb, -Steepest, Steepest) * MathF.Sign(way.X * unit.Movement.DirX);
        TurnTo(_angle + (pitch - _angle) * Haste);
    }

    public void Clear()
    {
        if (_angle != 0) TurnTo(0);
    }

    private void TurnTo(float angle)
    {
        _angle = angle;
        var middle = unit.Transform.InverseTransformPoint(unit.LinksHelper.TransformPosAnim.Position);
        var turn = Rotations.FromEuler(0, 0, angle);
        Figure.LocalRotation = turn;
        Figure.LocalPosition = middle - Vector3.Transform(middle, turn);
    }
}
