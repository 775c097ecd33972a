using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A chain of lines without an inside; repeat the first point to close it.</summary>
public sealed class EdgeCollider : Collider
{
    public Vector2[] Points { get; set; } = [];

    /// <summary>Copies the points: for a chain that changes every frame.</summary>
    public void SetPoints(ReadOnlySpan<Vector2> points) { }
}
