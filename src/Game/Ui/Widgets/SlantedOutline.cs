/*
 * Stretches a bordered sprite over the element by placing a four-by-four vertex grid at the outer
 * edges and border lines, then shifts each vertex sideways by its height so that both sides lean.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Nine-sliced outline around a <see cref="SlantedImage"/>.</summary>
public sealed class SlantedOutline : Graphic
{
    private const int GridLineCount = 4;

    public Sprite Sprite { get; set; } = null!;

    /// <inheritdoc cref="SlantedImage.SlantLeft"/>
    public float SlantLeft { get; set; }

    /// <inheritdoc cref="SlantedImage.SlantLeft"/>
    public float SlantRight { get; set; }

    protected override void Paint(Batch batch)
    {
        if (Sprite.Texture is not { } texture) return;
        var (area, toWorld, color) = (Rect.Area, Rect.ToWorld2D, Batch.Pack(Tint));
        var border = new Vector2(Sprite.Border.X, Sprite.Border.Y);
        // In a small area, the corners are scaled down.
        var cornerSize = Vector2.Min(border, area.Size / 2);
        var vertices = batch.ReserveGrid(texture, GridLineCount, GridLineCount);
        for (var column = 0; column < GridLineCount; column++)
            for (var row = 0; row < GridLineCount; row++)
            {
                // Columns run left to right and rows top to bottom; the inner two of each lie one
                // corner size inside the edge.
                var side = new Vector2(column < 2 ? -1 : 1, row < 2 ? 1 : -1);
                var inwards = new Vector2(column is 1 or 2 ? 1 : 0, row is 1 or 2 ? 1 : 0);
                var position = area.Center + side * (area.Size / 2 - inwards * cornerSize);
                // The shift grows from 0 at the bottom to the full slant at the top: with slant
                // 40, height 200 and corners 20, the rows move by 40, 36, 4 and 0.
                position.X += (column < 2 ? SlantLeft : SlantRight) * (position.Y - area.Min.Y) / area.Height;
                var uv = SlantedImage.UvAt(Sprite, side * (Sprite.Size / 2 - inwards * border));
                vertices[column * GridLineCount + row] = new Vertex(Vector2.Transform(position, toWorld), uv, color, 0);
            }
    }
}
