using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Draws a sprite over its element, or a plain rectangle without one.</summary>
public sealed class Image : Graphic, IMeasured
{
    public Sprite? Sprite
    {
        get;
        set
        {
            if (ReferenceEquals(field, value)) return;
            field = value;
            InvalidateSize();
        }
    }

    public ImageMode Mode { get; set; }

    /// <summary>Whether the sprite keeps its aspect ratio and is as large as fits into the element. Without a sprite, nothing is drawn.</summary>
    public bool KeepsAspectRatio { get; set; }

    /// <summary>
    /// Whether the sprite keeps its aspect ratio and covers the whole element. The excess extends beyond it; the pivot
    /// stays in place.
    /// </summary>
    public bool CoversElement { get; set; }

    /// <summary>Whether the image is blended additively, for glows.</summary>
    public bool Additive { get; set; }

    /// <summary>Visible fraction of the image in <see cref="ImageMode.Filled"/> mode, 0 to 1.</summary>
    public float FillAmount { get; set; } = 1;

    public FillMethod FillMethod { get; set; }

    public FillOrigin FillOrigin { get; set; }

    public bool Clockwise { get; set; } = true;

    protected internal override bool IsLoaded => (StateSprite ?? Sprite)?.IsReady != false;

    /// <summary>Overrides the sprite while the control is in a certain state.</summary>
    internal Sprite? StateSprite { get; set; }

    public SizeRequest MeasureWidth() => new(0, Sprite?.BodySize.X ?? 0);

    public SizeRequest MeasureHeight(float width) => new(0, Sprite?.BodySize.Y ?? 0);

    /// <summary>Resizes the element to the sprite.</summary>
    public void ResizeToSprite()
    {
        if (Sprite is { } sprite) Rect.Size = sprite.BodySize;
    }

    protected override void Paint(Batch batch)
    {
        var toWorld = Rect.ToWorld2D;
        var area = Rect.Area;
        var blend = Additive ? Blend.Additive : Blend.Normal;
        if ((StateSprite ?? Sprite) is not { } sprite)
        {
            if (KeepsAspectRatio) return;
            if (Mode == ImageMode.Filled) area = new Area(area.Min, area.Size * new Vector2(FillAmount, 1));
            batch.Fill(toWorld, area, Tint, blend);
            return;
        }
        if (KeepsAspectRatio) area = FitInto(area, sprite.BodySize);
        if (CoversElement) area = Cover(area, sprite.BodySize);
        area = WithMargin(area, sprite);
        var color = Batch.Pack(Tint, blend);
        switch (Mode)
        {
            case ImageMode.Auto when sprite.Border != Vector4.Zero:
            case ImageMode.Sliced:
                SpriteShapes.DrawSliced(batch, sprite, toWorld, area, color);
                break;
            case ImageMode.Tiled:
                SpriteShapes.DrawTiled(batch, sprite, toWorld, area, color);
                break;
            case ImageMode.Filled:
                SpriteShapes.DrawFilled(batch, sprite, toWorld, area, new Fill(FillMethod, FillAmount, FillOrigin, Clockwise), color);
                break;
            default:
                SpriteShapes.DrawStretched(batch, sprite, toWorld, area, color);
                break;
        }
    }

    /// <summary>
    /// Extends the area by the sprite's margin, which contains shadow and glow. The margin is scaled with the sprite,
    /// unless that is nine-sliced.
    /// </summary>
    private static Area WithMargin(Area area, Sprite sprite)
    {
        var margin = sprite.Margin;
        if (margin == Vector4.Zero) return area;
        var scale = sprite.Border == Vector4.Zero ? area.Size / sprite.BodySize : Vector2.One;
        return Area.Between(
            area.Min - new Vector2(margin.X, margin.Y) * scale,
            area.Max + new Vector2(margin.Z, margin.W) * scale);
    }

    private Area Cover(Area area, Vector2 spriteSize)
    {
        var size = spriteSize * MathF.Max(area.Width / spriteSize.X, area.Height / spriteSize.Y);
        return new Area(area.Min + (area.Size - size) * Rect.Pivot, size);
    }

    private static Area FitInto(Area area, Vector2 spriteSize)
    {
        var size = spriteSize * MathF.Min(area.Width / spriteSize.X, area.Height / spriteSize.Y);
        return new Area(area.Center - size / 2, size);
    }
}

/// <summary>Auto uses nine-slicing for sprites with borders, and stretches others.</summary>
public enum ImageMode : byte { Auto, Simple, Sliced, Tiled, Filled }
