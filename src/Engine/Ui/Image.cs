namespace Eightfold.Engine;

/// <summary>A picture over its element; a plain rectangle without a sprite.</summary>
public sealed class Image : Graphic, IMeasured, IFilled
{
    public Sprite? Sprite { get; set; }

    public ImageMode Mode { get; set; }

    /// <summary>The shown share of a filled picture, 0 to 1.</summary>
    public float Fill { get; set; } = 1;

    public SizeWish WishWidth() => new(0, Sprite?.Size.X ?? 0);

    public SizeWish WishHeight(float width) => new(0, Sprite?.Size.Y ?? 0);

    protected override void Paint(Batch batch) { }
}

public enum ImageMode : byte { Auto, Simple, Sliced, Tiled, Filled }
