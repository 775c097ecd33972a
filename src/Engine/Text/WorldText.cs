namespace Eightfold.Engine;

/// <summary>
/// A text in the world, sorted like a sprite, centred on its object. 100 units of its style are one of the world, so
/// that a size looks the same here and in the user interface.
/// </summary>
public sealed class WorldText : Renderer
{
    private TextStyle _style = new();

    public string Content { get; set; } = "";

    public Color Color { get; set; } = Color.White;

    public TextStyle Style { get => _style; set => _style = value; }

    public float Size { get => _style.Size; set => Style = _style with { Size = value }; }
    public FontWeight Weight { get => _style.Weight; set => Style = _style with { Weight = value }; }
    public bool Italic { get => _style.Italic; set => Style = _style with { Italic = value }; }
    public TextColor Gradient { get => _style.Color; set => Style = _style with { Color = value }; }
    public float Outline { get => _style.Outline; set => Style = _style with { Outline = value }; }
    public Color OutlineColor { get => _style.OutlineColor; set => Style = _style with { OutlineColor = value }; }

    /// <summary>Sets the text without making a string: <c>number.Write($"{damage}")</c>.</summary>
    public void Write(ref TextWriter text) { }

    public void Write(ReadOnlySpan<char> text) { }

    protected internal override void Draw(Batch batch) { }
}
