using System.Buffers;

namespace Eightfold.Engine;

/// <summary>Determines where a line may be wrapped.</summary>
internal static class LineBreaks
{
    private static readonly SearchValues<char> NotAtLineStart =
        SearchValues.Create("、。，．：；？！」』】〕〉》）］｝”’…—～ーぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮ々,.:;!?)]}%");
    private static readonly SearchValues<char> NotAtLineEnd = SearchValues.Create("「『【〔〈《（［｛“‘([{$¥￥");

    /// <summary>Whether a new line may begin with the character at <paramref name="index"/>.</summary>
    public static bool MayBreak(ReadOnlySpan<char> text, int index)
    {
        var (last, first) = (text[index - 1], text[index]);
        if (IsSpace(first)) return false;
        if (IsSpace(last) || last == '\u200B') return true;
        if (last is '-' or '/' or '\u2013' or '\u2014') return index > 1 && char.IsLetter(text[index - 2]) && char.IsLetter(first);
        if (IsThai(last) && IsThai(first)) return BeginsSyllable(last, first);
        return (IsEastAsian(last) || IsEastAsian(first)) && !NotAtLineStart.Contains(first) && !NotAtLineEnd.Contains(last);
    }

    public static bool IsSpace(char character) => character is ' ' or '\t' or '\u3000' or >= '\u2000' and <= '\u200A' and not '\u2007';

    /// <summary>Ideographs, kana and their punctuation. Korean isn't included, as it has spaces.</summary>
    private static bool IsEastAsian(char character) =>
        character is >= '\u2E80' and <= '\u9FFF' or >= '\uF900' and <= '\uFAFF' or >= '\uFF00' and <= '\uFF60';

    private static bool IsThai(char character) => character is >= '\u0E00' and <= '\u0EFF';

    /// <summary>
    /// Whether a new syllable surely begins here. Thai and Lao (which has the same order of characters) write no spaces
    /// between words. Without a dictionary, lines are only wrapped before leading vowels, and after characters that
    /// always end a syllable.
    /// </summary>
    private static bool BeginsSyllable(char last, char first)
    {
        const int thaiBlock = 0x0E00;
        var (lastCode, firstCode) = (last & 0x7F | thaiBlock, first & 0x7F | thaiBlock);
        var isConsonant = firstCode is >= 0x0E01 and <= 0x0E2E;
        var isFirstVowel = firstCode is >= 0x0E40 and <= 0x0E44;
        return isFirstVowel && lastCode is not (>= 0x0E40 and <= 0x0E44)
            || isConsonant && lastCode is 0x0E2F or 0x0E30 or 0x0E33 or 0x0E45 or 0x0E46 or 0x0E4C;
    }
}
