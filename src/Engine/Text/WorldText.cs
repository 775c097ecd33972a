using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// A text in the world, sorted like a sprite, centred on its object. 100 units of its style are one of the world, so
/// that a size looks the same here and in the user interface.
/// </summary>
public sealed class WorldText : Renderer, ITinted
{
    private const float Unit = 0.01f;

    private readonly TextLayout _layout = new();

    public string Content { get => _layout.Content; set => _layout.Content = value; }

    /// <summary><see cref="Content"/>, as templates write it.</summary>
    public string Value { get => Content; set => Content = value; }

    public Color Color { get; set; } = Color.White;

    public TextStyle Style { get => _layout.Style; set => _layout.Style = value; }

    public float Size { get => Style.Size; set => Style = Style with { Size = value }; }
    public FontWeight Weight { get => Style.Weight; set => Style = Style with { Weight = value }; }
    public bool Italic { get => Style.Italic; set => Style = Style with { Italic = value }; }
    public TextColor Gradient { get => Style.Color; set => Style = Style with { Color = value }; }
    public float LetterSpacing { get => Style.LetterSpacing; set => Style = Style with { LetterSpacing = value }; }
    public float Outline { get => Style.Outline; set => Style = Style with { Outline = value }; }
    public Color OutlineColor { get => Style.OutlineColor; set => Style = Style with { OutlineColor = value }; }

    /// <summary>What it takes in world units, before its object scales it.</summary>
    public Vector2 PreferredSize => _layout.Size * Unit;

    public override Area? Bounds => new Area(PreferredSize / -2, PreferredSize).Under(Transform.ToPlane);

    /// <summary>Sets the text without making a string: <c>number.Write($"{damage}")</c>.</summary>
    public void Write(ref TextWriter text) => _layout.Write(text.Finish());

    protected internal override void Draw(Batch batch)
    {
        var upperLeft = new Vector2(-_layout.Size.X, _layout.Size.Y) * (Unit / 2);
        _layout.Draw(batch, Matrix3x2.CreateScale(Unit) * Matrix3x2.CreateTranslation(upperLeft) * Transform.ToPlane, Color);
    }
}
