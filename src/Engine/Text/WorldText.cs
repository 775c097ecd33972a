using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// A text in the world, sorted like a sprite and centred on its object. 100 units of its style are one world unit, so
/// that a font size looks the same as in the UI.
/// </summary>
public sealed class WorldText : Renderer, ITinted
{
    private const float WorldUnitsPerStyleUnit = 0.01f;

    private readonly TextLayout _layout = new();

    public string Content { get => _layout.Content; set => _layout.Content = value; }

    /// <summary>Same as <see cref="Content"/>, for templates.</summary>
    public string Value { get => Content; set => Content = value; }

    public Color Color { get; set; } = Color.White;

    public TextStyle Style { get => _layout.Style; set => _layout.Style = value; }

    public float Size { get => Style.Size; set => Style = Style with { Size = value }; }
    public FontWeight Weight { get => Style.Weight; set => Style = Style with { Weight = value }; }
    public bool Italic { get => Style.Italic; set => Style = Style with { Italic = value }; }

    /// <summary>Colour or vertical gradient of the text, before it's tinted.</summary>
    public TextColor Gradient { get => Style.Color; set => Style = Style with { Color = value }; }

    public float LetterSpacing { get => Style.LetterSpacing; set => Style = Style with { LetterSpacing = value }; }
    public float Outline { get => Style.Outline; set => Style = Style with { Outline = value }; }
    public Color OutlineColor { get => Style.OutlineColor; set => Style = Style with { OutlineColor = value }; }

    /// <summary>Size in world units, without the object's scale.</summary>
    public Vector2 PreferredSize => _layout.Size * WorldUnitsPerStyleUnit;

    public override Area? Bounds => new Area(PreferredSize / -2, PreferredSize).Transformed(Transform.ToWorld2D);

    /// <summary>Sets the text without allocating a string: <c>number.Write($"{damage}")</c>.</summary>
    public void Write(ref TextInterpolatedStringHandler text) => _layout.Write(text.Finish());

    protected internal override void Draw(Batch batch)
    {
        var upperLeft = new Vector2(-_layout.Size.X, _layout.Size.Y) * (WorldUnitsPerStyleUnit / 2);
        _layout.Draw(batch, Matrix3x2.CreateScale(WorldUnitsPerStyleUnit) * Matrix3x2.CreateTranslation(upperLeft) * Transform.ToWorld2D, Color);
    }
}
