/*
 * Keeps a polygon's points and, if they are concave, their division into convex parts. SetPoints
 * makes that decision once per change and then invalidates the local shape; BuildShape passes on
 * the stored result, either the points whole or part by part.
 */
using System.Numerics;
using nkast.Aether.Physics2D.Common.Decomposition;

namespace Eightfold.Engine;

/// <summary>A simple polygon, convex or concave, with its points in either direction.</summary>
public sealed class PolygonCollider : Collider
{
    private Vector2[] _points = [];
    /// <summary>
    /// Null while the points are convex; BuildShape then uses them directly.
    /// </summary>
    private Vector2[][]? _parts;

    public Vector2[] Points
    {
        get => _points;
        set => SetPoints(value);
    }

    /// <summary>Replaces the points. For a convex polygon, this is cheap enough to be done every frame.</summary>
    public void SetPoints(ReadOnlySpan<Vector2> points)
    {
        if (points.Length != _points.Length) _points = new Vector2[points.Length];
        points.CopyTo(_points);
        _parts = IsConvex(points) ? null : Split(points);
        InvalidateLocalShape();
    }

    private protected override void BuildShape(ColliderShape shape, in Matrix3x2 transform)
    {
        if (_parts is null) shape.Add(_points, Offset, transform);
        else
            foreach (var part in _parts)
                shape.Add(part, Offset, transform);
    }

    /// <summary>
    /// Looks for both left and right turns, so the winding doesn't matter. Straight or repeated
    /// points give a cross product of 0 and count as neither, and fewer than three points pass as
    /// convex.
    /// </summary>
    private static bool IsConvex(ReadOnlySpan<Vector2> points)
    {
        var (turnsLeft, turnsRight) = (false, false);
        for (var i = 0; i < points.Length; i++)
        {
            var (a, b, c) = (points[i], points[(i + 1) % points.Length], points[(i + 2) % points.Length]);
            var cross = ColliderShape.Cross(b - a, c - b);
            turnsLeft |= cross > 0;
            turnsRight |= cross < 0;
        }
        return !(turnsLeft && turnsRight);
    }

    private static Vector2[][] Split(ReadOnlySpan<Vector2> points)
    {
        var outline = points.ToAether();
        // Bayazit's algorithm needs counter-clockwise corners.
        outline.ForceCounterClockWise();
        var parts = Triangulate.ConvexPartition(outline, TriangulationAlgorithm.Bayazit);
        return [.. parts.Select(part => part.Select(AetherVectors.FromAether).ToArray())];
    }
}
