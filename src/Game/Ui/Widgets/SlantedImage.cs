using System.Numerics;

namespace Eightfold;

/// <summary>Section of an image between two slanted edges. Without an image, it is a plain coloured shape.</summary>
public sealed class SlantedImage : Graphic
{
    /// <summary>Half the width of the fade-out along the slanted edges, for anti-aliasing.</summary>
    private const float HalfFadeWidth = 0.7f;

    private static readonly Color LoadingColor = Color.Hex("#1B1E30");

    public Sprite? Sprite { get; set; }

    /// <summary>Horizontal offset of the edge's upper end from its lower end.</summary>
    public float SlantLeft { get; set; }

    /// <inheritdoc cref="SlantLeft"/>
    public float SlantRight { get; set; }

    /// <summary>Point of the image that is drawn in the middle of the section, relative to the image's centre.</summary>
    public Vector2 Focus { get; set; }

    /// <summary>Scale of the image. 1 is its original size.</summary>
    public float Zoom { get; set; } = 1;

    /// <summary>Whether the image is scaled up to fill the element. Otherwise, the area above and below it stays empty.</summary>
    public bool FillsElement { get; set; } = true;

    protected override bool IsLoaded => Sprite?.IsReady != false;

    protected override bool Contains(Vector2 point)
    {
        var area = Rect.Area;
        var height = (point.Y - area.Min.Y) / area.Height;
        return height is >= 0 and <= 1 && point.X >= area.Min.X + SlantLeft * height && point.X <= area.Max.X + SlantRight * height;
    }

    protected override void Paint(Batch batch)
    {
        var (area, toWorld, color, image) = (Rect.Area, Rect.ToWorld2D, Batch.Pack(Tint), Sprite);
        // Until the image is rasterised, a dark shape covers the bright frame behind it.
        if (FillsElement && image is { Texture: null }) (image, color) = (null, Batch.Pack(LoadingColor.Fade(Tint.A)));
        var whiteUv = Vector2.Zero;
        if ((image is { } wanted ? wanted.Texture : batch.GetWhiteTexture(out whiteUv)) is not { } texture) return;
        var middle = area.Center + new Vector2((SlantLeft + SlantRight) / 4, 0);
        var (zoom, bottom, top) = (Zoom, area.Min.Y, area.Max.Y);
        if (image is { } shown && FillsElement) zoom = Math.Max(Zoom, FillingZoom(shown, area));
        else if (image is { } figure)
            (bottom, top) = (Math.Max(bottom, middle.Y - (figure.Size.Y / 2 + Focus.Y) * Zoom), Math.Min(top, middle.Y + (figure.Size.Y / 2 - Focus.Y) * Zoom));
        var vertices = batch.ReserveGrid(texture, columns: 4, rows: 2);
        for (var column = 0; column < 4; column++)
            for (var row = 0; row < 2; row++)
            {
                var (isLeft, y) = (column < 2, row == 0 ? top : bottom);
                var slant = (isLeft ? SlantLeft : SlantRight) * (y - area.Min.Y) / area.Height;
                var position = new Vector2((isLeft ? area.Min.X : area.Max.X) + slant + (column % 2 == 0 ? -HalfFadeWidth : HalfFadeWidth), y);
                var uv = image is { } sprite ? UvAt(sprite, (position - middle) / zoom + Focus) : whiteUv;
                vertices[column * 2 + row] = new Vertex(Vector2.Transform(position, toWorld), uv, column is 0 or 3 ? 0 : color, 0);
            }
    }

    private float FillingZoom(Sprite sprite, Area area)
    {
        var halfSize = new Vector2(area.Width + Math.Max(MathF.Abs(SlantLeft), MathF.Abs(SlantRight)), area.Height) / 2;
        var available = sprite.Size / 2 - Vector2.Abs(Focus);
        return Math.Max(halfSize.X / available.X, halfSize.Y / available.Y);
    }

    /// <param name="position">Position relative to the image's centre.</param>
    internal static Vector2 UvAt(Sprite sprite, Vector2 position) =>
        sprite.UvArea.Min + sprite.UvArea.Size * (new Vector2(0.5f) + new Vector2(position.X, -position.Y) / sprite.Size);
}
