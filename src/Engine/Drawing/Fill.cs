using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Visible part of a partly filled image, such as a health bar or a cooldown.</summary>
/// <param name="Amount">0 to 1.</param>
/// <param name="Origin">
/// Edge at which a linear fill starts. A radial fill turns around a corner of this edge (Radial90), around its middle
/// (Radial180), or around the centre of the image, starting towards this edge (Radial360).
/// </param>
public readonly record struct Fill(FillMethod Method, float Amount, FillOrigin Origin = FillOrigin.Left, bool Clockwise = true)
{
    /// <summary>Maximum number of points of a radial outline: the pivot, both ends of the arc, and the four corners.</summary>
    internal const int MaxPoints = 7;

    /// <summary>Visible rectangle of a linear fill, 0 to 1 from the lower left.</summary>
    internal (Vector2 Min, Vector2 Max) LinearBounds => Origin switch
    {
        FillOrigin.Left => (Vector2.Zero, new Vector2(Amount, 1)),
        FillOrigin.Right => (new Vector2(1 - Amount, 0), Vector2.One),
        FillOrigin.Bottom => (Vector2.Zero, new Vector2(1, Amount)),
        _ => (new Vector2(0, 1 - Amount), Vector2.One),
    };

    /// <summary>
    /// Writes the outline of the visible part of a radial fill, 0 to 1 from the lower left, starting at the pivot.
    /// Returns the number of points.
    /// </summary>
    internal int WriteOutline(Span<Vector2> outline)
    {
        // Angles are in quarter turns, counter-clockwise from the right. This one points from the origin's edge into the image.
        var inwardDirection = Origin switch { FillOrigin.Left => 0, FillOrigin.Bottom => 1, FillOrigin.Right => 2, _ => 3 };
        var (pivot, middleAngle, fullArc) = Method switch
        {
            FillMethod.Radial90 => (Direction(inwardDirection + 1.5f, 0.5f * MathF.Sqrt(2)), inwardDirection - 0.5f, 1f),
            FillMethod.Radial180 => (Direction(inwardDirection + 2, 0.5f), inwardDirection, 2f),
            _ => (Vector2.Zero, inwardDirection, 4f),
        };
        pivot += new Vector2(0.5f);
        var sign = Clockwise ? -1 : 1;
        var startAngle = middleAngle - sign * fullArc / 2;
        var endAngle = startAngle + sign * fullArc * Amount;

        var count = 0;
        outline[count++] = pivot;
        outline[count++] = EdgePoint(pivot, startAngle);
        // Corners of the image within the arc, in the direction of the fill.
        var coveredAngle = 0f;
        while (NextCorner(pivot, startAngle, sign, ref coveredAngle) is { } corner && coveredAngle < fullArc * Amount) outline[count++] = corner;
        outline[count++] = EdgePoint(pivot, endAngle);
        return count;
    }

    private static Vector2 Direction(float quarterTurns, float length)
    {
        var (sin, cos) = MathF.SinCos(quarterTurns * MathF.PI / 2);
        return new Vector2(cos, sin) * length;
    }

    /// <summary>Point at which a ray from the pivot leaves the image.</summary>
    private static Vector2 EdgePoint(Vector2 pivot, float quarterTurns)
    {
        var direction = Direction(quarterTurns, 1);
        var x = MathF.Abs(direction.X) < 1e-6f ? float.MaxValue : ((direction.X > 0 ? 1 : 0) - pivot.X) / direction.X;
        var y = MathF.Abs(direction.Y) < 1e-6f ? float.MaxValue : ((direction.Y > 0 ? 1 : 0) - pivot.Y) / direction.Y;
        return pivot + direction * MathF.Min(x, y);
    }

    /// <summary>
    /// Finds the next corner beyond the angle that is already covered. Both angles are in quarter turns, the covered
    /// one counted from the start angle.
    /// </summary>
    private static Vector2? NextCorner(Vector2 pivot, float startAngle, int sign, ref float coveredAngle)
    {
        Vector2? next = null;
        var nearest = float.MaxValue;
        for (var i = 0; i < 4; i++)
        {
            var corner = new Vector2(i & 1, i >> 1);
            var direction = corner - pivot;
            if (direction.LengthSquared() < 1e-6f) continue;
            var quarterTurns = MathF.Atan2(direction.Y, direction.X) / (MathF.PI / 2);
            var distance = ((quarterTurns - startAngle) * sign % 4 + 4) % 4;
            if (distance <= coveredAngle + 1e-4f || distance >= nearest) continue;
            (next, nearest) = (corner, distance);
        }
        coveredAngle = nearest;
        return next;
    }
}

/// <summary>
/// Radial fills turn around a pivot. For Radial90 it's a corner of the image: the lower left for a fill from the
/// bottom, the upper left from the left, the upper right from the top, the lower right from the right. For Radial180
/// it's the middle of the edge at which the fill starts, for Radial360 the centre.
/// </summary>
public enum FillMethod : byte { Linear, Radial90, Radial180, Radial360 }

public enum FillOrigin : byte { Left, Bottom, Right, Top }
