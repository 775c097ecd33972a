using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A band along some points, as lines, lightning and trails draw it.</summary>
public static class Ribbon
{
    /// <summary>A sharp corner is cut off rather than drawn out into a spike.</summary>
    private const float MostStretch = 2;

    /// <summary>
    /// Draws it with a sprite stretched along the whole length (its left at the first point), or without one in plain
    /// colour whose edges fade.
    /// </summary>
    /// <param name="softness">The share of the width that fades, 0 to 1; for a plain band.</param>
    /// <param name="isRing">The last point is the first one again, and the band runs on there.</param>
    public static void Draw(Batch batch, ReadOnlySpan<RibbonPoint> points, Sprite? sprite = null, float softness = 0.3f, bool isRing = false)
    {
        if (points.Length < 2) return;
        if (sprite is null) DrawPlain(batch, points, Math.Clamp(softness, 0, 1), isRing);
        else if (sprite.Texture is { } texture) DrawSprite(batch, points, texture, sprite.Part, isRing);
    }

    private static void DrawPlain(Batch batch, ReadOnlySpan<RibbonPoint> points, float softness, bool isRing)
    {
        var texture = batch.Plain(out var white);
        var to = batch.Sheet(texture, points.Length, 4);
        for (var i = 0; i < points.Length; i++, to = to[4..])
        {
            ref readonly var point = ref points[i];
            var side = Side(points, i, isRing) * (point.Width / 2);
            to[0] = new Vertex(point.Place - side, white, 0, 0);
            to[1] = new Vertex(point.Place - side * (1 - softness), white, point.Color, 0);
            to[2] = new Vertex(point.Place + side * (1 - softness), white, point.Color, 0);
            to[3] = new Vertex(point.Place + side, white, 0, 0);
        }
    }

    private static void DrawSprite(Batch batch, ReadOnlySpan<RibbonPoint> points, Texture texture, Area part, bool isRing)
    {
        var whole = 0f;
        for (var i = 1; i < points.Length; i++) whole += Vector2.Distance(points[i - 1].Place, points[i].Place);
        if (whole <= 0) return;
        batch.Part = part;
        var to = batch.Sheet(texture, points.Length, 2);
        var way = 0f;
        for (var i = 0; i < points.Length; i++, to = to[2..])
        {
            ref readonly var point = ref points[i];
            if (i > 0) way += Vector2.Distance(points[i - 1].Place, point.Place);
            var side = Side(points, i, isRing) * (point.Width / 2);
            var x = part.Min.X + part.Width * way / whole;
            to[0] = new Vertex(point.Place - side, new Vector2(x, part.Max.Y), point.Color, 0);
            to[1] = new Vertex(point.Place + side, new Vector2(x, part.Min.Y), point.Color, 0);
        }
    }

    /// <summary>To the left of the way at a point, long enough that both neighbours keep their width.</summary>
    private static Vector2 Side(ReadOnlySpan<RibbonPoint> points, int i, bool isRing)
    {
        var before = Direction(points, isRing && i == 0 ? points.Length - 1 : i, -1);
        var after = Direction(points, isRing && i == points.Length - 1 ? 0 : i, 1);
        if (before == Vector2.Zero) before = after;
        if (after == Vector2.Zero) after = before;
        var middle = before + after;
        if (middle.LengthSquared() < 1e-6f) return new Vector2(-before.Y, before.X);
        middle = Vector2.Normalize(middle);
        return new Vector2(-middle.Y, middle.X) * MathF.Min(MostStretch, 1 / MathF.Max(0.01f, Vector2.Dot(middle, before)));
    }

    /// <summary>The way's direction before or behind a point, across neighbours that lie on it; zero at an end.</summary>
    private static Vector2 Direction(ReadOnlySpan<RibbonPoint> points, int i, int step)
    {
        for (var j = i + step; (uint)j < (uint)points.Length; j += step)
        {
            var way = (points[j].Place - points[i].Place) * step;
            if (way.LengthSquared() > 1e-10f) return Vector2.Normalize(way);
        }
        return Vector2.Zero;
    }
}

/// <param name="Color">Packed by <see cref="Batch.Pack"/>.</param>
public readonly record struct RibbonPoint(Vector2 Place, float Width, uint Color);
