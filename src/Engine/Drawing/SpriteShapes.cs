using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// The ways in which a sprite covers an area, for the world and the user interface alike. Colours are packed by
/// <see cref="Batch.Pack"/> and <see cref="Batch.PackDark"/>. Nothing is drawn while the sprite has no pixels.
/// </summary>
public static class SpriteShapes
{
    /// <summary>Stretched.</summary>
    public static void Simple(Batch batch, Sprite sprite, in Matrix3x2 toWorld, Area place, uint color, uint dark = 0)
    {
        if (sprite.Texture is not { } texture) return;
        batch.Part = sprite.Part;
        batch.Quad(texture, sprite.Part, toWorld, place, color, dark);
    }

    /// <summary>In nine parts: the corners keep their size, edges and middle stretch.</summary>
    /// <param name="scale">Units of the area for one of the drawing.</param>
    /// <param name="hollow">Without the middle.</param>
    public static void Sliced(Batch batch, Sprite sprite, in Matrix3x2 toWorld, Area place, uint color, uint dark = 0, float scale = 1, bool hollow = false)
    {
        if (sprite.Texture is not { } texture) return;
        if (sprite.Border == Vector4.Zero && !hollow)
        {
            Simple(batch, sprite, toWorld, place, color, dark);
            return;
        }
        batch.Part = sprite.Part;
        // Left and bottom, right and top.
        var near = new Vector2(sprite.Border.X, sprite.Border.Y);
        var far = new Vector2(sprite.Border.Z, sprite.Border.W);
        // An area smaller than its borders shrinks them.
        var fit = Vector2.Min(Vector2.One, place.Size / Vector2.Max((near + far) * scale, new Vector2(float.Epsilon)));
        ReadOnlySpan<Vector2> places = [place.Min, place.Min + near * scale * fit, place.Max - far * scale * fit, place.Max];
        ReadOnlySpan<Vector2> shares = [Vector2.Zero, near / sprite.Size, Vector2.One - far / sprite.Size, Vector2.One];
        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                if (hollow && row == 1 && column == 1) continue;
                var min = new Vector2(places[column].X, places[row].Y);
                var max = new Vector2(places[column + 1].X, places[row + 1].Y);
                if (max.X <= min.X || max.Y <= min.Y) continue;
                var part = PartOf(sprite, new Vector2(shares[column].X, shares[row].Y), new Vector2(shares[column + 1].X, shares[row + 1].Y));
                batch.Quad(texture, part, toWorld, Area.Between(min, max), color, dark);
            }
        }
    }

    /// <summary>Repeated from the lower left; the last ones are cut off.</summary>
    public static void Tiled(Batch batch, Sprite sprite, in Matrix3x2 toWorld, Area place, uint color, uint dark = 0, float scale = 1)
    {
        var tile = sprite.Size * scale;
        if (sprite.Texture is not { } texture || tile.X <= 0 || tile.Y <= 0) return;
        batch.Part = sprite.Part;
        for (var y = place.Min.Y; y < place.Max.Y; y += tile.Y)
        {
            for (var x = place.Min.X; x < place.Max.X; x += tile.X)
            {
                var min = new Vector2(x, y);
                var size = Vector2.Min(tile, place.Max - min);
                batch.Quad(texture, PartOf(sprite, Vector2.Zero, size / tile), toWorld, new Area(min, size), color, dark);
            }
        }
    }

    /// <summary>As much of the stretched sprite as <paramref name="fill"/> shows.</summary>
    public static void Filled(Batch batch, Sprite sprite, in Matrix3x2 toWorld, Area place, Fill fill, uint color, uint dark = 0)
    {
        if (sprite.Texture is not { } texture || fill.Amount <= 0) return;
        if (fill.Amount >= 1)
        {
            Simple(batch, sprite, toWorld, place, color, dark);
            return;
        }
        batch.Part = sprite.Part;
        if (fill.Method == FillMethod.Linear)
        {
            var (min, max) = fill.Stripe;
            batch.Quad(texture, PartOf(sprite, min, max), toWorld, Area.Between(place.Min + place.Size * min, place.Min + place.Size * max), color, dark);
            return;
        }
        Span<Vector2> outline = stackalloc Vector2[Fill.MostCorners];
        var count = fill.Outline(outline);
        Span<Vertex> corners = stackalloc Vertex[Fill.MostCorners];
        Span<ushort> indices = stackalloc ushort[(Fill.MostCorners - 2) * 3];
        for (var i = 0; i < count; i++)
        {
            var share = outline[i];
            var texturePlace = sprite.Part.Min + new Vector2(share.X, 1 - share.Y) * sprite.Part.Size;
            corners[i] = new Vertex(Vector2.Transform(place.Min + place.Size * share, toWorld), texturePlace, color, dark);
        }
        for (var i = 2; i < count; i++)
        {
            var to = indices[((i - 2) * 3)..];
            (to[0], to[1], to[2]) = (0, (ushort)(i - 1), (ushort)i);
        }
        batch.Triangles(texture, corners[..count], indices[..((count - 2) * 3)]);
    }

    /// <summary>The part of the page between two points of the sprite, 0 to 1 from its lower left.</summary>
    private static Area PartOf(Sprite sprite, Vector2 from, Vector2 to) => Area.Between(
        sprite.Part.Min + new Vector2(from.X, 1 - to.Y) * sprite.Part.Size,
        sprite.Part.Min + new Vector2(to.X, 1 - from.Y) * sprite.Part.Size);
}
