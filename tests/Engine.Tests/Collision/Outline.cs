using System.Numerics;

namespace Eightfold.Engine.Tests.Collision;

/// <summary>Convex polygon with rounded corners. Computes distances by brute force, as a reference for the collision system.</summary>
internal sealed record Outline(Vector2[] Corners, float Radius)
{
    public Outline MovedBy(Vector2 shift) => this with { Corners = [.. Corners.Select(corner => corner + shift)] };

    public double DistanceTo(Outline other)
    {
        if (Contains(other.Corners[0]) || other.Contains(Corners[0])) return 0;
        var nearest = double.MaxValue;
        foreach (var (a, b) in Edges())
            foreach (var (c, d) in other.Edges())
                nearest = Math.Min(nearest, EdgeDistance(a, b, c, d));
        return Math.Max(0, nearest - Radius - other.Radius);
    }

    /// <summary>
    /// Distance that this outline can move before it touches the other, or null if it doesn't touch it within the
    /// length. Repeatedly moves by the current distance between the two, which never overshoots.
    /// </summary>
    public double? DistanceUntilContact(Outline other, Vector2 direction, float length)
    {
        var distance = 0.0;
        while (distance <= length)
        {
            var gap = MovedBy(direction * (float)distance).DistanceTo(other);
            if (gap < 1e-5) return distance;
            distance += gap;
        }
        return null;
    }

    private IEnumerable<(Vector2, Vector2)> Edges() =>
        Corners.Select((corner, i) => (corner, Corners[(i + 1) % Corners.Length]));

    private bool Contains(Vector2 point) =>
        Corners.Length > 2 && Edges().Select(edge => Math.Sign(Cross(edge.Item2 - edge.Item1, point - edge.Item1))).Distinct().Count() == 1;

    private static double EdgeDistance(Vector2 a, Vector2 b, Vector2 c, Vector2 d)
    {
        var crosses = Cross(b - a, c - a) * Cross(b - a, d - a) < 0 && Cross(d - c, a - c) * Cross(d - c, b - c) < 0;
        return crosses ? 0
            : Math.Min(Math.Min(PointToEdgeDistance(a, c, d), PointToEdgeDistance(b, c, d)),
                Math.Min(PointToEdgeDistance(c, a, b), PointToEdgeDistance(d, a, b)));
    }

    private static double PointToEdgeDistance(Vector2 point, Vector2 from, Vector2 to)
    {
        var edge = to - from;
        var fraction = edge == Vector2.Zero ? 0 : Math.Clamp(Vector2.Dot(point - from, edge) / edge.LengthSquared(), 0, 1);
        return Vector2.Distance(point, from + edge * fraction);
    }

    private static double Cross(Vector2 a, Vector2 b) => (double)a.X * b.Y - (double)a.Y * b.X;
}
