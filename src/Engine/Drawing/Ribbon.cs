using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Draws a band along a line of points, for lines, lightning and trails.</summary>
public static class Ribbon
{
    /// <summary>Miter limit: sharper corners are cut off instead of ending in a spike.</summary>
    private const float MiterLimit = 2;

    /// <summary>
    /// Draws the band with a sprite stretched along its whole length (the sprite's left at the first point). Without a
    /// sprite it has a plain colour with soft edges.
    /// </summary>
    /// <param name="softness">Fraction of the width that fades out at the edges, 0 to 1. Ignored with a sprite.</param>
    /// <param name="isRing">Whether the last point equals the first, so that the band is joined there.</param>
    public static void Draw(Batch batch, ReadOnlySpan<RibbonPoint> points, Sprite? sprite = null, float softness = 0.3f, bool isRing = false)
    {
        if (points.Length < 2) return;
        if (sprite is null) DrawPlain(batch, points, Math.Clamp(softness, 0, 1), isRing);
        else if (sprite.Texture is { } texture) DrawSprite(batch, points, texture, sprite.UvArea, isRing);
    }

    private static void DrawPlain(Batch batch, ReadOnlySpan<RibbonPoint> points, float softness, bool isRing)
    {
        var texture = batch.GetWhiteTexture(out var whiteUv);
        var vertices = batch.ReserveGrid(texture, points.Length, 4);
        for (var i = 0; i < points.Length; i++, vertices = vertices[4..])
        {
            ref readonly var point = ref points[i];
            var side = Miter(points, i, isRing) * (point.Width / 2);
            vertices[0] = new Vertex(point.Position - side, whiteUv, 0, 0);
            vertices[1] = new Vertex(point.Position - side * (1 - softness), whiteUv, point.Color, 0);
            vertices[2] = new Vertex(point.Position + side * (1 - softness), whiteUv, point.Color, 0);
            vertices[3] = new Vertex(point.Position + side, whiteUv, 0, 0);
        }
    }

    private static void DrawSprite(Batch batch, ReadOnlySpan<RibbonPoint> points, Texture texture, Area uvArea, bool isRing)
    {
        var length = 0f;
        for (var i = 1; i < points.Length; i++) length += Vector2.Distance(points[i - 1].Position, points[i].Position);
        if (length <= 0) return;
        batch.UvArea = uvArea;
        var vertices = batch.ReserveGrid(texture, points.Length, 2);
        var offset = 0f;
        for (var i = 0; i < points.Length; i++, vertices = vertices[2..])
        {
            ref readonly var point = ref points[i];
            if (i > 0) offset += Vector2.Distance(points[i - 1].Position, point.Position);
            var side = Miter(points, i, isRing) * (point.Width / 2);
            var x = uvArea.Min.X + uvArea.Width * offset / length;
            vertices[0] = new Vertex(point.Position - side, new Vector2(x, uvArea.Max.Y), point.Color, 0);
            vertices[1] = new Vertex(point.Position + side, new Vector2(x, uvArea.Min.Y), point.Color, 0);
        }
    }

    /// <summary>Miter: offset to the left edge at a point, long enough that both neighbouring segments keep their width.</summary>
    private static Vector2 Miter(ReadOnlySpan<RibbonPoint> points, int i, bool isRing)
    {
        var before = Direction(points, isRing && i == 0 ? points.Length - 1 : i, -1);
        var after = Direction(points, isRing && i == points.Length - 1 ? 0 : i, 1);
        if (before == Vector2.Zero) before = after;
        if (after == Vector2.Zero) after = before;
        var middle = before + after;
        if (middle.LengthSquared() < 1e-6f) return new Vector2(-before.Y, before.X);
        middle = Vector2.Normalize(middle);
        return new Vector2(-middle.Y, middle.X) * MathF.Min(MiterLimit, 1 / MathF.Max(0.01f, Vector2.Dot(middle, before)));
    }

    /// <summary>
    /// Direction of the line before (step −1) or after (step 1) a point, skipping points at the same position. Zero at
    /// an end of the line.
    /// </summary>
    private static Vector2 Direction(ReadOnlySpan<RibbonPoint> points, int i, int step)
    {
        for (var j = i + step; (uint)j < (uint)points.Length; j += step)
        {
            var offset = (points[j].Position - points[i].Position) * step;
            if (offset.LengthSquared() > 1e-10f) return Vector2.Normalize(offset);
        }
        return Vector2.Zero;
    }
}

/// <param name="Color">Packed by <see cref="Batch.Pack"/>.</param>
public readonly record struct RibbonPoint(Vector2 Position, float Width, uint Color);
