using System.Buffers;
using System.Text;

namespace Eightfold.Engine;

/// <summary>
/// Rich text tags: <c>&lt;color=#RRGGBB&gt;</c> or a colour's name, <c>&lt;size=30&gt;</c>, <c>&lt;b&gt;</c>,
/// <c>&lt;i&gt;</c>, each with a closing tag, and <c>&lt;br&gt;</c>. Invalid tags are skipped. A character followed by
/// U+0336 is struck through.
/// </summary>
public static class RichText
{
    private const char StartOfIsolate = '\u2068';
    private const char EndOfIsolate = '\u2069';
    private const char WordJoiner = '\u2060';

    private static readonly SearchValues<char> TagEnd = SearchValues.Create("<>\n");
    private static readonly SearchValues<char> BrokenTagEnd = SearchValues.Create(" <>\n");
    private static readonly SearchValues<char> SpecialCharacters = SearchValues.Create("<\r\n\u0336\u2066\u2067\u2068\u2069");
    private static readonly SearchValues<char> Letters = SearchValues.Create("abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ");

    /// <summary>Escapes user input, such as a player's name, so that it's shown literally.</summary>
    public static string Escape(string text)
    {
        var isRightToLeft = Bidi.HasRightToLeft(text);
        if (!isRightToLeft && !text.AsSpan().ContainsAny(SpecialCharacters)) return text;
        var safe = new StringBuilder(text.Length + 4);
        if (isRightToLeft) safe.Append(StartOfIsolate);
        foreach (var character in text)
            switch (character)
            {
                case '<': safe.Append('<').Append(WordJoiner); break;
                case '\n': safe.Append(' '); break;
                // Isolates inside the text could reverse the direction of the text after it.
                case '\r' or '\u0336' or >= '\u2066' and <= EndOfIsolate: break;
                default: safe.Append(character); break;
            }
        if (isRightToLeft) safe.Append(EndOfIsolate);
        return safe.ToString();
    }

    /// <summary>Reads the tag at the start of a text, which begins with an opening bracket. A length of 0 means that there is no tag.</summary>
    internal static Tag ReadTag(ReadOnlySpan<char> text)
    {
        var isClosing = text.Length > 1 && text[1] == '/';
        var body = text[(isClosing ? 2 : 1)..];
        var nameLength = body.IndexOfAnyExcept(Letters);
        if (nameLength < 0) nameLength = body.Length;
        if (nameLength == 0) return default;

        if (!Enum.TryParse<TagName>(body[..nameLength], ignoreCase: true, out var name)) name = TagName.Unknown;
        var end = body.IndexOfAny(TagEnd);
        if (end >= 0 && body[end] == '>')
        {
            var value = body[nameLength..end].TrimStart('=').Trim().Trim('"');
            return new Tag(name, isClosing, value, text.Length - body.Length + end + 1);
        }

        // The closing bracket is missing. Text that was clearly meant as a tag is skipped up to the next word.
        if (name == TagName.Unknown || !isClosing && (nameLength == body.Length || body[nameLength] != '=')) return default;
        end = body.IndexOfAny(BrokenTagEnd);
        return new Tag(TagName.Unknown, isClosing, default, text.Length - body.Length + (end < 0 ? body.Length : end));
    }

    internal readonly ref struct Tag(TagName name, bool isClosing, ReadOnlySpan<char> value, int length)
    {
        public readonly TagName Name = name;
        public readonly bool IsClosing = isClosing;
        public readonly ReadOnlySpan<char> Value = value;
        public readonly int Length = length;
    }
}

internal enum TagName : byte { Unknown, Color, Size, B, I, Br }
