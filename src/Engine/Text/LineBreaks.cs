using System.Buffers;

namespace Eightfold.Engine;

/// <summary>Where a line may end when its text is too long for it.</summary>
internal static class LineBreaks
{
    private static readonly SearchValues<char> NeverFirst =
        SearchValues.Create("、。，．：；？！」』】〕〉》）］｝”’…—～ーぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮ々,.:;!?)]}%");
    private static readonly SearchValues<char> NeverLast = SearchValues.Create("「『【〔〈《（［｛“‘([{$¥￥");

    /// <summary>Whether a new line may begin with the character at <paramref name="at"/>.</summary>
    public static bool MayBreak(ReadOnlySpan<char> text, int at)
    {
        var (last, first) = (text[at - 1], text[at]);
        if (IsSpace(first)) return false;
        if (IsSpace(last) || last == '\u200B') return true;
        if (last is '-' or '/' or '\u2013' or '\u2014') return at > 1 && char.IsLetter(text[at - 2]) && char.IsLetter(first);
        if (IsThai(last) && IsThai(first)) return BeginsSyllable(last, first);
        return (IsEastAsian(last) || IsEastAsian(first)) && !NeverFirst.Contains(first) && !NeverLast.Contains(last);
    }

    public static bool IsSpace(char character) => character is ' ' or '\t' or '\u3000' or >= '\u2000' and <= '\u200A' and not '\u2007';

    /// <summary>Ideographs, kana and the punctuation between them; Korean has spaces.</summary>
    private static bool IsEastAsian(char character) =>
        character is >= '\u2E80' and <= '\u9FFF' or >= '\uF900' and <= '\uFAFF' or >= '\uFF00' and <= '\uFF60';

    private static bool IsThai(char character) => character is >= '\u0E00' and <= '\u0EFF';

    /// <summary>
    /// Thai and Lao (which has the same order of signs) write no spaces between words. Without a dictionary, lines end
    /// where a syllable surely does: before a vowel that is written first, after signs that only stand last.
    /// </summary>
    private static bool BeginsSyllable(char last, char first)
    {
        const int endsSyllable = 0x0E00;
        var (l, f) = (last & 0x7F | endsSyllable, first & 0x7F | endsSyllable);
        var isConsonant = f is >= 0x0E01 and <= 0x0E2E;
        var isFirstVowel = f is >= 0x0E40 and <= 0x0E44;
        return isFirstVowel && l is not (>= 0x0E40 and <= 0x0E44)
            || isConsonant && l is 0x0E2F or 0x0E30 or 0x0E33 or 0x0E45 or 0x0E46 or 0x0E4C;
    }
}
