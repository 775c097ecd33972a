using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A chain of line segments without an interior. Repeat the first point to close it.</summary>
public sealed class EdgeCollider : Collider
{
    private Vector2[] _points = [];

    public Vector2[] Points
    {
        get => _points;
        set => SetPoints(value);
    }

    /// <summary>Replaces the points. Allocates nothing while their number stays the same, so that a chain can change every frame.</summary>
    public void SetPoints(ReadOnlySpan<Vector2> points)
    {
        if (points.Length != _points.Length) _points = new Vector2[points.Length];
        points.CopyTo(_points);
        InvalidateLocalShape();
    }

    internal override IReadOnlyList<Vector2[]> Outlines => [_points];

    private protected override void BuildShape(ColliderShape shape, in Matrix3x2 transform)
    {
        for (var i = 1; i < _points.Length; i++) shape.Add(_points.AsSpan(i - 1, 2), Offset, transform);
    }
}
