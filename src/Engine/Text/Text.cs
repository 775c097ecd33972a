using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A label of the user interface, laid out over the area of its element.</summary>
public sealed class Text : Graphic
{
    private TextStyle _style = new();

    public Text() => TakesPointer = false;

    /// <summary>Names a text of <see cref="AssetStore.Wording"/>, which follows the language; null once a text is set plainly.</summary>
    [TextKey]
    public string? Key { get; set; }

    /// <summary>What it says; tags count if <see cref="Rich"/>.</summary>
    public string Content { get; set; } = "";

    /// <summary><see cref="Content"/>, as templates write it.</summary>
    public string Value { get => Content; set => Content = value; }

    public bool Rich { get; set; } = true;

    public TextStyle Style { get => _style; set => _style = value; }

    public float Size { get => _style.Size; set => Style = _style with { Size = value }; }
    public FontWeight Weight { get => _style.Weight; set => Style = _style with { Weight = value }; }
    public bool Italic { get => _style.Italic; set => Style = _style with { Italic = value }; }
    public TextColor Gradient { get => _style.Color; set => Style = _style with { Color = value }; }
    public TextAlign Align { get => _style.Align; set => Style = _style with { Align = value }; }
    public VerticalAlign VerticalAlign { get => _style.VerticalAlign; set => Style = _style with { VerticalAlign = value }; }
    public bool Wrap { get => _style.Wrap; set => Style = _style with { Wrap = value }; }
    public float LeastSize { get => _style.LeastSize; set => Style = _style with { LeastSize = value }; }
    public float LetterSpacing { get => _style.LetterSpacing; set => Style = _style with { LetterSpacing = value }; }
    public float LineSpacing { get => _style.LineSpacing; set => Style = _style with { LineSpacing = value }; }
    public float Outline { get => _style.Outline; set => Style = _style with { Outline = value }; }
    public Color OutlineColor { get => _style.OutlineColor; set => Style = _style with { OutlineColor = value }; }
    public Vector2 Shadow { get => _style.Shadow; set => Style = _style with { Shadow = value }; }
    public float ShadowBlur { get => _style.ShadowBlur; set => Style = _style with { ShadowBlur = value }; }
    public Color ShadowColor { get => _style.ShadowColor; set => Style = _style with { ShadowColor = value }; }

    /// <summary>The size of the text on one line, or as many as it has itself. Right at once, whatever changed.</summary>
    public Vector2 PreferredSize => default;

    public float PreferredWidth => PreferredSize.X;

    /// <summary>Its height when wrapped at the width that the element has now.</summary>
    public float PreferredHeight => HeightAt(Rect.Size.X);

    /// <summary>Its height when wrapped at a width.</summary>
    public float HeightAt(float width) => 0;

    /// <summary>Sets the text without making a string: <c>label.Write($"{health}/{most}")</c>.</summary>
    public void Write(ref TextWriter text) { }

    public void Write(ReadOnlySpan<char> text) { }

    /// <summary>Where a caret stands before a character, in the element's space.</summary>
    public Area Caret(int index) => default;

    /// <summary>The place between characters nearest to a point of the element's space.</summary>
    public int IndexAt(Vector2 point) => 0;

    protected override void Paint(Batch batch) { }
}
