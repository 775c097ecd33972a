using System.Numerics;

namespace Eightfold;

/// <summary>A part of a picture between two slanted edges; a plain shape without one.</summary>
public sealed class SlantedPicture : Graphic
{
    /// <summary>Half the width over which an edge fades out.</summary>
    private const float Soft = 0.7f;

    public Sprite? Sprite { get; set; }

    /// <summary>How much further right an edge is at the top than at the bottom.</summary>
    public float SlantLeft { get; set; }

    /// <inheritdoc cref="SlantLeft"/>
    public float SlantRight { get; set; }

    /// <summary>Seen in the middle, from the middle of the picture.</summary>
    public Vector2 Focus { get; set; }

    /// <summary>Of the picture, to how it was drawn.</summary>
    public float Zoom { get; set; } = 1;

    protected override void Paint(Batch batch)
    {
        var (area, toWorld, light) = (Rect.Area, Rect.ToPlane, Batch.Pack(Tint));
        var plain = Vector2.Zero;
        if ((Sprite is { } wanted ? wanted.Texture : batch.Plain(out plain)) is not { } texture) return;
        var middle = area.Center + new Vector2((SlantLeft + SlantRight) / 4, 0);
        var corners = batch.Sheet(texture, columns: 4, rows: 2);
        for (var column = 0; column < 4; column++)
            for (var row = 0; row < 2; row++)
            {
                var (isLeft, isTop) = (column < 2, row == 0);
                var x = (isLeft ? area.Min.X : area.Max.X) + (isTop ? isLeft ? SlantLeft : SlantRight : 0) + (column % 2 == 0 ? -Soft : Soft);
                var place = new Vector2(x, isTop ? area.Max.Y : area.Min.Y);
                var part = Sprite is { } sprite ? PartAt(sprite, (place - middle) / Zoom + Focus) : plain;
                corners[column * 2 + row] = new Vertex(Vector2.Transform(place, toWorld), part, column is 0 or 3 ? 0 : light, 0);
            }
    }

    /// <param name="place">From the middle of the picture.</param>
    private static Vector2 PartAt(Sprite sprite, Vector2 place) =>
        sprite.Part.Min + sprite.Part.Size * (new Vector2(0.5f) + new Vector2(place.X, -place.Y) / sprite.Size);
}
