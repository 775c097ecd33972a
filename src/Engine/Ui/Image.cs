using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A picture over its element; a plain rectangle without a sprite.</summary>
public sealed class Image : Graphic, IMeasured
{
    public Sprite? Sprite
    {
        get;
        set
        {
            if (ReferenceEquals(field, value)) return;
            field = value;
            WishChanged();
        }
    }

    public ImageMode Mode { get; set; }

    /// <summary>Keeps the shape of the picture, as large as the element allows; without one nothing is drawn.</summary>
    public bool KeepsShape { get; set; }

    /// <summary>The same, but it leaves nothing of the element free: what is too much sticks out. The pivot stays where it is.</summary>
    public bool Covers { get; set; }

    /// <summary>Adds its light to what lies below: for glows.</summary>
    public bool Additive { get; set; }

    /// <summary>The shown share of a filled picture, 0 to 1.</summary>
    public float Fill { get; set; } = 1;

    public FillMethod FillMethod { get; set; }

    public FillOrigin FillOrigin { get; set; }

    public bool Clockwise { get; set; } = true;

    /// <summary>Shown in place of its own picture, by the state of a control.</summary>
    internal Sprite? StateSprite { get; set; }

    public SizeWish WishWidth() => new(0, Sprite?.BodySize.X ?? 0);

    public SizeWish WishHeight(float width) => new(0, Sprite?.BodySize.Y ?? 0);

    /// <summary>Makes the element as large as the picture.</summary>
    public void TakeSpriteSize()
    {
        if (Sprite is { } sprite) Rect.Size = sprite.BodySize;
    }

    protected override void Paint(Batch batch)
    {
        var toWorld = Rect.ToPlane;
        var place = Rect.Area;
        var blend = Additive ? Blend.Additive : Blend.Normal;
        if ((StateSprite ?? Sprite) is not { } sprite)
        {
            if (KeepsShape) return;
            if (Mode == ImageMode.Filled) place = new Area(place.Min, place.Size * new Vector2(Fill, 1));
            batch.Fill(toWorld, place, Tint, blend);
            return;
        }
        if (KeepsShape) place = Shaped(place, sprite.BodySize);
        if (Covers) place = Covering(place, sprite.BodySize);
        place = WithMargin(place, sprite);
        var color = Batch.Pack(Tint, blend);
        switch (Mode)
        {
            case ImageMode.Auto when sprite.Border != Vector4.Zero:
            case ImageMode.Sliced:
                SpriteShapes.Sliced(batch, sprite, toWorld, place, color);
                break;
            case ImageMode.Tiled:
                SpriteShapes.Tiled(batch, sprite, toWorld, place, color);
                break;
            case ImageMode.Filled:
                SpriteShapes.Filled(batch, sprite, toWorld, place, new Fill(FillMethod, Fill, FillOrigin, Clockwise), color);
                break;
            default:
                SpriteShapes.Simple(batch, sprite, toWorld, place, color);
                break;
        }
    }

    /// <summary>Shadow and glow reach over the element's edge, in scale with the thing itself where that is stretched.</summary>
    private static Area WithMargin(Area place, Sprite sprite)
    {
        var margin = sprite.Margin;
        if (margin == Vector4.Zero) return place;
        var scale = sprite.Border == Vector4.Zero ? place.Size / sprite.BodySize : Vector2.One;
        return Area.Between(
            place.Min - new Vector2(margin.X, margin.Y) * scale,
            place.Max + new Vector2(margin.Z, margin.W) * scale);
    }

    private Area Covering(Area place, Vector2 shape)
    {
        var size = shape * MathF.Max(place.Width / shape.X, place.Height / shape.Y);
        return new Area(place.Min + (place.Size - size) * Rect.Pivot, size);
    }

    private static Area Shaped(Area place, Vector2 shape)
    {
        var size = shape * MathF.Min(place.Width / shape.X, place.Height / shape.Y);
        return new Area(place.Center - size / 2, size);
    }
}

/// <summary>Auto slices a picture that has borders and stretches others.</summary>
public enum ImageMode : byte { Auto, Simple, Sliced, Tiled, Filled }
