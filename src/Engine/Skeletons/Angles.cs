using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Angles in degrees, as drawings count them: clockwise where y points down.</summary>
internal static class Angles
{
    private const float ToRadians = MathF.PI / 180;

    /// <summary>The short way from one angle to another, −180 up to 180.</summary>
    public static float Turn(float from, float to)
    {
        var turn = (to - from + 180) % 360;
        return turn < 0 ? turn + 180 : turn - 180;
    }

    /// <summary>The angle that brings the y axis to a direction.</summary>
    public static float Of(Vector2 direction) => MathF.Atan2(-direction.X, direction.Y) / ToRadians;

    public static Vector2 Rotate(Vector2 v, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle * ToRadians);
        return new Vector2(v.X * cos - v.Y * sin, v.X * sin + v.Y * cos);
    }

    public static float Cos(float angle) => MathF.Cos(angle * ToRadians);

    public static float Acos(float cos) => MathF.Acos(cos) / ToRadians;
}
