using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A sprite in the world, with its pivot at the object's position.</summary>
public sealed class SpriteRenderer : Renderer, ITinted
{
    /// <summary>Sprite units (SVG units) per world unit.</summary>
    public const float SpriteUnitsPerWorldUnit = 100;

    private uint _packedColor = uint.MaxValue;
    private uint _packedDarkTint;

    public Sprite? Sprite { get; set; }

    public Color Color { get; set => SetAndPack(ref field, value); } = Color.White;

    /// <summary>Colour for the dark parts of the image (two-colour tinting): white makes the whole figure flash.</summary>
    public Color DarkTint { get; set => SetAndPack(ref field, value); }

    /// <summary>Whether the sprite is blended additively, for glows.</summary>
    public bool Additive { get; set => SetAndPack(ref field, value); }

    /// <summary>Auto stretches the sprite, or slices it if it has borders and <see cref="Size"/> is set.</summary>
    public ImageMode Mode { get; set; }

    /// <summary>Visible fraction of a filled sprite, 0 to 1.</summary>
    public float FillAmount { get; set; } = 1;

    public FillMethod FillMethod { get; set; }

    public FillOrigin FillOrigin { get; set; }

    public bool Clockwise { get; set; } = true;

    /// <summary>Size in world units; null for the sprite's natural size.</summary>
    public Vector2? Size { get; set; }

    public bool FlipX { get; set; }

    public bool FlipY { get; set; }

    public override Area? Bounds => Sprite is { } sprite ? AreaOf(sprite).Transformed(ToWorld) : null;

    protected internal override void Draw(Batch batch)
    {
        if (Sprite is not { } sprite) return;
        const float scale = 1 / SpriteUnitsPerWorldUnit;
        var area = AreaOf(sprite);
        var toWorld = ToWorld;
        switch (Mode)
        {
            case ImageMode.Auto when Size is not null && sprite.Border != Vector4.Zero:
            case ImageMode.Sliced:
                SpriteShapes.DrawSliced(batch, sprite, toWorld, area, _packedColor, _packedDarkTint, scale);
                break;
            case ImageMode.Tiled:
                SpriteShapes.DrawTiled(batch, sprite, toWorld, area, _packedColor, _packedDarkTint, scale);
                break;
            case ImageMode.Filled:
                SpriteShapes.DrawFilled(batch, sprite, toWorld, area, new Fill(FillMethod, FillAmount, FillOrigin, Clockwise), _packedColor, _packedDarkTint);
                break;
            default:
                SpriteShapes.DrawStretched(batch, sprite, toWorld, area, _packedColor, _packedDarkTint);
                break;
        }
    }

    private Matrix3x2 ToWorld
    {
        get
        {
            var matrix = Transform.ToWorld2D;
            if (FlipX) (matrix.M11, matrix.M12) = (-matrix.M11, -matrix.M12);
            if (FlipY) (matrix.M21, matrix.M22) = (-matrix.M21, -matrix.M22);
            return matrix;
        }
    }

    private Area AreaOf(Sprite sprite)
    {
        var size = Size ?? sprite.Size / SpriteUnitsPerWorldUnit;
        return new Area(-size * sprite.Pivot, size);
    }

    /// <summary>Packs the colours when they change, as that happens less often than drawing.</summary>
    private void SetAndPack<T>(ref T field, T value)
    {
        field = value;
        _packedColor = Batch.Pack(Color, Additive ? Blend.Additive : Blend.Normal);
        _packedDarkTint = Batch.PackDark(DarkTint, Color.A);
    }
}
