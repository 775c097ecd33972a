using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Geometry of a collider: convex parts with a common rounding radius. Points are relative to an origin, to keep float
/// precision in a large world.
/// </summary>
internal sealed class ColliderShape
{
    public Vector2 Origin;

    /// <summary>Rounding radius around the points and edges.</summary>
    public float Radius;

    private ShapePart[] _parts = new ShapePart[1];
    private Vector2[] _corners = new Vector2[4];
    private int _cornerCount;

    public int PartCount { get; private set; }

    /// <summary>Position-independent hash of the geometry.</summary>
    public long Hash { get; private set; }

    public Area Bounds
    {
        get
        {
            if (PartCount == 0) return new Area(Origin, Vector2.Zero);
            var (min, max) = (_parts[0].Min, _parts[0].Max);
            for (var i = 1; i < PartCount; i++)
                (min, max) = (Vector2.Min(min, _parts[i].Min), Vector2.Max(max, _parts[i].Max));
            return Area.Between(min + Origin, max + Origin);
        }
    }

    public ref readonly ShapePart Part(int index) => ref _parts[index];

    /// <summary>Returns the axis-aligned bounding box of a part, in world space.</summary>
    public Area PartBounds(int partIndex) => Area.Between(Origin + _parts[partIndex].Min, Origin + _parts[partIndex].Max);

    public ReadOnlySpan<Vector2> Corners(int partIndex) => _corners.AsSpan(_parts[partIndex].FirstCornerIndex, _parts[partIndex].CornerCount);

    public void Clear(float radius = 0)
    {
        Radius = radius;
        PartCount = _cornerCount = 0;
        Hash = BitConverter.SingleToInt32Bits(radius);
    }

    /// <summary>Adds a convex part: a point, a line segment or a polygon, with its corners in either direction.</summary>
    public void Add(ReadOnlySpan<Vector2> corners) => Add(corners, Vector2.Zero, Matrix3x2.Identity);

    /// <summary>Adds a convex part whose corners are first offset and then transformed.</summary>
    public void Add(ReadOnlySpan<Vector2> corners, Vector2 offset, in Matrix3x2 transform)
    {
        if (corners.IsEmpty) return;
        if (PartCount == _parts.Length) Array.Resize(ref _parts, PartCount * 2);
        if (_cornerCount + corners.Length > _corners.Length)
            Array.Resize(ref _corners, Math.Max(_corners.Length * 2, _cornerCount + corners.Length));

        var added = _corners.AsSpan(_cornerCount, corners.Length);
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        for (var i = 0; i < added.Length; i++)
        {
            added[i] = Vector2.Transform(corners[i] + offset, transform);
            (min, max) = (Vector2.Min(min, added[i]), Vector2.Max(max, added[i]));
            Hash += HashOf(added[i]) * (PartCount + 1);
        }
        if (TwiceArea(added) < 0) added.Reverse();
        _parts[PartCount++] = new ShapePart
        {
            FirstCornerIndex = _cornerCount,
            CornerCount = corners.Length,
            Min = min - new Vector2(Radius),
            Max = max + new Vector2(Radius),
        };
        _cornerCount += corners.Length;
    }

    public void AddBox(Vector2 center, Vector2 size, in Matrix3x2 transform)
    {
        var half = size / 2;
        Add([-half, half with { Y = -half.Y }, half, half with { X = -half.X }], center, transform);
    }

    /// <summary>
    /// Returns the hash of a corner. The hashes of all corners are added up, so that the result doesn't depend on the
    /// first corner.
    /// </summary>
    private static long HashOf(Vector2 corner)
    {
        // Adding 0 turns −0 into 0, so that both have the same hash.
        var bits = (ulong)BitConverter.SingleToUInt32Bits(corner.X + 0f) << 32 | BitConverter.SingleToUInt32Bits(corner.Y + 0f);
        bits *= 0x9E3779B97F4A7C15;
        return (long)(bits ^ bits >> 29);
    }

    /// <summary>Returns twice the signed area; positive for counter-clockwise corners.</summary>
    public static float TwiceArea(ReadOnlySpan<Vector2> corners)
    {
        var area = 0f;
        for (var i = 2; i < corners.Length; i++)
            area += Cross(corners[i - 1] - corners[0], corners[i] - corners[0]);
        return area;
    }

    public static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}

internal struct ShapePart
{
    public int FirstCornerIndex;
    public int CornerCount;

    /// <summary>Lower left corner of the bounding box, which includes the rounding radius. Relative to the shape's origin.</summary>
    public Vector2 Min;
    public Vector2 Max;
}
