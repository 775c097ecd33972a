using System.Globalization;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Eightfold.Engine;

/// <summary>
/// A text laid out in a box. The layout is updated when it's read, so properties can be set in any order. In its space,
/// x points right and y up, with the origin in the box's upper left corner.
/// </summary>
public sealed class TextLayout
{
    // Tolerance for rounding errors: a text must fit into a box of exactly its own size.
    private const float RoundingTolerance = 0.01f;

    private static readonly TextLayout MeasuringLayout = new();

    private readonly ShapedText _shaped = new();
    private readonly TextMesh _mesh = new();
    private readonly List<LineRange> _ranges = [];
    private readonly List<TextLine> _lines = [];
    private Vector2[] _origins = [];
    private int[] _visualOrder = [];

    private string? _content = "";
    private char[] _buffer = [];
    private int _length;
    private TextStyle _style = new();
    private bool _rich = true;
    private Vector2 _box = new(float.PositiveInfinity);
    private bool _isShaped;
    private bool _isArranged;
    private (float Width, Vector2 Size) _measured;
    private Vector2 _size;
    private float _fontSize;
    private Area _drawnBounds;

    /// <summary>Measures a text, wrapped at <paramref name="width"/> if its style wraps.</summary>
    public static Vector2 Measure(ReadOnlySpan<char> text, in TextStyle style, float width = float.PositiveInfinity, bool rich = true)
    {
        MeasuringLayout.Write(text);
        MeasuringLayout.Style = style;
        MeasuringLayout.Rich = rich;
        return MeasuringLayout.SizeAt(width);
    }

    public string Content
    {
        get => _content ??= new string(Characters);
        set
        {
            if (Characters.SequenceEqual(value)) return;
            _content = value;
            _isShaped = false;
        }
    }

    public ReadOnlySpan<char> Characters => _content is null ? _buffer.AsSpan(0, _length) : _content;

    /// <summary>Sets the text without allocating a string.</summary>
    public void Write(ReadOnlySpan<char> text)
    {
        if (Characters.SequenceEqual(text)) return;
        if (_buffer.Length < text.Length) _buffer = new char[Math.Max(16, text.Length * 2)];
        text.CopyTo(_buffer);
        _length = text.Length;
        _content = null;
        _isShaped = false;
    }

    public TextStyle Style
    {
        get => _style;
        set
        {
            if (_style == value) return;
            _style = value;
            _isShaped = false;
        }
    }

    /// <summary>Whether tags like "&lt;b&gt;" are interpreted. Character indices then don't include them.</summary>
    public bool Rich
    {
        get => _rich;
        set
        {
            if (_rich == value) return;
            _rich = value;
            _isShaped = false;
        }
    }

    /// <summary>
    /// Box in which the text is aligned. With best fit, the font size is reduced until the text fits into the box. An
    /// infinite box has the size of the text.
    /// </summary>
    public Vector2 Box
    {
        get => _box;
        set
        {
            if (_box == value) return;
            _box = value;
            _isArranged = false;
        }
    }

    /// <summary>Size of the text when wrapped at a width, in the style's font size.</summary>
    public Vector2 SizeAt(float width)
    {
        Shape();
        if (_measured.Width != width)
            _measured = (width, Measure(width, _style.Size, null, out _));
        return _measured.Size;
    }

    /// <summary>Size of all lines in the box.</summary>
    public Vector2 Size
    {
        get
        {
            Arrange();
            return _size;
        }
    }

    /// <summary>Font size. It's smaller than the style's if best fit has reduced it.</summary>
    public float FontSize
    {
        get
        {
            Arrange();
            return _fontSize;
        }
    }

    public ReadOnlySpan<TextLine> Lines
    {
        get
        {
            Arrange();
            return CollectionsMarshal.AsSpan(_lines);
        }
    }

    internal ShapedText Shaped => _shaped;

    /// <summary>The left end of each cluster on its baseline.</summary>
    internal ReadOnlySpan<Vector2> Origins => _origins;

    /// <summary>Draws the text.</summary>
    /// <param name="toWorld">Transform from the layout's space to that of the camera.</param>
    /// <param name="tint">Multiplies the style's colour. Colours from tags are only multiplied by its alpha.</param>
    public void Draw(Batch batch, in Matrix3x2 toWorld, Color tint)
    {
        Arrange();
        if (batch.View.Overlaps(_drawnBounds.Transformed(toWorld))) _mesh.Draw(batch, this, toWorld, tint);
    }

    /// <summary>Position of the caret before the character at <paramref name="index"/>: an area without width.</summary>
    public Area GetCaretArea(int index)
    {
        Arrange();
        var line = _lines.Count - 1;
        while (line > 0 && _lines[line].Start > index) line--;
        var area = _lines[line].Area;
        return new Area(CaretX(line, index), area.Min.Y, 0, area.Height);
    }

    /// <summary>Index of the caret position nearest to a point.</summary>
    public int IndexAt(Vector2 point)
    {
        Arrange();
        var line = 0;
        while (line < _lines.Count - 1 && point.Y < _lines[line].Area.Min.Y) line++;
        var characters = _shaped.Source.Characters;
        // The caret position at the end of a wrapped line belongs to the next line.
        var last = line == _lines.Count - 1 ? characters.Length : _lines[line + 1].Start - 1;
        var (nearest, distance) = (last, float.PositiveInfinity);
        for (var index = _lines[line].Start; index <= last;)
        {
            var offset = Math.Abs(CaretX(line, index) - point.X);
            if (offset < distance) (nearest, distance) = (index, offset);
            index += index < characters.Length ? StringInfo.GetNextTextElementLength(characters[index..]) : 1;
        }
        return nearest;
    }

    private float CaretX(int line, int index)
    {
        var clusters = _shaped.Clusters;
        var (firstIndex, end) = (_ranges[line].FirstIndex, _ranges[line].End);
        if (end > firstIndex && clusters[end - 1].IsLineBreak) end--;
        if (end == firstIndex) return _lines[line].Area.Min.X;
        var clusterIndex = firstIndex;
        while (clusterIndex + 1 < end && clusters[clusterIndex + 1].Start <= index) clusterIndex++;
        ref readonly var cluster = ref clusters[clusterIndex];
        var fraction = index >= _shaped.EndOf(clusterIndex) ? 1 : _shaped.FractionBefore(clusterIndex, index);
        if (cluster.Level % 2 == 1) fraction = 1 - fraction;
        return _origins[clusterIndex].X + fraction * cluster.Advance * _fontSize;
    }

    private void Shape()
    {
        if (_isShaped) return;
        _shaped.Shape(Characters, _style, _rich);
        _isShaped = true;
        _isArranged = false;
        _measured = (float.NaN, default);
    }

    private void Arrange()
    {
        Shape();
        if (_isArranged) return;
        _isArranged = true;
        _fontSize = FindFittingSize();
        _ranges.Clear();
        _size = Measure(_box.X, _fontSize, _ranges, out _);
        PlaceLines();
        _mesh.Invalidate();
    }

    /// <summary>Measures the text at a width and font size. Its lines are added to <paramref name="lines"/>, unless that is null.</summary>
    private Vector2 Measure(float width, float fontSize, List<LineRange>? lines, out bool cutsWords)
    {
        var wrapWidth = _style.Wrap && width > 0 ? (width + RoundingTolerance) / fontSize : float.PositiveInfinity;
        var (widest, heights) = LineRange.BreakIntoLines(_shaped, wrapWidth, _style.LineSpacing, lines, out cutsWords);
        return new Vector2(widest, heights * LineHeight) * fontSize;
    }

    /// <summary>Largest font size, down to the minimum, at which the text fits into its box.</summary>
    private float FindFittingSize()
    {
        if (_style.BestFitMinSize <= 0 || _style.BestFitMinSize >= _style.Size || Fits(_style.Size)) return _style.Size;
        var (insufficientReduction, sufficientReduction) = (0, (int)MathF.Ceiling(_style.Size - _style.BestFitMinSize));
        while (sufficientReduction - insufficientReduction > 1)
        {
            var middle = (sufficientReduction + insufficientReduction) / 2;
            if (Fits(_style.Size - middle)) sufficientReduction = middle;
            else insufficientReduction = middle;
        }
        return Math.Max(_style.BestFitMinSize, _style.Size - sufficientReduction);
    }

    private bool Fits(float fontSize)
    {
        var size = Measure(_box.X, fontSize, null, out var cutsWords);
        return !cutsWords && size.X <= _box.X + RoundingTolerance && size.Y <= _box.Y + RoundingTolerance;
    }

    private float LineHeight => Face.Ascent + Face.Descent;

    private FontFace Face => Fonts.GetFace(_style.Weight, _style.Italic);

    private void PlaceLines()
    {
        var clusters = _shaped.Clusters;
        if (_origins.Length < clusters.Length) _origins = new Vector2[Math.Max(16, clusters.Length * 2)];
        _lines.Clear();
        var ascent = Face.Ascent * _fontSize;
        var lineHeight = LineHeight * _fontSize;
        var width = float.IsFinite(_box.X) ? _box.X : _size.X;
        var top = float.IsFinite(_box.Y) ? (_size.Y - _box.Y) * (int)_style.VerticalAlign / 2 : 0;
        foreach (ref readonly var range in CollectionsMarshal.AsSpan(_ranges))
        {
            var height = lineHeight * range.Height;
            if (range.FirstIndex > 0) top -= height * (_style.LineSpacing - 1);
            var lineWidth = range.Width * _fontSize;
            var left = (width - lineWidth) * (int)_style.Align / 2;
            var start = range.FirstIndex < clusters.Length ? clusters[range.FirstIndex].Start : _shaped.Source.Characters.Length;
            var end = range.End > range.FirstIndex ? _shaped.EndOf(range.End - 1) : start;
            _lines.Add(new TextLine(start, end, new Area(left, top - height, lineWidth, height)));
            PlaceLine(range, left, top - ascent * range.Height);
            top -= height;
        }
        _drawnBounds = CalculateDrawnBounds();
    }

    /// <summary>Bounds of everything that is drawn: letters extend beyond their lines, outlines and shadows even further.</summary>
    private Area CalculateDrawnBounds()
    {
        var (min, max) = (_lines[0].Area.Min, _lines[0].Area.Max);
        foreach (var line in _lines) (min, max) = (Vector2.Min(min, line.Area.Min), Vector2.Max(max, line.Area.Max));
        return Area.Between(min, max).Grow(_fontSize / 2 + _style.Outline + _style.Shadow.Length() + _style.ShadowBlur * 2);
    }

    private void PlaceLine(in LineRange range, float left, float baseline)
    {
        var clusters = _shaped.Clusters;
        var count = range.VisibleEnd - range.FirstIndex;
        if (_visualOrder.Length < count) _visualOrder = new int[_origins.Length];
        var order = _visualOrder.AsSpan(0, count);
        Bidi.SortVisually(clusters, range.FirstIndex, order);
        var x = left;
        foreach (var i in order)
        {
            _origins[i] = new Vector2(x, baseline);
            x += clusters[i].Advance * _fontSize;
        }
        var isRightToLeft = clusters.Length > 0 && clusters[Math.Min(range.FirstIndex, clusters.Length - 1)].ParagraphLevel == 1;
        if (isRightToLeft) x = left;
        for (var i = range.VisibleEnd; i < range.End; i++)
        {
            var advance = clusters[i].Advance * _fontSize;
            if (isRightToLeft) x -= advance;
            _origins[i] = new Vector2(x, baseline);
            if (!isRightToLeft) x += advance;
        }
    }
}

/// <summary>A line of a laid out text, from the character at <paramref name="Start"/> up to <paramref name="End"/>.</summary>
public readonly record struct TextLine(int Start, int End, Area Area);
