using System.Numerics;
using nkast.Aether.Physics2D.Common.Decomposition;

namespace Eightfold.Engine;

/// <summary>A filled outline of any simple form, in either direction.</summary>
public sealed class PolygonCollider : Collider
{
    private Vector2[] _points = [];
    private Vector2[][]? _parts;

    public Vector2[] Points
    {
        get => _points;
        set => SetPoints(value);
    }

    /// <summary>For an outline that changes every frame; one without dents costs nothing to change.</summary>
    public void SetPoints(ReadOnlySpan<Vector2> points)
    {
        if (points.Length != _points.Length) _points = new Vector2[points.Length];
        points.CopyTo(_points);
        _parts = IsConvex(points) ? null : Split(points);
        Reform();
    }

    private protected override void Form(ColliderShape shape, in Matrix3x2 turn)
    {
        if (_parts is null) shape.Add(_points, Offset, turn);
        else
            foreach (var part in _parts)
                shape.Add(part, Offset, turn);
    }

    private static bool IsConvex(ReadOnlySpan<Vector2> points)
    {
        var (left, right) = (false, false);
        for (var i = 0; i < points.Length; i++)
        {
            var (a, b, c) = (points[i], points[(i + 1) % points.Length], points[(i + 2) % points.Length]);
            var turn = ColliderShape.Cross(b - a, c - b);
            left |= turn > 0;
            right |= turn < 0;
        }
        return !(left && right);
    }

    private static Vector2[][] Split(ReadOnlySpan<Vector2> points)
    {
        var outline = points.ToAether();
        outline.ForceCounterClockWise();
        var parts = Triangulate.ConvexPartition(outline, TriangulationAlgorithm.Bayazit);
        return [.. parts.Select(part => part.Select(AetherVectors.FromAether).ToArray())];
    }
}
