using System.Numerics;

namespace Eightfold.Engine.Tests.Collision;

/// <summary>Convex polygon with rounded corners. Computes distances by brute force, as a reference for the collision system.</summary>
internal sealed record Outline(Vector2[] Corners, float Radius)
{
    public Outline At(Vector2 shift) => this with { Corners = [.. Corners.Select(corner => corner + shift)] };

    public double DistanceTo(Outline other)
    {
        if (Contains(other.Corners[0]) || other.Contains(Corners[0])) return 0;
        var nearest = double.MaxValue;
        foreach (var (a, b) in Sides())
            foreach (var (c, d) in other.Sides())
                nearest = Math.Min(nearest, BetweenSides(a, b, c, d));
        return Math.Max(0, nearest - Radius - other.Radius);
    }

    /// <summary>
    /// Distance that this outline can move before it touches the other, or null if it doesn't touch it within the
    /// length. Repeatedly moves by the current distance between the two, which never overshoots.
    /// </summary>
    public double? WayTo(Outline other, Vector2 direction, float length)
    {
        var way = 0.0;
        while (way <= length)
        {
            var free = At(direction * (float)way).DistanceTo(other);
            if (free < 1e-5) return way;
            way += free;
        }
        return null;
    }

    private IEnumerable<(Vector2, Vector2)> Sides() =>
        Corners.Select((corner, i) => (corner, Corners[(i + 1) % Corners.Length]));

    private bool Contains(Vector2 point) =>
        Corners.Length > 2 && Sides().Select(side => Math.Sign(Cross(side.Item2 - side.Item1, point - side.Item1))).Distinct().Count() == 1;

    private static double BetweenSides(Vector2 a, Vector2 b, Vector2 c, Vector2 d)
    {
        var crosses = Cross(b - a, c - a) * Cross(b - a, d - a) < 0 && Cross(d - c, a - c) * Cross(d - c, b - c) < 0;
        return crosses ? 0 : Math.Min(Math.Min(ToSide(a, c, d), ToSide(b, c, d)), Math.Min(ToSide(c, a, b), ToSide(d, a, b)));
    }

    private static double ToSide(Vector2 point, Vector2 from, Vector2 to)
    {
        var side = to - from;
        var share = side == Vector2.Zero ? 0 : Math.Clamp(Vector2.Dot(point - from, side) / side.LengthSquared(), 0, 1);
        return Vector2.Distance(point, from + side * share);
    }

    private static double Cross(Vector2 a, Vector2 b) => (double)a.X * b.Y - (double)a.Y * b.X;
}
