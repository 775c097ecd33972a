using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Radar chart: a polygon with a separate radius for each vertex, clockwise from the top. Shows a hero's stats, for example.</summary>
public sealed class RadarChart : Graphic
{
    private const int MaxVertices = 32;

    /// <summary>Half the width of the antialiased edge.</summary>
    private const float HalfEdgeWidth = 0.6f;

    /// <summary>Radius of each vertex as a fraction of half the element's size, 0 to 1.</summary>
    public IReadOnlyList<float> Radii { get; set; } = [1, 1, 1, 1, 1, 1];

    /// <summary>Line width; 0 fills the polygon.</summary>
    public float LineWidth { get; set; }

    /// <summary>Draws rings of vertices from the outer edge inwards, each connected to the one before.</summary>
    protected override void Paint(Batch batch)
    {
        var count = Math.Min(Radii.Count, MaxVertices);
        if (count < 3) return;
        ReadOnlySpan<(float Inset, bool IsVisible)> rings = LineWidth > 0
            ? [(-HalfEdgeWidth, false), (HalfEdgeWidth, true), (LineWidth - HalfEdgeWidth, true), (LineWidth + HalfEdgeWidth, false)]
            : [(-HalfEdgeWidth, false), (HalfEdgeWidth, true), (float.PositiveInfinity, true)];
        var texture = batch.GetWhiteTexture(out var whiteUv);
        var color = Batch.Pack(Tint);
        var toWorld = Rect.ToWorld2D;
        Span<Vertex> vertices = stackalloc Vertex[count * rings.Length];
        Span<ushort> indices = stackalloc ushort[count * (rings.Length - 1) * 6];
        var indexCount = 0;
        for (var ring = 0; ring < rings.Length; ring++)
            for (var i = 0; i < count; i++)
            {
                var position = Vector2.Transform(Rect.Area.Center + VertexPosition(i, count, rings[ring].Inset), toWorld);
                vertices[ring * count + i] = new Vertex(position, whiteUv, rings[ring].IsVisible ? color : 0, 0);
                if (ring == 0) continue;
                var (current, next) = (ring * count + i, ring * count + (i + 1) % count);
                foreach (var vertex in (ReadOnlySpan<int>)[current - count, next - count, next, current - count, next, current])
                    indices[indexCount++] = (ushort)vertex;
            }
        batch.DrawTriangles(texture, vertices, indices);
    }

    /// <summary>Returns a vertex moved inwards, so that both adjacent sides are offset by that distance.</summary>
    private Vector2 VertexPosition(int index, int count, float inset)
    {
        if (float.IsInfinity(inset)) return Vector2.Zero;
        var vertex = VertexPosition(index, count);
        var first = Normal(vertex - VertexPosition(index - 1, count));
        var second = Normal(VertexPosition(index + 1, count) - vertex);
        return vertex - (first + second) * inset / MathF.Max(0.2f, 1 + Vector2.Dot(first, second));
    }

    private Vector2 VertexPosition(int index, int count)
    {
        index = (index + count) % count;
        var (sin, cos) = MathF.SinCos(index * MathF.Tau / count);
        return new Vector2(sin, cos) * Rect.Size / 2 * Radii[index];
    }

    private static Vector2 Normal(Vector2 edge) =>
        edge == Vector2.Zero ? Vector2.Zero : Vector2.Normalize(new Vector2(-edge.Y, edge.X));
}
