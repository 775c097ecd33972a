using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Converts rotations from and to Euler angles in degrees, applied in the order z, x, y.</summary>
public static class Rotations
{
    private const float SnapToleranceDegrees = 0.002f;

    /// <summary>Half turn about the y axis: turns a unit from right to left.</summary>
    public static readonly Quaternion HalfTurn = new(0, 1, 0, 0);

    public static Quaternion FromEuler(float x, float y, float z) => FromEuler(new Vector3(x, y, z));

    public static Quaternion FromEuler(Vector3 degrees) =>
        AboutAxis(Vector3.UnitY, degrees.Y) * AboutAxis(Vector3.UnitX, degrees.X) * AboutAxis(Vector3.UnitZ, degrees.Z);

    /// <summary>Returns Euler angles from 0 up to 360. Multiples of 90 degrees are exact.</summary>
    public static Vector3 ToEuler(Quaternion q)
    {
        var sinX = -2 * (q.Y * q.Z - q.W * q.X);
        if (MathF.Abs(sinX) > 0.99999f)
            return new Vector3(
                ToDegrees(MathF.CopySign(MathF.PI / 2, sinX)),
                ToDegrees(MathF.Atan2(-2 * (q.X * q.Z - q.W * q.Y), 1 - 2 * (q.Y * q.Y + q.Z * q.Z))),
                0);
        return new Vector3(
            ToDegrees(MathF.Asin(sinX)),
            ToDegrees(MathF.Atan2(2 * (q.X * q.Z + q.W * q.Y), 1 - 2 * (q.X * q.X + q.Y * q.Y))),
            ToDegrees(MathF.Atan2(2 * (q.X * q.Y + q.W * q.Z), 1 - 2 * (q.X * q.X + q.Z * q.Z))));
    }

    /// <summary>Returns the rotation about an axis. Multiples of 90 degrees are exact.</summary>
    public static Quaternion AboutAxis(Vector3 axis, float degrees)
    {
        var (sin, cos) = SinCos(degrees / 2);
        return new Quaternion(axis * sin, cos);
    }

    /// <summary>Returns a rotation as it appears under a scale that mirrors some axes.</summary>
    public static Quaternion Mirror(Quaternion q, Vector3 scale)
    {
        var (x, y, z) = (MathF.CopySign(1, scale.X), MathF.CopySign(1, scale.Y), MathF.CopySign(1, scale.Z));
        return new Quaternion(q.X * y * z, q.Y * x * z, q.Z * x * y, q.W);
    }

    /// <summary>
    /// Returns the shortest rotation from the x axis to a direction. For the direction to the left, it's a half turn
    /// about y, which is how units turn around.
    /// </summary>
    public static Quaternion FromDirection(Vector3 direction)
    {
        if (direction == Vector3.Zero) return Quaternion.Identity;
        direction = Vector3.Normalize(direction);
        if (direction.X < -0.999999f) return new Quaternion(Vector3.UnitY, 0);
        return Quaternion.Normalize(new Quaternion(Vector3.Cross(Vector3.UnitX, direction), 1 + direction.X));
    }

    private static (float Sin, float Cos) SinCos(float degrees) => (degrees % 360) switch
    {
        0 => (0, 1),
        90 or -270 => (1, 0),
        180 or -180 => (0, -1),
        270 or -90 => (-1, 0),
        var other => MathF.SinCos(other * (MathF.PI / 180)),
    };

    private static float ToDegrees(float radians)
    {
        var degrees = radians * (180 / MathF.PI);
        if (degrees < 0) degrees += 360;
        var quarter = MathF.Round(degrees / 90) * 90;
        if (MathF.Abs(degrees - quarter) < SnapToleranceDegrees) degrees = quarter;
        return degrees >= 360 ? degrees - 360 : degrees;
    }
}
