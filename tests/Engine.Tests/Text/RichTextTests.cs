/*
 * Checks that rich text survives broken, crossing and hostile tags. The helper Read parses a
 * source into a StyledText, whose characters and style spans the tests compare, and VisibleText
 * reduces that to the characters.
 */
namespace Eightfold.Engine.Tests;

public class RichTextTests
{
    /// <summary>
    /// A recognised tag disappears even if its value is invalid or its end is cut off, while
    /// anything else stays as text. In &lt;&lt;b&gt;&gt;x only the inner &lt;b&gt; is a tag, which
    /// leaves &lt;&gt;x.
    /// </summary>
    [Theory]
    [InlineData("<b>bold</b> and <i>italic</i>", "bold and italic")]
    [InlineData("<b>one<i>two</b>three</i>", "onetwothree")]
    [InlineData("first<br>second", "first\nsecond")]
    [InlineData("<color=#FFFFF>12/50</color>", "12/50")]
    [InlineData("<colour=red>x</colour>", "x")]
    [InlineData("</b></color>x", "x")]
    [InlineData("<size=huge>x</size><size=-4>y</size>", "xy")]
    [InlineData("<color=red x</color>", " x")]
    [InlineData("cut off <color=#FF0", "cut off ")]
    [InlineData("cut off </colo", "cut off </colo")]
    [InlineData("cut off </color", "cut off ")]
    [InlineData("1 < 2, 3 > 2, <3, <>, < b>", "1 < 2, 3 > 2, <3, <>, < b>")]
    [InlineData("<<b>>x", "<>x")]
    public void InvalidTagsDoNotBreakTheText(string source, string expected) => Assert.Equal(expected, VisibleText(source));

    [Fact]
    public void TagsNestAndCloseInAnyOrder()
    {
        var text = Read("a<color=red>b<color=#00FF00FF>c<b>d</color>e</b></color>f");
        Color? red = Color.Hex("#FF0000"), green = Color.Hex("#00FF00");
        // Each letter is a span of its own. The first closing color tag ends green and returns to
        // red, but leaves bold on, so e is red and bold.
        Assert.Equal([null, red, green, green, red, null], text.Spans.ToArray().Select(span => span.Color));
        Assert.Equal([false, false, false, true, true, false], text.Spans.ToArray().Select(span => span.Weight == FontWeight.Bold));
    }

    [Theory]
    [InlineData("<b>Ann</b>")]
    [InlineData("<")]
    [InlineData("\u0336A\u0336n\u0336n\u0336")]
    [InlineData("\u2067Ann")]
    [InlineData("\u2069\u202Eאבי\n")]
    public void EscapedPlayerNameDoesNotAffectTheTextAroundIt(string name)
    {
        // The text after the name begins with b>, so an unescaped < at the end of the name would
        // complete a bold tag.
        var text = Read($"<i>{RichText.Escape(name)}b>, level 5");
        Assert.EndsWith("b>, level 5", text.Characters.ToString());
        // Looks for the name's last Latin or Hebrew character, skipping direction controls and
        // combining marks, to prove that escaping doesn't swallow the name.
        Assert.Contains(name.Trim('\n').Last(c => c is > ' ' and < '\u0300' or > '\u0590' and < '\u0600'), text.Characters.ToString());
        Assert.Single(text.Spans.ToArray());
        // U+0336 is the combining stroke that strikes a character through.
        Assert.DoesNotContain(true, Enumerable.Range(0, text.Characters.Length).Select(text.IsStruckThrough));
    }

    private static string VisibleText(string source) => Read(source).Characters.ToString();

    private static StyledText Read(string source)
    {
        var text = new StyledText();
        text.Read(source, new TextStyle { Weight = FontWeight.Medium }, rich: true);
        return text;
    }
}
