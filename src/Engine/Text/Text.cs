using System.Globalization;
using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A label of the user interface, laid out over the area of its element.</summary>
public sealed class Text : Graphic, IMeasured
{
    private readonly TextLayout _layout = new();
    private string? _key;
    private bool _capitals;

    public Text() => TakesPointer = false;

    /// <summary>How players read numbers and dates. What programs read is written as everywhere.</summary>
    public static CultureInfo Culture { get; set; } = CultureInfo.InvariantCulture;

    /// <summary>Names a text of <see cref="AssetStore.Wording"/>, which follows the language until a text is set plainly.</summary>
    [TextKey]
    public string? Key
    {
        get => _key;
        set
        {
            _key = value;
            LookUp();
        }
    }

    /// <summary>What it says, tags included if it is <see cref="Rich"/>.</summary>
    public string Content
    {
        get => _layout.Content;
        set
        {
            _key = null;
            Say(value);
        }
    }

    /// <summary>Says all of it in capitals, as titles do. Not for text with tags.</summary>
    public bool Capitals
    {
        get => _capitals;
        set
        {
            _capitals = value;
            Say(_layout.Content);
        }
    }

    /// <summary><see cref="Content"/>, as templates write it.</summary>
    public string Value { get => Content; set => Content = value; }

    /// <summary>Whether tags like "&lt;b&gt;" count: <see cref="RichText"/>.</summary>
    public bool Rich
    {
        get => _layout.Rich;
        set
        {
            _layout.Rich = value;
            WishChanged();
        }
    }

    public TextStyle Style
    {
        get => _layout.Style;
        set
        {
            _layout.Style = value;
            WishChanged();
        }
    }

    public float Size { get => Style.Size; set => Style = Style with { Size = value }; }
    public FontWeight Weight { get => Style.Weight; set => Style = Style with { Weight = value }; }
    public bool Italic { get => Style.Italic; set => Style = Style with { Italic = value }; }
    public TextColor Gradient { get => Style.Color; set => Style = Style with { Color = value }; }
    public TextAlign Align { get => Style.Align; set => Style = Style with { Align = value }; }
    public VerticalAlign VerticalAlign { get => Style.VerticalAlign; set => Style = Style with { VerticalAlign = value }; }
    public bool Wrap { get => Style.Wrap; set => Style = Style with { Wrap = value }; }
    public float LeastSize { get => Style.LeastSize; set => Style = Style with { LeastSize = value }; }
    public float LetterSpacing { get => Style.LetterSpacing; set => Style = Style with { LetterSpacing = value }; }
    public float LineSpacing { get => Style.LineSpacing; set => Style = Style with { LineSpacing = value }; }
    public float Outline { get => Style.Outline; set => Style = Style with { Outline = value }; }
    public Color OutlineColor { get => Style.OutlineColor; set => Style = Style with { OutlineColor = value }; }
    public Vector2 Shadow { get => Style.Shadow; set => Style = Style with { Shadow = value }; }
    public float ShadowBlur { get => Style.ShadowBlur; set => Style = Style with { ShadowBlur = value }; }
    public Color ShadowColor { get => Style.ShadowColor; set => Style = Style with { ShadowColor = value }; }

    /// <summary>What the text takes where nothing wraps it. Right at once, whatever changed.</summary>
    public Vector2 PreferredSize => _layout.SizeAt(float.PositiveInfinity);

    public float PreferredWidth => PreferredSize.X;

    /// <summary>Its height when wrapped at the width that the element has now.</summary>
    public float PreferredHeight => HeightAt(Rect.Size.X);

    /// <summary>Its height when wrapped at a width.</summary>
    public float HeightAt(float width) => _layout.SizeAt(width).Y;

    /// <summary>The text as it lies in the element: its lines, the size that best fit chose.</summary>
    public TextLayout Layout
    {
        get
        {
            _layout.Box = Rect.Size;
            return _layout;
        }
    }

    /// <summary>Sets the text without making a string: <c>label.Write($"{health}/{most}")</c>.</summary>
    public void Write(ref TextWriter text) => Write(text.Finish());

    public void Write(ReadOnlySpan<char> text)
    {
        _key = null;
        if (_layout.Characters.SequenceEqual(text)) return;
        _layout.Write(text);
        WishChanged();
    }

    /// <summary>Where a caret stands before a character, in the element's space: a line without width.</summary>
    public Area Caret(int index)
    {
        var caret = Layout.Caret(index);
        return caret with { Min = caret.Min + UpperLeft };
    }

    /// <summary>The place between characters nearest to a point of the element's space.</summary>
    public int IndexAt(Vector2 point) => Layout.IndexAt(point - UpperLeft);

    public SizeWish WishWidth() => new(0, PreferredWidth);

    public SizeWish WishHeight(float width) => new(0, HeightAt(width));

    /// <summary>The language has changed: every label with a key follows, also those that are switched off.</summary>
    internal static void LookUpAll()
    {
        var labels = new List<Text>();
        World.Scenes.FindAll(labels, includeInactive: true);
        foreach (var label in labels) label.LookUp();
    }

    protected override void Paint(Batch batch) =>
        Layout.Draw(batch, Matrix3x2.CreateTranslation(UpperLeft) * Transform.ToPlane, Tint);

    private Vector2 UpperLeft
    {
        get
        {
            var area = Rect.Area;
            return new Vector2(area.Min.X, area.Max.Y);
        }
    }

    private void LookUp()
    {
        if (_key is not null) Say(World.Assets.Wording[_key]);
    }

    private void Say(string text)
    {
        _layout.Content = _capitals ? text.ToUpperInvariant() : text;
        WishChanged();
    }
}
