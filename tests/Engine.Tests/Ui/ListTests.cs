/*
 * Checks a ListView that creates cells only for the rows near its view. Rows supplies the data,
 * gives rows different heights and counts created cells, so a test can compare positions with
 * calculated ones and see whether cells are reused. CreateList puts such a list into a scroll
 * view, and tests then move it by code, keys or a fling. A growing Position.Y means scrolling
 * towards later rows.
 */
using System.Numerics;

namespace Eightfold.Engine.Tests;

public class ListTests
{
    /// <summary>Rows with heights of 50, 60, 70 and 80, repeated.</summary>
    private sealed class Rows(int count) : IListSource
    {
        public int CreatedCells { get; private set; }

        public int Count { get; set; } = count;

        /// <summary>
        /// Unequal heights make sure that positions are not found by multiplying an index. With
        /// spacing, a row takes 75 units on average.
        /// </summary>
        public float SizeOf(int index) => 50 + index % 4 * 10;

        /// <summary>
        /// The factory runs only when the list has no spare cell, so CreatedCells stays low as long
        /// as cells are reused.
        /// </summary>
        public ListCell CellAt(ListView list, int index) => list.TakeCell(parent =>
        {
            CreatedCells++;
            var cell = SceneObject.CreateUi("cell", parent);
            cell.Add<Image>();
            cell.Add<Button>();
            return cell.Add<ListCell>();
        });

        /// <summary>
        /// Adds the same spacing of 10 that CreateList sets; both must change together. Row 4
        /// starts at 50 + 60 + 70 + 80 + 4 × 10 = 300.
        /// </summary>
        public float StartOf(int index)
        {
            var start = 0f;
            for (var i = 0; i < index; i++) start += SizeOf(i) + 10;
            return start;
        }
    }

    private static ListView CreateList(UiTestWorld screen, Rows rows)
    {
        var view = ScrollTests.CreateView(screen, contentHeight: 0);
        return view.Object.Add<ListView>(list =>
        {
            list.Spacing = 10;
            list.Source = rows;
        });
    }

    [Fact]
    public void OnlyVisibleRowsNeedCells()
    {
        using var screen = new UiTestWorld();
        var rows = new Rows(10_000);
        var list = CreateList(screen, rows);
        var (shown, hidden) = (0, 0);
        list.CellShown.Add(_ => shown++);
        list.CellHidden.Add(_ => hidden++);
        screen.Step();
        // Each jump is far larger than the view, so all cells must be replaced. Together they make
        // 760,000 units, more than the 750,000 of all rows, so the end is reached too.
        for (var i = 0; i < 400; i++)
        {
            list.ScrollComponent.Position += new Vector2(0, 1900);
            screen.Step();
        }
        Assert.InRange(rows.CreatedCells, 7, 11);
        Assert.Equal(list.Cells.Count, shown - hidden);
        // One extra cell is kept before the first visible row.
        Assert.Equal(list.FirstVisibleRow - 1, list.Cells[0].Index);

        list.ScrollToRow(9_999);
        screen.Step();
        Assert.Equal(9_999, list.Cells[^1].Index);
        Assert.InRange(rows.CreatedCells, 7, 11);
    }

    [Fact]
    public void ArrowKeysVisitAllRowsBeforeLeavingTheList()
    {
        using var screen = new UiTestWorld();
        CreateList(screen, new Rows(20));
        var below = screen.AddElement<Button>("below", new Area(-200, -300, 400, 50));
        screen.Step();
        for (var row = 0; row < 20; row++)
        {
            screen.Tap(Key.Down);
            Assert.Equal(row, World.Pointers.Focus.Control!.Object.Get<ListCell>()!.Index);
            // Gives the list time to scroll to the focused row before the next key press.
            screen.Step(10);
        }
        screen.Tap(Key.Down);
        Assert.Same(below, World.Pointers.Focus.Control);
    }

    [Theory]
    [InlineData(5_001, 0, 0)]
    [InlineData(5_002, 0.5f, 0.5f)]
    [InlineData(7_003, 1, 1)]
    [InlineData(7_003, 0.25f, 0)]
    public void ScrollToRowAlignsTheRowAsRequested(int row, float viewFraction, float rowFraction)
    {
        using var screen = new UiTestWorld();
        var rows = new Rows(10_000);
        var list = CreateList(screen, rows);
        list.ScrollToRow(row, viewFraction, rowFraction);
        var cell = Assert.Single(list.Cells, cell => cell.Index == row);
        var top = cell.Rect.ConvertTo(list.Rect, new Vector2(0, cell.Rect.Area.Max.Y)).Y;
        // The view is 400 high. The point at viewFraction from its top must meet the point at
        // rowFraction of the row. Row 5002 is 70 high, so with 0.5 and 0.5 its top lies 200 - 35 =
        // 165 below the top of the view.
        var expectedTop = list.Rect.Area.Max.Y - 400 * viewFraction + rows.SizeOf(row) * rowFraction;
        Assert.Equal(expectedTop, top, 0.1f);
        Assert.Equal(rows.SizeOf(row), cell.Rect.Size.Y);
    }

    /// <summary>The list scrolls evenly, but fast enough to show the focused row most of the time.</summary>
    [Fact]
    public void ListScrollsWithoutPausesWhileAnArrowKeyIsHeld()
    {
        using var screen = new UiTestWorld();
        var view = CreateList(screen, new Rows(100)).ScrollComponent;
        screen.Input.Hold(Key.Down);
        while (view.Position.Y == 0) screen.Step();
        // Counting starts once the list moves, because the focus first passes through rows that
        // are already visible.
        var visibleFrames = 0;
        for (var i = 0; i < 60; i++)
        {
            var previousPosition = view.Position.Y;
            screen.Step();
            Assert.True(view.Position.Y > previousPosition, $"frame {i}");
            if (World.Pointers.Focus.Control!.IsPressable) visibleFrames++;
        }
        Assert.InRange(visibleFrames, 38, 60);
    }

    [Fact]
    public void ReloadKeepsThePositionIfRequested()
    {
        using var screen = new UiTestWorld();
        var rows = new Rows(100);
        var list = CreateList(screen, rows);
        list.ScrollToRow(50);
        rows.Count = 90;
        list.Reload(keepPosition: true);
        Assert.Equal(50, list.FirstVisibleRow);
        // The old position now lies behind the last row, so the list has to move back to its new
        // end.
        rows.Count = 20;
        list.Reload(keepPosition: true);
        Assert.Equal(19, list.LastVisibleRow);
        list.Reload();
        Assert.Equal(0, list.FirstVisibleRow);
        rows.Count = 0;
        list.Reload();
        Assert.Empty(list.Cells);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void FlungListSnapsToARow(bool isStoppedByTouch)
    {
        using var screen = new UiTestWorld();
        var rows = new Rows(100);
        var list = CreateList(screen, rows);
        list.Snaps = true;
        Fling(screen, list);
        if (isStoppedByTouch)
        {
            // Touches the list while it is still gliding. It must then snap to a row all the same,
            // not rest between two.
            screen.Step(20);
            screen.Click(list);
        }
        screen.Step(180);
        Assert.True(list.SnappedRow > 3);
        Assert.Equal(rows.StartOf(list.SnappedRow), list.ScrollComponent.Position.Y, 0.01f);
    }

    /// <summary>New rows, such as chat messages, don't stop the scrolling.</summary>
    [Fact]
    public void FlungListSlowsDownSteadily()
    {
        using var screen = new UiTestWorld();
        var rows = new Rows(100);
        var list = CreateList(screen, rows);
        Fling(screen, list);
        // Infinity lets the first frame have any speed. From then on, a frame may not be faster
        // than the one before, nor may the list stand still.
        var (position, speed) = (list.ScrollComponent.Position.Y, float.PositiveInfinity);
        for (var i = 0; i < 60; i++)
        {
            if (i == 10)
            {
                rows.Count++;
                list.Reload(keepPosition: true);
            }
            screen.Step();
            var newSpeed = list.ScrollComponent.Position.Y - position;
            Assert.InRange(newSpeed, 0.01f, speed);
            (position, speed) = (list.ScrollComponent.Position.Y, newSpeed);
        }
    }

    /// <summary>
    /// Presses the list and drags it up in six frames, from 530 to 380. Lifting right after the
    /// last move, without a frame at rest, leaves the list with the speed of the drag.
    /// </summary>
    private static void Fling(UiTestWorld screen, ListView list)
    {
        screen.Step();
        screen.PressAt(list);
        for (var y = 530; y > 350; y -= 30)
        {
            screen.Input.MoveTo(960, y);
            screen.Step();
        }
        screen.Lift();
    }
}
