using System.Globalization;
using System.Runtime.InteropServices;

namespace Eightfold.Engine;

/// <summary>The characters of a text without its tags, and what these say about them.</summary>
internal sealed class StyledText
{
    private const char Strike = '\u0336';

    private readonly List<char> _characters = [];
    private readonly List<bool> _struck = [];
    private readonly List<TextSpan> _spans = [];
    private readonly List<Color?> _colors = [];
    private readonly List<float> _sizes = [];

    public ReadOnlySpan<char> Characters => CollectionsMarshal.AsSpan(_characters);

    /// <summary>Stretches of equal style, in order.</summary>
    public ReadOnlySpan<TextSpan> Spans => CollectionsMarshal.AsSpan(_spans);

    public bool IsStruck(int index) => _struck[index];

    public void Read(ReadOnlySpan<char> source, in TextStyle style, bool rich)
    {
        _characters.Clear();
        _struck.Clear();
        _spans.Clear();
        _spans.Add(new TextSpan(0, null, 1, style.Weight, style.Italic));
        if (rich) ReadRich(source, style);
        else Add(source);
    }

    private void ReadRich(ReadOnlySpan<char> source, in TextStyle style)
    {
        Begin(_colors, null);
        Begin(_sizes, 1);
        var (bold, italic) = (0, 0);
        while (!source.IsEmpty)
        {
            var special = source.IndexOfAny('<', Strike);
            if (special != 0)
            {
                var plain = special < 0 ? source : source[..special];
                Add(plain);
                source = source[plain.Length..];
                continue;
            }
            if (source[0] == Strike)
            {
                StrikeLast();
                source = source[1..];
                continue;
            }
            var tag = RichText.ReadTag(source);
            if (tag.Length == 0)
            {
                Add(source[..1]);
                source = source[1..];
                continue;
            }
            source = source[tag.Length..];
            switch (tag.Name)
            {
                case TagName.Color: Nest(_colors, tag.Closes, ColorNames.TryParse(tag.Value, out var color) ? color : _colors[^1]); break;
                case TagName.Size: Nest(_sizes, tag.Closes, TryParse(tag.Value, out var size) ? size / style.Size : _sizes[^1]); break;
                case TagName.B: bold = Math.Max(0, bold + (tag.Closes ? -1 : 1)); break;
                case TagName.I: italic = Math.Max(0, italic + (tag.Closes ? -1 : 1)); break;
                case TagName.Br: Add("\n"); break;
            }
            var weight = bold > 0 && style.Weight < FontWeight.Bold ? FontWeight.Bold : style.Weight;
            BeginSpan(new TextSpan(_characters.Count, _colors[^1], _sizes[^1], weight, style.Italic || italic > 0));
        }
    }

    private void Add(ReadOnlySpan<char> plain)
    {
        foreach (var character in plain)
        {
            if (character == '\r') continue;
            _characters.Add(character);
            _struck.Add(false);
        }
    }

    /// <summary>One mark stands in front of a struck text too: there, it must not strike the space before.</summary>
    private void StrikeLast()
    {
        if (_struck.Count == 0 || _characters[^1] == ' ' && (_struck.Count == 1 || !_struck[^2])) return;
        _struck[^1] = true;
    }

    private void BeginSpan(in TextSpan span)
    {
        if (_spans[^1].Start == span.Start) _spans.RemoveAt(_spans.Count - 1);
        _spans.Add(span);
    }

    private static void Begin<T>(List<T> stack, T first)
    {
        stack.Clear();
        stack.Add(first);
    }

    private static void Nest<T>(List<T> stack, bool closes, T value)
    {
        if (!closes) stack.Add(value);
        else if (stack.Count > 1) stack.RemoveAt(stack.Count - 1);
    }

    private static bool TryParse(ReadOnlySpan<char> text, out float size) =>
        float.TryParse(text, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out size) && size is > 0 and < 1000;
}

/// <summary>Characters of one style, up to the next span.</summary>
/// <param name="Color">What a tag says, or null.</param>
/// <param name="Scale">Their size in shares of the text's.</param>
internal readonly record struct TextSpan(int Start, Color? Color, float Scale, FontWeight Weight, bool Italic);
