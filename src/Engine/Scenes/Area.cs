/*
 * Does rectangle arithmetic on immutable values: only the corner and size are stored, and the
 * tests compare edges derived from them, so they rely on sizes that aren't negative.
 */
using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Axis-aligned rectangle, given by its lower left corner and size.</summary>
public readonly record struct Area(Vector2 Min, Vector2 Size)
{
    public Area(float x, float y, float width, float height) : this(new Vector2(x, y), new Vector2(width, height)) { }

    public Vector2 Max => Min + Size;
    public Vector2 Center => Min + Size / 2;
    public float Width => Size.X;
    public float Height => Size.Y;

    public static Area Between(Vector2 min, Vector2 max) => new(min, max - min);

    /// <summary>
    /// All four edges count as inside, so a point on a shared border is in both neighbours.
    /// </summary>
    public bool Contains(Vector2 point) =>
        point.X >= Min.X && point.Y >= Min.Y && point.X <= Max.X && point.Y <= Max.Y;

    /// <summary>
    /// Strict comparisons: areas that only touch don't overlap.
    /// </summary>
    public bool Overlaps(Area other) =>
        Min.X < other.Max.X && other.Min.X < Max.X && Min.Y < other.Max.Y && other.Min.Y < Max.Y;

    public Area Intersect(Area other)
    {
        var min = Vector2.Max(Min, other.Min);
        // The outer Max keeps the size from going negative: for x spans 0 to 2 and 5 to 7, the
        // result starts at 5 with width 0.
        return Between(min, Vector2.Max(min, Vector2.Min(Max, other.Max)));
    }

    /// <summary>Returns the bounding box of the transformed rectangle.</summary>
    public Area Transformed(in Matrix3x2 transform)
    {
        var center = Vector2.Transform(Center, transform);
        // Absolute values add up the reach of both half-axes: a 4 by 2 area turned by 90 degrees
        // gets half (1, 2).
        var half = Vector2.Abs(new Vector2(transform.M11, transform.M12) * Width / 2) + Vector2.Abs(new Vector2(transform.M21, transform.M22) * Height / 2);
        return Between(center - half, center + half);
    }

    public Area Grow(float margin) => new(Min - new Vector2(margin), Size + new Vector2(margin * 2));
}
