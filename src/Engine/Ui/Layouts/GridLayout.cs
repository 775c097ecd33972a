using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Arranges the children in cells of equal size, row by row from the top.</summary>
public sealed class GridLayout : LayoutGroup
{
    public Vector2 CellSize { get; set => Set(ref field, value); } = new(100);

    /// <summary>Space between the cells; a negative one lets them overlap.</summary>
    public Vector2 Spacing { get; set => Set(ref field, value); }

    /// <summary>Number of columns; 0 for as many as fit.</summary>
    public int Columns { get; set => Set(ref field, value); }

    /// <summary>
    /// Number of columns in all rows after the first; 0 for as many as in the first row. For grids whose lower rows
    /// leave space for other elements.
    /// </summary>
    public int ColumnsAfterFirstRow { get; set => Set(ref field, value); }

    public override SizeRequest MeasureWidth()
    {
        var preferred = Length(0, Columns > 0 ? Columns : Math.Max(1, Count));
        return new SizeRequest(Columns > 0 ? preferred : Length(0, 1), preferred);
    }

    public override SizeRequest MeasureHeight(float width) => SizeRequest.Fixed(Length(1, RowCountFor(Count, ColumnCountFor(width))));

    internal override void Arrange()
    {
        var size = Rect.CurrentSize;
        var count = Count;
        var columns = ColumnCountFor(size.X);
        var remaining = size - new Vector2(Length(0, Math.Min(columns, count)), Length(1, RowCountFor(count, columns)));
        var start = new Vector2(Padding.X, Padding.W) + remaining * new Vector2(Align.X, 1 - Align.Y);
        var cell = 0;
        for (var i = 0; i < Rect.ChildCount; i++)
        {
            if (LaidOutChild(i) is not { } child) continue;
            var (column, row) = CellPosition(cell, columns);
            child.SetByLayout(start + new Vector2(column, row) * (CellSize + Spacing), CellSize);
            cell++;
        }
    }

    private int Count
    {
        get
        {
            var count = 0;
            for (var i = 0; i < Rect.ChildCount; i++)
                if (LaidOutChild(i) is not null)
                    count++;
            return count;
        }
    }

    private int ColumnCountFor(float width)
    {
        if (Columns > 0) return Columns;
        var step = CellSize.X + Spacing.X;
        return step <= 0 ? 1 : Math.Max(1, (int)((width - Padding.X - Padding.Z + Spacing.X) / step + 0.001f));
    }

    private int RowCountFor(int count, int columns) => count == 0 ? 0 : CellPosition(count - 1, columns).Row + 1;

    private (int Column, int Row) CellPosition(int cell, int columns)
    {
        if (ColumnsAfterFirstRow < 1 || cell < columns) return (cell % columns, cell / columns);
        var (row, column) = Math.DivRem(cell - columns, ColumnsAfterFirstRow);
        return (column, row + 1);
    }

    /// <summary>Length of a number of cells along an axis, including padding.</summary>
    private float Length(int axis, int cells)
    {
        var padding = axis == 0 ? Padding.X + Padding.Z : Padding.Y + Padding.W;
        return padding + Math.Max(0, cells * (CellSize[axis] + Spacing[axis]) - Spacing[axis]);
    }
}
