using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Draws a sprite over an area in several ways, for the world and the user interface alike. Colours are packed by
/// <see cref="Batch.Pack"/> and <see cref="Batch.PackDark"/>. Nothing is drawn until the sprite's pixels are loaded.
/// </summary>
public static class SpriteShapes
{
    /// <summary>Stretches the sprite over the area.</summary>
    public static void DrawStretched(Batch batch, Sprite sprite, in Matrix3x2 toWorld, Area area, uint color, uint darkTint = 0)
    {
        if (sprite.Texture is not { } texture) return;
        batch.UvArea = sprite.UvArea;
        batch.DrawQuad(texture, sprite.UvArea, toWorld, area, color, darkTint);
    }

    /// <summary>Draws the sprite nine-sliced: the corners keep their size, the edges and the middle stretch.</summary>
    /// <param name="scale">Units of the area per sprite unit.</param>
    public static void DrawSliced(Batch batch, Sprite sprite, in Matrix3x2 toWorld, Area area, uint color, uint darkTint = 0, float scale = 1)
    {
        if (sprite.Texture is not { } texture) return;
        if (sprite.Border == Vector4.Zero)
        {
            DrawStretched(batch, sprite, toWorld, area, color, darkTint);
            return;
        }
        batch.UvArea = sprite.UvArea;
        var minBorder = new Vector2(sprite.Border.X, sprite.Border.Y);
        var maxBorder = new Vector2(sprite.Border.Z, sprite.Border.W);
        // Shrinks the borders if the area is smaller than them.
        var shrinkFactor = Vector2.Min(Vector2.One, area.Size / Vector2.Max((minBorder + maxBorder) * scale, new Vector2(float.Epsilon)));
        ReadOnlySpan<Vector2> positions = [area.Min, area.Min + minBorder * scale * shrinkFactor, area.Max - maxBorder * scale * shrinkFactor, area.Max];
        ReadOnlySpan<Vector2> fractions = [Vector2.Zero, minBorder / sprite.Size, Vector2.One - maxBorder / sprite.Size, Vector2.One];
        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                var min = new Vector2(positions[column].X, positions[row].Y);
                var max = new Vector2(positions[column + 1].X, positions[row + 1].Y);
                if (max.X <= min.X || max.Y <= min.Y) continue;
                var uv = UvBetween(sprite, new Vector2(fractions[column].X, fractions[row].Y), new Vector2(fractions[column + 1].X, fractions[row + 1].Y));
                batch.DrawQuad(texture, uv, toWorld, Area.Between(min, max), color, darkTint);
            }
        }
    }

    /// <summary>Repeats the sprite from the lower left. The last column and row are cropped.</summary>
    public static void DrawTiled(Batch batch, Sprite sprite, in Matrix3x2 toWorld, Area area, uint color, uint darkTint = 0, float scale = 1)
    {
        var tile = sprite.Size * scale;
        if (sprite.Texture is not { } texture || tile.X <= 0 || tile.Y <= 0) return;
        batch.UvArea = sprite.UvArea;
        for (var y = area.Min.Y; y < area.Max.Y; y += tile.Y)
        {
            for (var x = area.Min.X; x < area.Max.X; x += tile.X)
            {
                var min = new Vector2(x, y);
                var size = Vector2.Min(tile, area.Max - min);
                batch.DrawQuad(texture, UvBetween(sprite, Vector2.Zero, size / tile), toWorld, new Area(min, size), color, darkTint);
            }
        }
    }

    /// <summary>Stretches the sprite over the area, but shows only the part given by <paramref name="fill"/>.</summary>
    public static void DrawFilled(Batch batch, Sprite sprite, in Matrix3x2 toWorld, Area area, Fill fill, uint color, uint darkTint = 0)
    {
        if (sprite.Texture is not { } texture || fill.Amount <= 0) return;
        if (fill.Amount >= 1)
        {
            DrawStretched(batch, sprite, toWorld, area, color, darkTint);
            return;
        }
        batch.UvArea = sprite.UvArea;
        if (fill.Method == FillMethod.Linear)
        {
            var (min, max) = fill.LinearBounds;
            batch.DrawQuad(texture, UvBetween(sprite, min, max), toWorld, Area.Between(area.Min + area.Size * min, area.Min + area.Size * max), color,
                darkTint);
            return;
        }
        Span<Vector2> outline = stackalloc Vector2[Fill.MaxPoints];
        var count = fill.WriteOutline(outline);
        Span<Vertex> vertices = stackalloc Vertex[Fill.MaxPoints];
        Span<ushort> indices = stackalloc ushort[(Fill.MaxPoints - 2) * 3];
        for (var i = 0; i < count; i++)
        {
            var point = outline[i];
            var uv = sprite.UvArea.Min + new Vector2(point.X, 1 - point.Y) * sprite.UvArea.Size;
            vertices[i] = new Vertex(Vector2.Transform(area.Min + area.Size * point, toWorld), uv, color, darkTint);
        }
        for (var i = 2; i < count; i++)
        {
            var triangle = indices[((i - 2) * 3)..];
            (triangle[0], triangle[1], triangle[2]) = (0, (ushort)(i - 1), (ushort)i);
        }
        batch.DrawTriangles(texture, vertices[..count], indices[..((count - 2) * 3)]);
    }

    /// <summary>UV rectangle between two points of the sprite, 0 to 1 from its lower left.</summary>
    private static Area UvBetween(Sprite sprite, Vector2 from, Vector2 to) => Area.Between(
        sprite.UvArea.Min + new Vector2(from.X, 1 - to.Y) * sprite.UvArea.Size,
        sprite.UvArea.Min + new Vector2(to.X, 1 - from.Y) * sprite.UvArea.Size);
}
