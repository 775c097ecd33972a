/*
 * Checks where layouts, anchors and content fitting put elements and how they react to changes.
 * The table-driven test builds a layout and its children from short texts through CreateLayout and
 * AddChild, then turns the resulting rectangles back into text. The other tests build their
 * elements directly and change sizes, text or parents. They step no frames: reading a size or
 * position has to bring the layouts it depends on up to date.
 */
using System.Globalization;
using System.Numerics;

namespace Eightfold.Engine.Tests;

public class LayoutTests
{
    /// <summary>Simulates a text. Each letter is 10 units wide, each line 20 units high.</summary>
    private sealed class FakeText : SceneComponent, IMeasured
    {
        /// <summary>
        /// The argument is evaluated before the call, so the new count is stored by the time the
        /// layout is invalidated.
        /// </summary>
        public int LetterCount { get; set => World.Layout.Invalidate(SetLetterCount(ref field, value)); }
        public SizeRequest MeasureWidth() => new(10, LetterCount * 10);
        /// <summary>
        /// Ten letters in a width of 50 need 100 / 50 = 2 lines, so 40 units. Subtracting 0.01
        /// keeps a tiny rounding error in the width from adding a line.
        /// </summary>
        public SizeRequest MeasureHeight(float width) => SizeRequest.Fixed(MathF.Ceiling(LetterCount * 10 / width - 0.01f) * 20);

        /// <summary>
        /// Stores the count and returns the element to invalidate, which lets the setter be a
        /// single expression.
        /// </summary>
        private UiTransform SetLetterCount(ref int field, int value)
        {
            field = value;
            return Rect;
        }
    }

    /// <summary>
    /// Children: "40x30" is an element of that size, "7" a text of seven letters. A leading "+" makes the child
    /// flexible, "-" deactivates it. Expected are left, top, width and height of each active child.
    /// </summary>
    [Theory]
    [InlineData("row 300x100 spacing 10", "40x30 60x50", "0 0 40 30, 50 0 60 50")]
    [InlineData("row 300x100 spacing -10", "40x30 -60x50 60x50", "0 0 40 30, 30 0 60 50")]
    [InlineData("row 300x100 align 1 0", "40x30 60x50", "200 70 40 30, 240 50 60 50")]
    [InlineData("row 300x100 stretch", "40x30 +60x50 +0x0", "0 0 40 100, 40 0 160 100, 200 0 100 100")]
    [InlineData("row 300x100", "3 4", "0 0 30 20, 30 0 40 20")]
    [InlineData("row 100x100", "10 10", "0 0 50 40, 50 0 50 40")]
    [InlineData("column 100x300 spacing 5", "40x30 25 10x10", "0 0 40 30, 0 35 100 60, 0 100 10 10")]
    [InlineData("column 100x300 align 0.5 0.5", "40x30 60x50", "30 110 40 30, 20 140 60 50")]
    [InlineData("column 100x300 padding 5 6 7 8", "+0x30", "5 8 88 286")]
    [InlineData("grid 100x300 cell 40 spacing 10", "1x1 1x1 -1x1 1x1", "0 0 40 40, 50 0 40 40, 0 50 40 40")]
    [InlineData("grid 100x300 cell 40 columns 3 align 1 1", "1x1 1x1", "20 0 40 40, 60 0 40 40")]
    [InlineData("grid 140x300 cell 40 columns 3 below 1", "1x1 1x1 1x1 1x1 1x1", "0 0 40 40, 40 0 40 40, 80 0 40 40, 0 40 40 40, 0 80 40 40")]
    public void LayoutsPlaceTheirChildren(string layout, string children, string expected)
    {
        // Flexible children share the free space equally: in the stretched row, 300 - 40 - 60
        // leaves 200, so the widths 60 and 0 become 160 and 100. Without flexible children, Align
        // places the whole block. Texts that don't fit in one line get narrower and higher, such
        // as ten letters at 50 by 40.
        using var screen = new UiTestWorld();
        var group = CreateLayout(screen, layout);
        foreach (var child in children.Split(' ')) AddChild(screen, group.Rect, child);

        var actual = new List<string>();
        for (var i = 0; i < group.Rect.ChildCount; i++)
        {
            var child = (UiTransform)group.Rect.Child(i);
            if (!child.Object.ActiveSelf) continue;
            // The y axis points up, so the top edge is Max.Y, and the distance from the top is the
            // parent's Max.Y minus the child's.
            var topLeft = child.ConvertTo(group.Rect, new Vector2(child.Area.Min.X, child.Area.Max.Y));
            var (left, top) = (topLeft.X - group.Rect.Area.Min.X, group.Rect.Area.Max.Y - topLeft.Y);
            actual.Add(string.Create(CultureInfo.InvariantCulture, $"{left:0.##} {top:0.##} {child.Size.X:0.##} {child.Size.Y:0.##}"));
        }
        Assert.Equal(expected, string.Join(", ", actual));
    }

    [Fact]
    public void ReadingASizeUpdatesTheLayoutsItDependsOn()
    {
        using var screen = new UiTestWorld();
        // A text whose height depends on its line breaks, in a column that adapts its height to its children.
        var column = screen.AddElement("column", new Area(0, 0, 200, 0));
        column.Object.Add<ColumnLayout>().Spacing = 5;
        column.Object.Add<FitContent>().FitsWidth = false;
        var text = screen.AddElement("bubble", default, column).Object.Add<FakeText>();
        text.LetterCount = 30;
        screen.AddElement("other", new Area(0, 0, 10, 10), column);
        Assert.Equal(new Vector2(200, 40), text.Rect.Size);
        // 30 letters need 300 units, which is 2 lines in a width of 200. 40 for the text, 5
        // spacing and 10 for the other element make 55.
        Assert.Equal(55, column.Size.Y);

        text.LetterCount = 50;
        Assert.Equal(75, column.Size.Y);
        column.SizeDelta = new Vector2(100, 0);
        // Half the width turns 3 lines into 5, so the height is 100 + 5 + 10. The height of 0
        // assigned above has no effect, because FitContent sets it.
        Assert.Equal(115, column.Size.Y);
        text.Object.ActiveSelf = false;
        // An inactive child takes up neither its height nor the spacing beside it.
        Assert.Equal(10, column.Size.Y);
        text.Object.ActiveSelf = true;
        text.Transform.SetParent(screen.Root);
        Assert.Equal(10, column.Size.Y);
    }

    [Fact]
    public void StretchedChildFillsTheWidthOfItsColumn()
    {
        using var screen = new UiTestWorld();
        var column = screen.AddElement("column", new Area(0, 0, 300, 200));
        column.Object.Add<ColumnLayout>();
        var line = screen.AddElement("line", new Area(0, 0, 0, 40), column);
        (line.AnchorMin, line.AnchorMax) = (new Vector2(0, 1), Vector2.One);
        // The anchors span the column from edge to edge and the element adds a width of 0 to that,
        // so it gets exactly the column's width and must follow when that changes.
        Assert.Equal(new Vector2(300, 40), line.Size);
        column.SizeDelta = new Vector2(500, 200);
        Assert.Equal(new Vector2(500, 40), line.Size);
    }

    [Fact]
    public void AnchoredElementsFollowTheWindowSize()
    {
        using var screen = new UiTestWorld();
        var bar = screen.AddElement("bar", default);
        bar.FillParent(left: 100, right: 50, top: 980);
        var knob = screen.AddElement("knob", default, bar);
        knob.AnchorTo(new Vector2(1, 0.5f), new Vector2(-10, 0));
        Assert.Equal(new Vector2(1770, 100), bar.Size);
        // Positions count from the centre of the 1920 by 1080 window. The bar's right edge is at
        // 960 - 50 = 910, less the offset of 10. Its middle is 50 above the lower edge at -540.
        Assert.Equal(new Vector2(900, -490), new Vector2(knob.Position.X, knob.Position.Y));
        screen.Root.SizeDelta = new Vector2(2400, 1080);
        Assert.Equal(2250, bar.Size.X);
        // Half of 2400 is 1200, less the margin of 50 and the offset of 10.
        Assert.Equal(1140, knob.Position.X);
    }

    /// <summary>
    /// Reads the kind, the size and then options, each followed by its numbers. Any kind but "row"
    /// and "column" gives a grid, and an unknown option is skipped without an error, so a typing
    /// mistake in the test data shows only in the result.
    /// </summary>
    private static LayoutGroup CreateLayout(UiTestWorld screen, string text)
    {
        var tokens = new Queue<string>(text.Split(' '));
        float Number() => float.Parse(tokens.Dequeue(), CultureInfo.InvariantCulture);
        var kind = tokens.Dequeue();
        var size = tokens.Dequeue().Split('x');
        var element = screen.AddElement(kind, new Area(0, 0, int.Parse(size[0]), int.Parse(size[1]))).Object;
        LayoutGroup group = kind switch { "row" => element.Add<RowLayout>(), "column" => element.Add<ColumnLayout>(), _ => element.Add<GridLayout>() };
        while (tokens.TryDequeue(out var option))
            switch (option)
            {
                // Must come before the general case, whose cast to LineLayout would fail for a
                // grid.
                case "spacing" when group.OrNull() is GridLayout grid: grid.Spacing = new Vector2(Number()); break;
                case "spacing": ((LineLayout)group).Spacing = Number(); break;
                case "stretch": ((LineLayout)group).Stretch = true; break;
                case "cell": ((GridLayout)group).CellSize = new Vector2(Number()); break;
                case "columns": ((GridLayout)group).Columns = (int)Number(); break;
                case "below": ((GridLayout)group).ColumnsAfterFirstRow = (int)Number(); break;
                case "align": group.Align = new Vector2(Number(), Number()); break;
                // Arguments are evaluated from left to right, so the numbers are taken in written
                // order: left, bottom, right, top. "5 6 7 8" in 100 by 300 leaves 88 by 286,
                // starting 5 from the left and 8 from the top.
                case "padding": group.Padding = new Vector4(Number(), Number(), Number(), Number()); break;
            }
        return group;
    }

    private static void AddChild(UiTestWorld screen, UiTransform parent, string text)
    {
        // The sign is removed before the numbers are parsed, or "-60x50" would give a negative
        // width. Text without an "x" has one part and becomes a FakeText.
        var size = text.TrimStart('+', '-').Split('x');
        var child = screen.AddElement(text, default, parent);
        if (size.Length == 1) child.Object.Add<FakeText>().LetterCount = int.Parse(size[0]);
        else child.SizeDelta = new Vector2(int.Parse(size[0]), int.Parse(size[1]));
        if (text[0] == '+') child.Object.Add<LayoutItem>().Flexible = Vector2.One;
        if (text[0] == '-') child.Object.ActiveSelf = false;
    }
}
