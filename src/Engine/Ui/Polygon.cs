using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// A shape with one distance from the middle for each corner, the first one at the top, then clockwise: a hero's values
/// in one picture.
/// </summary>
public sealed class Polygon : Graphic
{
    private const int MostCorners = 32;

    /// <summary>Half the width over which an edge fades out, so that slanted ones aren't jagged.</summary>
    private const float Soft = 0.6f;

    /// <summary>A share of half the element for each corner, 0 to 1.</summary>
    public IReadOnlyList<float> Distances { get; set; } = [1, 1, 1, 1, 1, 1];

    /// <summary>The width of its line; 0 fills it.</summary>
    public float Line { get; set; }

    /// <summary>Draws rings from the outer edge inwards, each joined to the one before.</summary>
    protected override void Paint(Batch batch)
    {
        var count = Math.Min(Distances.Count, MostCorners);
        if (count < 3) return;
        ReadOnlySpan<(float Inset, bool IsSeen)> rings = Line > 0
            ? [(-Soft, false), (Soft, true), (Line - Soft, true), (Line + Soft, false)]
            : [(-Soft, false), (Soft, true), (float.PositiveInfinity, true)];
        var texture = batch.Plain(out var white);
        var color = Batch.Pack(Tint);
        var toWorld = Rect.ToPlane;
        Span<Vertex> corners = stackalloc Vertex[count * rings.Length];
        Span<ushort> indices = stackalloc ushort[count * (rings.Length - 1) * 6];
        var filled = 0;
        for (var ring = 0; ring < rings.Length; ring++)
            for (var i = 0; i < count; i++)
            {
                var place = Vector2.Transform(Rect.Area.Center + Corner(i, count, rings[ring].Inset), toWorld);
                corners[ring * count + i] = new Vertex(place, white, rings[ring].IsSeen ? color : 0, 0);
                if (ring == 0) continue;
                var (here, next) = (ring * count + i, ring * count + (i + 1) % count);
                foreach (var corner in (ReadOnlySpan<int>)[here - count, next - count, next, here - count, next, here])
                    indices[filled++] = (ushort)corner;
            }
        batch.Triangles(texture, corners, indices);
    }

    /// <summary>A corner moved inwards, so that both of its sides are that far from where they were.</summary>
    private Vector2 Corner(int index, int count, float inset)
    {
        if (float.IsInfinity(inset)) return Vector2.Zero;
        var corner = Corner(index, count);
        var first = Outwards(corner - Corner(index - 1, count));
        var second = Outwards(Corner(index + 1, count) - corner);
        return corner - (first + second) * inset / MathF.Max(0.2f, 1 + Vector2.Dot(first, second));
    }

    private Vector2 Corner(int index, int count)
    {
        index = (index + count) % count;
        var (sin, cos) = MathF.SinCos(index * MathF.Tau / count);
        return new Vector2(sin, cos) * Rect.Size / 2 * Distances[index];
    }

    private static Vector2 Outwards(Vector2 side) =>
        side == Vector2.Zero ? Vector2.Zero : Vector2.Normalize(new Vector2(-side.Y, side.X));
}
