using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Functions for angles in degrees, as in drawings: clockwise, with y down.</summary>
internal static class Angles
{
    private const float RadiansPerDegree = MathF.PI / 180;

    /// <summary>Returns the shortest rotation from one angle to another, −180 (inclusive) to 180 (exclusive).</summary>
    public static float ShortestRotation(float from, float to)
    {
        var rotation = (to - from + 180) % 360;
        return rotation < 0 ? rotation + 180 : rotation - 180;
    }

    /// <summary>Returns the angle that rotates the y axis to a direction.</summary>
    public static float FromDirection(Vector2 direction) => MathF.Atan2(-direction.X, direction.Y) / RadiansPerDegree;

    public static Vector2 Rotate(Vector2 v, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle * RadiansPerDegree);
        return new Vector2(v.X * cos - v.Y * sin, v.X * sin + v.Y * cos);
    }

    public static float Cos(float angle) => MathF.Cos(angle * RadiansPerDegree);

    public static float Acos(float cos) => MathF.Acos(cos) / RadiansPerDegree;
}
