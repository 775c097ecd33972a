using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A filled outline of any simple form, in either direction.</summary>
public sealed class PolygonCollider : Collider
{
    public Vector2[] Points { get; set; } = [];

    /// <summary>Copies the points: for an outline that changes every frame.</summary>
    public void SetPoints(ReadOnlySpan<Vector2> points) { }
}
