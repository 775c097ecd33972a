using System.Numerics;

namespace Eightfold;

/// <summary>Nine-sliced outline around a <see cref="SlantedPicture"/>.</summary>
public sealed class SlantedOutline : Graphic
{
    private const int Lines = 4;

    public Sprite Sprite { get; set; } = null!;

    /// <inheritdoc cref="SlantedPicture.SlantLeft"/>
    public float SlantLeft { get; set; }

    /// <inheritdoc cref="SlantedPicture.SlantLeft"/>
    public float SlantRight { get; set; }

    protected override void Paint(Batch batch)
    {
        if (Sprite.Texture is not { } texture) return;
        var (area, toWorld, light) = (Rect.Area, Rect.ToPlane, Batch.Pack(Tint));
        var border = new Vector2(Sprite.Border.X, Sprite.Border.Y);
        // In a small area, the corners are scaled down.
        var corner = Vector2.Min(border, area.Size / 2);
        var corners = batch.Grid(texture, Lines, Lines);
        for (var column = 0; column < Lines; column++)
            for (var row = 0; row < Lines; row++)
            {
                var side = new Vector2(column < 2 ? -1 : 1, row < 2 ? 1 : -1);
                var inwards = new Vector2(column is 1 or 2 ? 1 : 0, row is 1 or 2 ? 1 : 0);
                var place = area.Center + side * (area.Size / 2 - inwards * corner);
                place.X += (column < 2 ? SlantLeft : SlantRight) * (place.Y - area.Min.Y) / area.Height;
                var part = SlantedPicture.PartAt(Sprite, side * (Sprite.Size / 2 - inwards * border));
                corners[column * Lines + row] = new Vertex(Vector2.Transform(place, toWorld), part, light, 0);
            }
    }
}
