/*
 * Splits a source text into plain characters, a strike flag for each of them, and spans of equal
 * style. Read clears and refills the same lists, so an instance can be reused, but spans obtained
 * before must not be used afterwards. For rich text, a loop consumes the source from the front:
 * plain stretches, strike marks and tags, where each tag updates the stacks or counters and begins
 * a new span.
 */
using System.Globalization;
using System.Runtime.InteropServices;

namespace Eightfold.Engine;

/// <summary>Characters of a text without its tags, and the styles that the tags define.</summary>
internal sealed class StyledText
{
    private const char StrikeMark = '\u0336';

    private readonly List<char> _characters = [];
    /// <summary>
    /// Parallel to _characters: Add appends to both, so one index fits both.
    /// </summary>
    private readonly List<bool> _isStruckThrough = [];
    private readonly List<TextSpan> _spans = [];
    private readonly List<Color?> _colorStack = [];
    private readonly List<float> _sizeStack = [];

    public ReadOnlySpan<char> Characters => CollectionsMarshal.AsSpan(_characters);

    /// <summary>Ranges of equal style, in order.</summary>
    public ReadOnlySpan<TextSpan> Spans => CollectionsMarshal.AsSpan(_spans);

    public bool IsStruckThrough(int index) => _isStruckThrough[index];

    public void Read(ReadOnlySpan<char> source, in TextStyle style, bool rich)
    {
        _characters.Clear();
        _isStruckThrough.Clear();
        _spans.Clear();
        // There is a span from index 0 even for empty text, which BeginSpan and the shaping code
        // rely on.
        _spans.Add(new TextSpan(0, null, 1, style.Weight, style.Italic));
        if (rich) ReadRich(source, style);
        else Add(source);
    }

    private void ReadRich(ReadOnlySpan<char> source, in TextStyle style)
    {
        ResetStack(_colorStack, null);
        ResetStack(_sizeStack, 1);
        var (bold, italic) = (0, 0);
        while (!source.IsEmpty)
        {
            var special = source.IndexOfAny('<', StrikeMark);
            if (special != 0)
            {
                var plain = special < 0 ? source : source[..special];
                Add(plain);
                source = source[plain.Length..];
                continue;
            }
            if (source[0] == StrikeMark)
            {
                StrikeOutLast();
                source = source[1..];
                continue;
            }
            var tag = RichText.ReadTag(source);
            if (tag.Length == 0)
            {
                // Only the bracket is taken as text, so marks and tags right after it are still
                // recognised.
                Add(source[..1]);
                source = source[1..];
                continue;
            }
            source = source[tag.Length..];
            switch (tag.Name)
            {
                // An invalid value pushes the current colour again, so that its closing tag
                // removes this entry and not the enclosing colour.
                case TagName.Color: PushOrPop(_colorStack, tag.IsClosing, ColorNames.TryParse(tag.Value, out var color) ? color : _colorStack[^1]); break;
                // Sizes are absolute, not multiplied when nested: with a style size of 20, 30
                // gives a scale of 1.5.
                case TagName.Size: PushOrPop(_sizeStack, tag.IsClosing, TryParse(tag.Value, out var size) ? size / style.Size : _sizeStack[^1]); break;
                // Counting keeps text bold until the outermost tag closes. The lower limit of 0
                // stops a stray closing tag from cancelling a later opening one.
                case TagName.B: bold = Math.Max(0, bold + (tag.IsClosing ? -1 : 1)); break;
                case TagName.I: italic = Math.Max(0, italic + (tag.IsClosing ? -1 : 1)); break;
                case TagName.Br: Add("\n"); break;
            }
            var weight = bold > 0 && style.Weight < FontWeight.Bold ? FontWeight.Bold : style.Weight;
            BeginSpan(new TextSpan(_characters.Count, _colorStack[^1], _sizeStack[^1], weight, style.Italic || italic > 0));
        }
    }

    private void Add(ReadOnlySpan<char> plain)
    {
        foreach (var character in plain)
        {
            // Turns "\r\n" into a single line break. Indices therefore refer to Characters, not to
            // the source.
            if (character == '\r') continue;
            _characters.Add(character);
            _isStruckThrough.Add(false);
        }
    }

    /// <summary>
    /// Strikes out the last character. There is also a mark in front of the struck text, which must not strike out the
    /// space before it.
    /// </summary>
    private void StrikeOutLast()
    {
        // A space is struck only if the character before it is, as between two struck words.
        if (_isStruckThrough.Count == 0 || _characters[^1] == ' ' && (_isStruckThrough.Count == 1 || !_isStruckThrough[^2])) return;
        _isStruckThrough[^1] = true;
    }

    private void BeginSpan(in TextSpan span)
    {
        // Adjacent tags leave no empty span between them, so starts strictly increase.
        if (_spans[^1].Start == span.Start) _spans.RemoveAt(_spans.Count - 1);
        _spans.Add(span);
    }

    private static void ResetStack<T>(List<T> stack, T first)
    {
        stack.Clear();
        stack.Add(first);
    }

    private static void PushOrPop<T>(List<T> stack, bool isClosing, T value)
    {
        // The first entry stays, so reading the top is valid even after surplus closing tags.
        if (!isClosing) stack.Add(value);
        else if (stack.Count > 1) stack.RemoveAt(stack.Count - 1);
    }

    /// <summary>
    /// Signs, exponents and spaces are rejected.
    /// </summary>
    private static bool TryParse(ReadOnlySpan<char> text, out float size) =>
        float.TryParse(text, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out size) && size is > 0 and < 1000;
}

/// <summary>A range of characters with the same style, up to the next span.</summary>
/// <param name="Color">Colour defined by a tag, or null.</param>
/// <param name="Scale">Size relative to the style's font size.</param>
internal readonly record struct TextSpan(int Start, Color? Color, float Scale, FontWeight Weight, bool Italic);
