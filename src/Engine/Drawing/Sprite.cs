using System.Globalization;
using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// A named picture on an atlas page. Its size is known at once; its pixels may still be on their way.
/// </summary>
public sealed class Sprite(string name, Vector2 size) : IAsset<Sprite>
{
    /// <summary>Stands in the name before the number of times that a picture is enlarged.</summary>
    private const char Larger = '@';

    private Texture? _texture;

    public string Name { get; } = name;

    /// <summary>In units of the drawing, whatever resolution it was rasterised at.</summary>
    public Vector2 Size { get; } = size;

    /// <summary>The point that lies on the object, 0 to 1 from the lower left.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f);

    /// <summary>Left, bottom, right and top edge that keep their size when it is sliced.</summary>
    public Vector4 Border { get; init; }

    /// <summary>How far its shadow and glow reach beyond the thing itself: left, bottom, right and top.</summary>
    public Vector4 Margin { get; init; }

    /// <summary>The size of the thing itself, without <see cref="Margin"/>.</summary>
    public Vector2 BodySize => Size - new Vector2(Margin.X + Margin.Z, Margin.Y + Margin.W);

    /// <summary>The page it lies on; null until the pixels are there.</summary>
    public Texture? Texture
    {
        get => _texture ?? Asleep?.Invoke();
        internal set => _texture = value;
    }

    /// <summary>Brings back pixels that were put away while nobody looked.</summary>
    internal Func<Texture?>? Asleep { get; set; }

    /// <summary>Its part of the page, 0 to 1, y down as pictures are stored.</summary>
    public Area Part { get; internal set; }

    public bool IsReady => Texture is not null;

    /// <summary>The same picture with so many times the pixels, for a place where it stands larger than it was drawn.</summary>
    public Sprite Enlarged(int times) => Name.Contains(Larger) ? this : World.Assets.Sprite($"{Name}{Larger}{times}") ?? this;

    static Sprite? IAsset<Sprite>.Load(AssetStore assets, string name)
    {
        var (drawing, times) = name.Split(Larger) is [var plain, var number] ? (plain, float.Parse(number, CultureInfo.InvariantCulture)) : (name, 1);
        var file = $"art/{drawing}.svg";
        return assets.Find(file) is { } path ? SpriteFile.Load(assets.Atlas, name, file, path, times) : null;
    }
}
