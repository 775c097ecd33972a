/*
 * Checks how text is measured, broken into lines, shrunk, reordered and hit by carets. Each test
 * sets Content, Style and Box of a TextLayout and reads results such as Lines, Size and FontSize,
 * which follow later changes of the box or style. Measure gives the size to compare with, without
 * a box. The sample texts run through several tests, so that each rule holds for different
 * scripts.
 */
using System.Globalization;
using System.Numerics;

namespace Eightfold.Engine.Tests;

public class TextLayoutTests
{
    /// <summary>
    /// The third text spells its accents with combining marks, Thai and Chinese have no spaces
    /// between words, and Arabic runs from right to left.
    /// </summary>
    public static readonly TheoryData<string> SampleTexts =
    [
        "The quick brown fox jumps over the lazy dog, and back again.",
        "Những hiệp sĩ dũng cảm đã chiến đấu suốt đêm, ẩn mình giữa rừng sâu.",
        "Nhu\u031B\u0303ng hie\u0323\u0302p si\u0303 du\u0303ng ca\u0309m \u0111a\u0303 chie\u0302\u0301n "
            + "\u0111a\u0302\u0301u suo\u0302\u0301t \u0111e\u0302m, a\u0302\u0309n mi\u0300nh.",
        "วีรบุรุษทั้งแปดต่อสู้เคียงข้างกันจนกว่าไฟดวงสุดท้ายจะดับลง",
        "يقاتل الأبطال الثمانية جنبًا إلى جنب حتى تنطفئ آخر نار",
        "八位英雄并肩作战，直到最后的火焰熄灭。装备、宠物、公会和活动都在等待着你。",
    ];

    [Theory]
    [MemberData(nameof(SampleTexts))]
    public void TextFitsIntoABoxOfItsPreferredSize(string text)
    {
        // Best fit may shrink the text, so a box that is too small by a rounding error would show
        // as a font size below 27.
        var style = new TextStyle { Size = 27, LetterSpacing = 0.07f, BestFitMinSize = 10 };
        var layout = new TextLayout { Content = text, Style = style, Box = TextLayout.Measure(text, style) };
        Assert.Equal(27, layout.FontSize);
        Assert.Equal(1, layout.Lines.Length);
        Assert.Equal(layout.Box, layout.Size);

        var narrow = TextLayout.Measure(text, style, 300);
        // Without best fit, the text overflows the height of 10, and its size must still be the
        // one measured for a width of 300.
        layout.Style = style with { BestFitMinSize = 0 };
        layout.Box = new Vector2(300, 10);
        Assert.Equal(narrow, layout.Size);
    }

    [Theory]
    [MemberData(nameof(SampleTexts))]
    public void LinesBreakByTheRulesOfTheirLanguage(string text)
    {
        for (var width = 120; width < 400; width += 37)
        {
            var layout = new TextLayout { Content = text, Box = new Vector2(width, 500) };
            var lines = layout.Lines.ToArray();
            Assert.True(lines.Length > 1);
            // The lines cover the text without gaps or overlaps. The space at a break belongs to
            // the end of its line.
            Assert.Equal(text, string.Concat(lines.Select(line => text[line.Start..line.End])));
            foreach (var line in lines)
            {
                Assert.InRange(line.Area.Width, 1, width + 0.1f);
                // A line must not begin with a combining mark, a space, closing punctuation or a
                // Thai vowel that belongs to the consonant before it.
                var first = text[line.Start];
                Assert.NotEqual(UnicodeCategory.NonSpacingMark, char.GetUnicodeCategory(first));
                Assert.DoesNotContain(first, " ，。、,.ะาำ");
                if (line.End < text.Length && text.Contains(' ')) Assert.Equal(' ', text[line.End - 1]);
                // These Thai vowels are written before their consonant, so a break after them
                // would tear a syllable apart.
                Assert.DoesNotContain(text[line.End - 1], "เแโใไ");
            }
        }
    }

    [Theory]
    [InlineData(60, 12)]
    [InlineData(43.3f, 21.8f)]
    public void BestFitTakesTheLargestSizeThatFits(float size, float minSize)
    {
        const string text = "A longer description that has to shrink until all of it fits";
        var style = new TextStyle { Size = size, BestFitMinSize = minSize };
        var layout = new TextLayout { Content = text, Style = style, Box = new Vector2(300, 100) };
        Assert.InRange(layout.FontSize, minSize + 0.1f, size - 1);
        Assert.True(layout.Size.X <= 300 && layout.Size.Y <= 100);
        // One unit larger, the wrapped text would be higher than the box, so the chosen size is
        // less than one unit below the limit.
        Assert.True(TextLayout.Measure(text, style with { Size = layout.FontSize + 1 }, 300).Y > 100);

        // Nothing fits into this box, so the size stops at the minimum and the text overflows.
        layout.Box = new Vector2(30, 10);
        Assert.Equal(minSize, layout.FontSize);
    }

    [Fact]
    public void LinesWithLetterSpacingAreCentred()
    {
        // The box is too narrow for AB AB, which wraps and makes five lines of four. The same
        // letters end at a line feed, at a wrap or at the end of the text, and neither the break
        // nor the spacing after the last letter may shift them.
        var layout = new TextLayout { Content = "AB\nAB\n\nAB AB", Style = new TextStyle { LetterSpacing = 0.5f }, Box = new Vector2(90, 300) };
        var lines = layout.Lines.ToArray();
        Assert.Equal(5, lines.Length);
        Assert.Equal(lines[4].Area.Min.X, lines[0].Area.Min.X, 0.01f);
        Assert.Equal(lines[4].Area.Min.X, lines[1].Area.Min.X, 0.01f);
        Assert.Equal(0, lines[2].Area.Width);
    }

    // Capital letters stand for Hebrew ones, as in the examples of the Unicode standard.
    [Theory]
    [InlineData("car means CAR.", "car means RAC.")]
    [InlineData("CAR is RAC?", "?CAR is RAC")]
    [InlineData("he said CAR 123, ok", "he said 123 RAC, ok")]
    [InlineData("A 12:30 -5%", "5%- 12:30 A")]
    [InlineData("A (bc) D", "D (bc) A")]
    [InlineData("\u2068ABC\u2069 5 \u2068DE\u2069 6", "CBA 5 ED 6")]
    [InlineData("ABC 5 \u2068de F\u2069 6", "6 de F 5 CBA")]
    public void BidirectionalTextIsReordered(string logicalText, string visualText)
    {
        // Maps A to U+05D0, B to the letter after it and so on. The lower-case letters stay Latin.
        var text = string.Concat(logicalText.Select(c => char.IsAsciiLetterUpper(c) ? (char)('\u05D0' + c - 'A') : c));
        var layout = new TextLayout { Content = text };
        // Size is read only to bring the layout up to date before its clusters and origins are
        // used.
        _ = layout.Size;
        var clusters = layout.Shaped.Clusters.ToArray();
        // Sorting by x gives the order that a reader sees from left to right. Invisible characters
        // such as the isolates have no advance and drop out. At odd levels, which run from right
        // to left, brackets are drawn mirrored, so they are swapped. In CAR is RAC? the first
        // letter makes the paragraph run from right to left, which puts the question mark at the
        // left end.
        var visible = clusters.Zip(layout.Origins.ToArray())
            .Where(pair => pair.First.Advance > 0)
            .OrderBy(pair => pair.Second.X)
            .Select(pair => (text[pair.First.Start], pair.First.Level % 2) switch
            {
                ('(', 1) => ')',
                (')', 1) => '(',
                (>= '\u05D0' and var letter, _) => (char)(letter - '\u05D0' + 'A'),
                var (character, _) => character,
            });
        Assert.Equal(visualText, string.Concat(visible));
    }

    [Theory]
    [MemberData(nameof(SampleTexts))]
    [InlineData("")]
    [InlineData("two\n\nlines\n")]
    [InlineData("fi 👩‍👩‍👧 é")]
    public void EveryCaretPositionCanBeHit(string text)
    {
        var layout = new TextLayout { Content = text, Rich = false, Box = new Vector2(250, 400) };
        for (var index = 0; index <= text.Length;)
        {
            var caret = layout.GetCaretArea(index);
            Assert.Equal(index, layout.IndexAt(caret.Center));
            // The end of the text has a caret but no text element, and a length of 0 would keep
            // the loop from advancing.
            if (index == text.Length) break;
            var next = index + StringInfo.GetNextTextElementLength(text, index);
            // An index inside a text element, such as a joined emoji, gets the caret at the
            // element's start.
            for (var partialIndex = index + 1; partialIndex < next; partialIndex++) Assert.Equal(caret, layout.GetCaretArea(partialIndex));
            index = next;
        }
    }
}
