/*
 * Computes embedding levels for a paragraph and puts clusters into visual order by such levels.
 * ResolveLevels maps each character to a Kind, takes the paragraph level from the first letter and
 * then works recursively, innermost isolates first. The passes overwrite the same span of kinds,
 * so their order counts: numbers are resolved before neutrals, and levels are written last.
 * SortVisually is a separate step that reads the levels from the clusters.
 */
using System.Globalization;

namespace Eightfold.Engine;

/// <summary>
/// Unicode bidirectional algorithm: determines the embedding level of each character. Odd levels are right-to-left.
/// Isolates are supported, the older embeddings are ignored.
/// </summary>
internal static class Bidi
{
    /// <summary>Simplified character classes of the algorithm. Resolved characters belong to a nested isolate that is already done.</summary>
    private enum Kind : byte { Left, Right, Arabic, Digit, ArabicDigit, Sign, Unit, Separator, Mark, Neutral, Resolved, IsolateStart, IsolateEnd }

    public static bool HasRightToLeft(ReadOnlySpan<char> text)
    {
        foreach (var character in text)
            if (character >= '\u0590' && IsRightToLeft(character))
                return true;
        return false;
    }

    /// <summary>
    /// Determines the levels of a paragraph's characters. Returns the level of the paragraph itself, which depends on
    /// its first letter.
    /// </summary>
    public static byte ResolveLevels(ReadOnlySpan<char> text, Span<byte> levels)
    {
        // Without a right-to-left character each level is 0, so plain text skips the passes.
        if (!HasRightToLeft(text))
        {
            levels.Clear();
            return 0;
        }
        // Long paragraphs use the heap, to keep the stack small.
        Span<Kind> kinds = text.Length <= 512 ? stackalloc Kind[text.Length] : new Kind[text.Length];
        for (var i = 0; i < text.Length; i++) kinds[i] = KindOf(text[i]);
        var paragraphLevel = FindFirstLetterKind(kinds) == Kind.Right ? 1 : 0;
        ResolveLevels(kinds, levels, paragraphLevel);
        return (byte)paragraphLevel;
    }

    /// <summary>Sorts clusters into visual order, from left to right: right-to-left runs are reversed, highest level first.</summary>
    public static void SortVisually(ReadOnlySpan<Cluster> clusters, int firstIndex, Span<int> order)
    {
        var highest = 0;
        for (var i = 0; i < order.Length; i++)
        {
            order[i] = firstIndex + i;
            highest = Math.Max(highest, clusters[firstIndex + i].Level);
        }
        // For levels 0 1 2 2 1, level 2 gives the order 0 1 3 2 4, and level 1 then gives 0 4 2 3
        // 1. The pair at level 2, such as a number, is reversed twice and so reads forwards again.
        for (var level = highest; level > 0; level--)
            for (var i = 0; i < order.Length; i++)
            {
                var end = i;
                while (end < order.Length && clusters[order[end]].Level >= level) end++;
                order[i..end].Reverse();
                // The cluster at end is below the level, so the loop's increment may skip it.
                i = end;
            }
    }

    /// <summary>Resolves one isolate, nested ones first. From outside, each nested one counts as a neutral character.</summary>
    private static void ResolveLevels(Span<Kind> kinds, Span<byte> levels, int level)
    {
        for (var i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] != Kind.IsolateStart) continue;
            var end = EndOfIsolate(kinds, i);
            var inner = kinds[(i + 1)..end];
            // The content sets the direction, whichever of the three start characters opened the
            // isolate.
            var isRightToLeft = FindFirstLetterKind(inner) == Kind.Right;
            // The next higher odd level for right-to-left, the next higher even one for
            // left-to-right: level 0 leads to 1 or 2, level 1 to 3 or 2.
            ResolveLevels(inner, levels[(i + 1)..end], isRightToLeft ? (level + 1) | 1 : (level + 2) & ~1);
            // The slice shares memory with the outer text. Marking it keeps the passes below from
            // changing levels that the recursion has just written.
            inner.Fill(Kind.Resolved);
            kinds[i] = Kind.Neutral;
            // An isolate that is never closed ends at the end of the text and has no closing
            // character to mark.
            if (end < kinds.Length) kinds[end] = Kind.Neutral;
            i = end;
        }

        var direction = level % 2 == 0 ? Kind.Left : Kind.Right;
        ResolveNumbers(kinds, direction);
        ResolveNeutrals(kinds, direction);
        // At level 0, left gives 0, right 1 and digits 2. At level 1, left gives 2, right 1 and
        // digits 2.
        for (var i = 0; i < kinds.Length; i++)
            if (kinds[i] != Kind.Resolved)
                levels[i] = (byte)(kinds[i] switch
                {
                    Kind.Left => (level + 1) & ~1,
                    Kind.Right => level | 1,
                    _ => (level + 2) & ~1,
                });
    }

    /// <summary>Resolves numbers with their signs, separators and units. Only letters, both kinds of digits and neutrals remain.</summary>
    private static void ResolveNumbers(Span<Kind> kinds, Kind direction)
    {
        var lastLetter = direction;
        var last = direction;
        for (var i = 0; i < kinds.Length; i++)
        {
            ref var kind = ref kinds[i];
            if (kind == Kind.Resolved) continue;
            // A mark takes the kind of the character before it, or the text's direction at the
            // start. This comes before the other tests, so that a mark is then treated like its
            // base.
            if (kind == Kind.Mark) kind = last;
            if (kind is Kind.Left or Kind.Right or Kind.Arabic) lastLetter = kind;
            if (kind == Kind.Digit && lastLetter == Kind.Arabic) kind = Kind.ArabicDigit;
            last = kind;
        }
        for (var i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] is not (Kind.Sign or Kind.Separator or Kind.Unit)) continue;
            var end = i;
            while (end < kinds.Length && kinds[end] is Kind.Unit or Kind.Resolved) end++;
            var before = i == 0 ? direction : kinds[i - 1];
            if (kinds[i] == Kind.Unit)
            {
                // A run of units joins a number on either side, so "20%" becomes digits
                // throughout. Arabic digits don't attract units.
                var touchesDigit = before == Kind.Digit || end < kinds.Length && kinds[end] == Kind.Digit;
                kinds[i..end].Replace(Kind.Unit, touchesDigit ? Kind.Digit : Kind.Neutral);
                i = end - 1;
                continue;
            }
            var after = i + 1 < kinds.Length ? kinds[i + 1] : direction;
            // In "1,5" the comma becomes a digit. In "1,,2" neither does, as each has only one
            // digit beside it. Between Arabic digits a separator joins the number but a sign
            // doesn't.
            var isBetweenDigits = before == after && (before == Kind.Digit || before == Kind.ArabicDigit && kinds[i] == Kind.Separator);
            kinds[i] = isBetweenDigits ? before : Kind.Neutral;
        }
        // Has to come last: the first pass needs Arabic apart from Right, and the second needs
        // digits that haven't yet turned into Left. Digits after a left-to-right letter now share
        // its level.
        lastLetter = direction;
        foreach (ref var kind in kinds)
        {
            if (kind == Kind.Arabic) kind = Kind.Right;
            if (kind is Kind.Left or Kind.Right) lastLetter = kind;
            if (kind == Kind.Digit && lastLetter == Kind.Left) kind = Kind.Left;
        }
    }

    /// <summary>Gives neutrals the direction of their neighbours if these agree, otherwise that of the surrounding text.</summary>
    private static void ResolveNeutrals(Span<Kind> kinds, Kind direction)
    {
        var before = direction;
        for (var i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] != Kind.Neutral)
            {
                if (kinds[i] != Kind.Resolved) before = Side(kinds[i]);
                continue;
            }
            // The run passes over nested isolates, so an isolate and the neutrals around it get
            // one direction.
            var end = i;
            while (end < kinds.Length && kinds[end] is Kind.Neutral or Kind.Resolved) end++;
            var after = end < kinds.Length ? Side(kinds[end]) : direction;
            kinds[i..end].Replace(Kind.Neutral, before == after ? before : direction);
            i = end - 1;
        }

        // Digits count as right-to-left here. Those that follow a left-to-right letter have
        // already become Left, except for Arabic digits.
        static Kind Side(Kind kind) => kind == Kind.Left ? Kind.Left : Kind.Right;
    }

    /// <summary>
    /// Returns only Left or Right, with Left if there is no letter. Nested isolates are skipped, so
    /// their content doesn't affect the text around them. Digits don't count as letters.
    /// </summary>
    private static Kind FindFirstLetterKind(ReadOnlySpan<Kind> kinds)
    {
        for (var i = 0; i < kinds.Length; i++)
            switch (kinds[i])
            {
                case Kind.Left: return Kind.Left;
                case Kind.Right or Kind.Arabic: return Kind.Right;
                case Kind.IsolateStart: i = EndOfIsolate(kinds, i); break;
            }
        return Kind.Left;
    }

    /// <summary>Index at which the isolate that begins at <paramref name="start"/> closes, or the end of the text.</summary>
    private static int EndOfIsolate(ReadOnlySpan<Kind> kinds, int start)
    {
        // The start itself raises the depth to 1, so the end that brings it back to 0 is the
        // matching one.
        var depth = 0;
        for (var i = start; i < kinds.Length; i++)
            if (kinds[i] == Kind.IsolateStart) depth++;
            else if (kinds[i] == Kind.IsolateEnd && --depth == 0) return i;
        return kinds.Length;
    }

    /// <summary>
    /// Tests single UTF-16 units. Surrogates are outside the ranges, so KindOf gives both halves of
    /// a pair the kind Left.
    /// </summary>
    private static bool IsRightToLeft(char character) =>
        character is >= '\u0590' and <= '\u08FF' or >= '\uFB1D' and <= '\uFDFF' or >= '\uFE70' and <= '\uFEFC' or '\u200F';

    private static Kind KindOf(char character)
    {
        // These characters come before the category test, which would turn the digits into letters
        // and the direction and isolate characters into marks.
        switch (character)
        {
            case >= '0' and <= '9' or >= '\u06F0' and <= '\u06F9': return Kind.Digit;
            case >= '\u0660' and <= '\u0669' or '\u066B' or '\u066C': return Kind.ArabicDigit;
            case '+' or '-' or '\u2212': return Kind.Sign;
            case ',' or '.' or ':' or '/' or '\u00A0' or '\u060C': return Kind.Separator;
            case '#' or '%' or '\u00B0' or '\u066A': return Kind.Unit;
            case >= '\u2066' and <= '\u2068': return Kind.IsolateStart;
            case '\u2069': return Kind.IsolateEnd;
            case '\u200E': return Kind.Left;
            case '\u200F': return Kind.Right;
        }
        switch (char.GetUnicodeCategory(character))
        {
            case UnicodeCategory.CurrencySymbol:
                return Kind.Unit;
            // Format characters include the older embeddings, which are thereby ignored: they just
            // follow the character before them.
            case UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark or UnicodeCategory.Format:
                return Kind.Mark;
            // Digits of other scripts count as letters here. Arabic is kept apart from Right
            // because it changes the digits that follow it.
            case UnicodeCategory.UppercaseLetter or UnicodeCategory.LowercaseLetter or UnicodeCategory.TitlecaseLetter
                or UnicodeCategory.ModifierLetter or UnicodeCategory.OtherLetter or UnicodeCategory.SpacingCombiningMark
                or UnicodeCategory.DecimalDigitNumber or UnicodeCategory.LetterNumber or UnicodeCategory.Surrogate:
                return !IsRightToLeft(character) ? Kind.Left : character is >= '\u0600' and <= '\u07BF' or >= '\uFB50' ? Kind.Arabic : Kind.Right;
            default:
                return Kind.Neutral;
        }
    }
}
