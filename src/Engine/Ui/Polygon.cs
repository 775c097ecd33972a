using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// A shape with one distance from the middle for each corner, the first one at the top, then clockwise: a hero's values
/// in one picture.
/// </summary>
public sealed class Polygon : Graphic
{
    private const int MostCorners = 32;

    /// <summary>A share of half the element for each corner, 0 to 1.</summary>
    public IReadOnlyList<float> Distances { get; set; } = [1, 1, 1, 1, 1, 1];

    /// <summary>The width of its line; 0 fills it.</summary>
    public float Line { get; set; }

    protected override void Paint(Batch batch)
    {
        var count = Math.Min(Distances.Count, MostCorners);
        if (count < 3) return;
        var texture = batch.Plain(out var white);
        var color = Batch.Pack(Tint);
        var toWorld = Rect.ToPlane;
        var area = Rect.Area;
        Span<Vertex> corners = stackalloc Vertex[count * 2];
        Span<ushort> indices = stackalloc ushort[count * 6];
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / count);
            var outer = new Vector2(sin, cos) * area.Size / 2 * Distances[i];
            var inner = Line > 0 && outer != Vector2.Zero ? outer * MathF.Max(0, 1 - Line / outer.Length()) : Vector2.Zero;
            corners[i * 2] = new Vertex(Vector2.Transform(area.Center + outer, toWorld), white, color, 0);
            corners[i * 2 + 1] = new Vertex(Vector2.Transform(area.Center + inner, toWorld), white, color, 0);
            var (here, next) = ((ushort)(i * 2), (ushort)((i + 1) % count * 2));
            ReadOnlySpan<ushort> twoTriangles = [here, next, (ushort)(next + 1), here, (ushort)(next + 1), (ushort)(here + 1)];
            twoTriangles.CopyTo(indices[(i * 6)..]);
        }
        batch.Triangles(texture, corners, indices);
    }
}
