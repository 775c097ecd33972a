using System.Numerics;

namespace Eightfold;

/// <summary>Turns the figure of a unit that is thrown through the air about its middle: the head leads.</summary>
public sealed class UnitTilt(BaseCharacterController unit)
{
    /// <summary>What a frame makes up of the turn that is left.</summary>
    private const float Haste = 0.25f;

    private float _angle;

    private Transform Figure => unit.LinksHelper.AnimationContainer.Transform;

    public void Advance()
    {
        if (World.Time.Delta <= 0) return;
        var way = unit.Movement.LastMoved;
        // 0 is upright, positive leans back. Nobody flies more upright than flat; who goes straight up lies on the back.
        var heading = float.RadiansToDegrees(MathF.Atan2(-way.X * unit.Movement.DirX, way.Y));
        if (MathF.Abs(heading) < 90) heading = heading < 0 ? -90 : 90;
        TurnTo(_angle + MathF.IEEERemainder(heading - _angle, 360) * Haste);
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
