using System.Globalization;
using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A UI label, laid out in the area of its element.</summary>
public sealed class Text : Graphic, IMeasured
{
    private readonly TextLayout _layout = new();
    private string? _key;
    private bool _capitals;

    public Text() => TakesPointer = false;

    /// <summary>Culture for displayed numbers and dates. Files and messages always use the invariant culture.</summary>
    public static CultureInfo Culture { get; set; } = CultureInfo.InvariantCulture;

    /// <summary>Key of a text in <see cref="AssetStore.Localization"/>. The label follows the language until a text is set directly.</summary>
    [TextKey]
    public string? Key
    {
        get => _key;
        set
        {
            _key = value;
            UpdateFromKey();
        }
    }

    /// <summary>Displayed text, including tags if <see cref="Rich"/> is set.</summary>
    public string Content
    {
        get => _layout.Content;
        set
        {
            _key = null;
            SetContent(value);
        }
    }

    /// <summary>Whether the text is converted to upper case, for titles. Not for text with tags.</summary>
    public bool Capitals
    {
        get => _capitals;
        set
        {
            _capitals = value;
            SetContent(_layout.Content);
        }
    }

    /// <summary>Same as <see cref="Content"/>, for templates.</summary>
    public string Value { get => Content; set => Content = value; }

    /// <summary>Whether tags like "&lt;b&gt;" are interpreted: <see cref="RichText"/>.</summary>
    public bool Rich
    {
        get => _layout.Rich;
        set
        {
            _layout.Rich = value;
            InvalidateSize();
        }
    }

    public TextStyle Style
    {
        get => _layout.Style;
        set
        {
            _layout.Style = value;
            InvalidateSize();
        }
    }

    public float Size { get => Style.Size; set => Style = Style with { Size = value }; }
    public FontWeight Weight { get => Style.Weight; set => Style = Style with { Weight = value }; }
    public bool Italic { get => Style.Italic; set => Style = Style with { Italic = value }; }

    /// <summary>Colour or vertical gradient of the text, before it's tinted.</summary>
    public TextColor Gradient { get => Style.Color; set => Style = Style with { Color = value }; }

    public TextAlign Align { get => Style.Align; set => Style = Style with { Align = value }; }
    public VerticalAlign VerticalAlign { get => Style.VerticalAlign; set => Style = Style with { VerticalAlign = value }; }
    public bool Wrap { get => Style.Wrap; set => Style = Style with { Wrap = value }; }
    public float BestFitMinSize { get => Style.BestFitMinSize; set => Style = Style with { BestFitMinSize = value }; }
    public float LetterSpacing { get => Style.LetterSpacing; set => Style = Style with { LetterSpacing = value }; }
    public float LineSpacing { get => Style.LineSpacing; set => Style = Style with { LineSpacing = value }; }
    public float Outline { get => Style.Outline; set => Style = Style with { Outline = value }; }
    public Color OutlineColor { get => Style.OutlineColor; set => Style = Style with { OutlineColor = value }; }
    public Vector2 Shadow { get => Style.Shadow; set => Style = Style with { Shadow = value }; }
    public float ShadowBlur { get => Style.ShadowBlur; set => Style = Style with { ShadowBlur = value }; }
    public Color ShadowColor { get => Style.ShadowColor; set => Style = Style with { ShadowColor = value }; }

    /// <summary>Size of the text without wrapping. It's always up to date.</summary>
    public Vector2 PreferredSize => _layout.SizeAt(float.PositiveInfinity);

    public float PreferredWidth => PreferredSize.X;

    /// <summary>Height of the text when wrapped at the element's current width.</summary>
    public float PreferredHeight => HeightAt(Rect.Size.X);

    /// <summary>Height of the text when wrapped at a width.</summary>
    public float HeightAt(float width) => _layout.SizeAt(width).Y;

    /// <summary>Layout of the text in the element: its lines, and the font size after best fit.</summary>
    public TextLayout Layout
    {
        get
        {
            _layout.Box = Rect.Size;
            return _layout;
        }
    }

    /// <summary>Sets the text without allocating a string: <c>label.Write($"{health}/{maxHealth}")</c>.</summary>
    public void Write(ref TextInterpolatedStringHandler text) => Write(text.Finish());

    public void Write(ReadOnlySpan<char> text)
    {
        _key = null;
        if (_layout.Characters.SequenceEqual(text)) return;
        _layout.Write(text);
        InvalidateSize();
    }

    /// <summary>Position of the caret before a character, in the element's space: an area without width.</summary>
    public Area GetCaretArea(int index)
    {
        var caret = Layout.GetCaretArea(index);
        return caret with { Min = caret.Min + UpperLeft };
    }

    /// <summary>Index of the caret position nearest to a point, in the element's space.</summary>
    public int IndexAt(Vector2 point) => Layout.IndexAt(point - UpperLeft);

    public SizeRequest MeasureWidth() => new(0, PreferredWidth);

    public SizeRequest MeasureHeight(float width) => new(0, HeightAt(width));

    /// <summary>Updates every label with a key after a change of language, including inactive ones.</summary>
    internal static void UpdateAllFromKeys()
    {
        var labels = new List<Text>();
        World.Scenes.FindAll(labels, includeInactive: true);
        foreach (var label in labels) label.UpdateFromKey();
    }

    /// <summary>The space beside the text doesn't receive presses.</summary>
    protected internal override bool Contains(Vector2 point)
    {
        var emptyWidth = MathF.Max(0, Rect.Size.X - Layout.Size.X);
        var left = Rect.Area.Min.X + emptyWidth * (int)Align / 2;
        return Rect.Area.Contains(point) && point.X >= left && point.X <= left + Rect.Size.X - emptyWidth;
    }

    protected override void Paint(Batch batch) =>
        Layout.Draw(batch, Matrix3x2.CreateTranslation(UpperLeft) * Transform.ToWorld2D, Tint);

    private Vector2 UpperLeft
    {
        get
        {
            var area = Rect.Area;
            return new Vector2(area.Min.X, area.Max.Y);
        }
    }

    private void UpdateFromKey()
    {
        if (_key is not null) SetContent(World.Assets.Localization[_key]);
    }

    private void SetContent(string text)
    {
        _layout.Content = _capitals ? text.ToUpperInvariant() : text;
        InvalidateSize();
    }
}
