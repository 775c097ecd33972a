using System.Globalization;
using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A named image, on an atlas page or on a texture of its own. Its size is known at once, while its pixels may still be loading.</summary>
public sealed class Sprite(string name, Vector2 size) : IAsset<Sprite>
{
    /// <summary>Separates a sprite's name from its magnification factor.</summary>
    private const char MagnificationSeparator = '@';

    private Texture? _texture;

    public string Name { get; } = name;

    /// <summary>Natural size in units of the SVG file, independent of the resolution at which it's rasterised.</summary>
    public Vector2 Size { get; } = size;

    /// <summary>Point of the sprite that is placed at the object's position, 0 to 1 from the lower left.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f);

    /// <summary>Left, bottom, right and top border for nine-slicing.</summary>
    public Vector4 Border { get; init; }

    /// <summary>Space around the body for its shadow and glow: left, bottom, right and top.</summary>
    public Vector4 Margin { get; init; }

    /// <summary>Size without the shadow and glow in <see cref="Margin"/>.</summary>
    public Vector2 BodySize => Size - new Vector2(Margin.X + Margin.Z, Margin.Y + Margin.W);

    /// <summary>Texture with the pixels; null until they are loaded.</summary>
    public Texture? Texture
    {
        get => _texture ?? RestoreTexture?.Invoke();
        internal set => _texture = value;
    }

    /// <summary>Restores a texture that the atlas has unloaded because it wasn't shown.</summary>
    internal Func<Texture?>? RestoreTexture { get; set; }

    /// <summary>UV rectangle on the texture, 0 to 1, y down.</summary>
    public Area UvArea { get; internal set; }

    public bool IsReady => Texture is not null;

    /// <summary>Returns the sprite rasterised at a multiple of its resolution, to be displayed larger than its natural size.</summary>
    public Sprite Enlarged(int magnification) =>
        Name.Contains(MagnificationSeparator) ? this : World.Assets.Sprite($"{Name}{MagnificationSeparator}{magnification}") ?? this;

    static Sprite? IAsset<Sprite>.Load(AssetStore assets, string name)
    {
        var (fileName, magnification) = name.Split(MagnificationSeparator) is [var baseName, var number]
            ? (baseName, float.Parse(number, CultureInfo.InvariantCulture)) : (name, 1);
        var file = $"art/{fileName}.svg";
        return assets.FindFile(file) is { } path ? assets.Atlas.Add(SpriteFile.Load(name, file, path, magnification)) : null;
    }
}
