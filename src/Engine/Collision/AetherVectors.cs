/*
 * Copies vectors component by component between two types that share a name, which the aliases
 * below keep apart.
 */
using nkast.Aether.Physics2D.Common;
using Vector2 = System.Numerics.Vector2;
using AetherVector = nkast.Aether.Physics2D.Common.Vector2;

namespace Eightfold.Engine;

/// <summary>Converts between the engine's vectors and those of the physics library.</summary>
internal static class AetherVectors
{
    public static AetherVector ToAether(this Vector2 v) => new(v.X, v.Y);

    public static Vector2 FromAether(this AetherVector v) => new(v.X, v.Y);

    public static Vertices ToAether(this ReadOnlySpan<Vector2> points)
    {
        // The points are copied in order, so the result doesn't depend on the span afterwards.
        var vertices = new Vertices(points.Length);
        foreach (var point in points) vertices.Add(point.ToAether());
        return vertices;
    }
}
