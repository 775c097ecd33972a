using System.Buffers;
using System.Text;

namespace Eightfold.Engine;

/// <summary>
/// Tags inside a text: <c>&lt;color=#RRGGBB&gt;</c> or a colour's name, <c>&lt;size=30&gt;</c>, <c>&lt;b&gt;</c>,
/// <c>&lt;i&gt;</c>, each closed by its slashed twin, and <c>&lt;br&gt;</c>. What is no proper tag is left out.
/// A character followed by U+0336 is struck through.
/// </summary>
public static class RichText
{
    private const char StartOfIsolate = '\u2068';
    private const char EndOfIsolate = '\u2069';
    private const char Joiner = '\u2060';

    private static readonly SearchValues<char> EndsTag = SearchValues.Create("<>\n");
    private static readonly SearchValues<char> EndsBrokenTag = SearchValues.Create(" <>\n");
    private static readonly SearchValues<char> Active = SearchValues.Create("<\r\n\u0336\u2066\u2067\u2068\u2069");
    private static readonly SearchValues<char> Letters = SearchValues.Create("abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ");

    /// <summary>Makes a text written by somebody else, a player's name for example, show as it stands.</summary>
    public static string Escape(string text)
    {
        var turns = Bidi.HasRightToLeft(text);
        if (!turns && !text.AsSpan().ContainsAny(Active)) return text;
        var safe = new StringBuilder(text.Length + 4);
        if (turns) safe.Append(StartOfIsolate);
        foreach (var character in text)
            switch (character)
            {
                case '<': safe.Append('<').Append(Joiner); break;
                case '\n': safe.Append(' '); break;
                // Isolates of its own could turn what follows the name.
                case '\r' or '\u0336' or >= '\u2066' and <= EndOfIsolate: break;
                default: safe.Append(character); break;
            }
        if (turns) safe.Append(EndOfIsolate);
        return safe.ToString();
    }

    /// <summary>Reads the tag at the start of a text, which begins with its bracket; a length of 0 means that it is none.</summary>
    internal static Tag ReadTag(ReadOnlySpan<char> text)
    {
        var closes = text.Length > 1 && text[1] == '/';
        var body = text[(closes ? 2 : 1)..];
        var nameLength = body.IndexOfAnyExcept(Letters);
        if (nameLength < 0) nameLength = body.Length;
        if (nameLength == 0) return default;

        if (!Enum.TryParse<TagName>(body[..nameLength], ignoreCase: true, out var name)) name = TagName.Unknown;
        var end = body.IndexOfAny(EndsTag);
        if (end >= 0 && body[end] == '>')
        {
            var value = body[nameLength..end].TrimStart('=').Trim().Trim('"');
            return new Tag(name, closes, value, text.Length - body.Length + end + 1);
        }

        // The bracket at its end is missing: what surely was meant as a tag is swallowed up to the next word.
        if (name == TagName.Unknown || !closes && (nameLength == body.Length || body[nameLength] != '=')) return default;
        end = body.IndexOfAny(EndsBrokenTag);
        return new Tag(TagName.Unknown, closes, default, text.Length - body.Length + (end < 0 ? body.Length : end));
    }

    internal readonly ref struct Tag(TagName name, bool closes, ReadOnlySpan<char> value, int length)
    {
        public readonly TagName Name = name;
        public readonly bool Closes = closes;
        public readonly ReadOnlySpan<char> Value = value;
        public readonly int Length = length;
    }
}

internal enum TagName : byte { Unknown, Color, Size, B, I, Br }
