using System.Numerics;

namespace Eightfold.Engine;

/// <summary>How much of a picture is seen, and where it begins.</summary>
/// <param name="Amount">0 to 1.</param>
/// <param name="From">Linear: the edge at which it begins. Radial: the side at which the hand of the clock starts or hangs.</param>
public readonly record struct Fill(FillMethod Method, float Amount, FillOrigin From = FillOrigin.Left, bool Clockwise = true)
{
    /// <summary>The middle, both ends of the hand's way and the four corners.</summary>
    internal const int MostCorners = 7;

    /// <summary>What a linear fill shows, 0 to 1 from the lower left.</summary>
    internal (Vector2 Min, Vector2 Max) Stripe => From switch
    {
        FillOrigin.Left => (Vector2.Zero, new Vector2(Amount, 1)),
        FillOrigin.Right => (new Vector2(1 - Amount, 0), Vector2.One),
        FillOrigin.Bottom => (Vector2.Zero, new Vector2(1, Amount)),
        _ => (new Vector2(0, 1 - Amount), Vector2.One),
    };

    /// <summary>The outline of what a radial fill shows, 0 to 1 from the lower left, beginning where the hand hangs.</summary>
    internal int Outline(Span<Vector2> outline)
    {
        // Into the picture from the side where the hand hangs, in quarters of a turn.
        var inwards = From switch { FillOrigin.Left => 0, FillOrigin.Bottom => 1, FillOrigin.Right => 2, _ => 3 };
        var (hangs, middle, turn) = Method switch
        {
            FillMethod.Radial90 => (Direction(inwards + 1.5f, 0.5f * MathF.Sqrt(2)), inwards - 0.5f, 1f),
            FillMethod.Radial180 => (Direction(inwards + 2, 0.5f), inwards, 2f),
            _ => (Vector2.Zero, inwards, 4f),
        };
        hangs += new Vector2(0.5f);
        var sign = Clockwise ? -1 : 1;
        var start = middle - sign * turn / 2;
        var end = start + sign * turn * Amount;

        var count = 0;
        outline[count++] = hangs;
        outline[count++] = Edge(hangs, start);
        // The corners that the hand passes, in its order.
        var passed = 0f;
        while (NextCorner(hangs, start, sign, ref passed) is { } corner && passed < turn * Amount) outline[count++] = corner;
        outline[count++] = Edge(hangs, end);
        return count;
    }

    private static Vector2 Direction(float quarters, float length)
    {
        var (sin, cos) = MathF.SinCos(quarters * MathF.PI / 2);
        return new Vector2(cos, sin) * length;
    }

    /// <summary>Where the hand leaves the picture.</summary>
    private static Vector2 Edge(Vector2 hangs, float quarters)
    {
        var way = Direction(quarters, 1);
        var x = MathF.Abs(way.X) < 1e-6f ? float.MaxValue : ((way.X > 0 ? 1 : 0) - hangs.X) / way.X;
        var y = MathF.Abs(way.Y) < 1e-6f ? float.MaxValue : ((way.Y > 0 ? 1 : 0) - hangs.Y) / way.Y;
        return hangs + way * MathF.Min(x, y);
    }

    /// <summary>The next corner after the hand has gone so far from its start.</summary>
    private static Vector2? NextCorner(Vector2 hangs, float start, int sign, ref float passed)
    {
        Vector2? next = null;
        var nearest = float.MaxValue;
        for (var i = 0; i < 4; i++)
        {
            var corner = new Vector2(i & 1, i >> 1);
            var way = corner - hangs;
            if (way.LengthSquared() < 1e-6f) continue;
            var quarters = MathF.Atan2(way.Y, way.X) / (MathF.PI / 2);
            var distance = ((quarters - start) * sign % 4 + 4) % 4;
            if (distance <= passed + 1e-4f || distance >= nearest) continue;
            (next, nearest) = (corner, distance);
        }
        passed = nearest;
        return next;
    }
}

/// <summary>Radial90 hangs in the corner clockwise of its origin, Radial180 in the middle of its edge, Radial360 in the centre.</summary>
public enum FillMethod : byte { Linear, Radial90, Radial180, Radial360 }

public enum FillOrigin : byte { Left, Bottom, Right, Top }
