/*
 * Converts implicitly to and from Vector3, component by component, so that callers can assign
 * either type.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Vector that can be stored as JSON.</summary>
public record struct SerializableVector3(float x, float y, float z)
{
    public static implicit operator Vector3(SerializableVector3 point) => new(point.x, point.y, point.z);

    public static implicit operator SerializableVector3(Vector3 point) => new(point.X, point.Y, point.Z);

    /// <summary>
    /// Numbers are formatted in the current culture.
    /// </summary>
    public override readonly string ToString() => $"[{x}, {y}, {z}]";
}
