using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Places the children in cells of one size, row by row from the top.</summary>
public sealed class GridLayout : LayoutGroup
{
    public Vector2 CellSize { get; set => Set(ref field, value); } = new(100);

    /// <summary>Between the cells; less than 0 lets them overlap.</summary>
    public Vector2 Spacing { get; set => Set(ref field, value); }

    /// <summary>0 for as many as fit.</summary>
    public int Columns { get; set => Set(ref field, value); }

    /// <summary>In each row below the first, where something stands beside them; 0 for the same.</summary>
    public int ColumnsBelow { get; set => Set(ref field, value); }

    public override SizeWish WishWidth()
    {
        var most = Length(0, Columns > 0 ? Columns : Math.Max(1, Count));
        return new SizeWish(Columns > 0 ? most : Length(0, 1), most);
    }

    public override SizeWish WishHeight(float width) => SizeWish.Fixed(Length(1, RowsFor(Count, ColumnsIn(width))));

    internal override void Arrange()
    {
        var size = Rect.CurrentSize;
        var count = Count;
        var columns = ColumnsIn(size.X);
        var free = size - new Vector2(Length(0, Math.Min(columns, count)), Length(1, RowsFor(count, columns)));
        var start = new Vector2(Padding.X, Padding.W) + free * new Vector2(Align.X, 1 - Align.Y);
        var cell = 0;
        for (var i = 0; i < Rect.ChildCount; i++)
        {
            if (Placed(i) is not { } child) continue;
            var (column, row) = Place(cell, columns);
            child.Give(start + new Vector2(column, row) * (CellSize + Spacing), CellSize);
            cell++;
        }
    }

    private int Count
    {
        get
        {
            var count = 0;
            for (var i = 0; i < Rect.ChildCount; i++)
                if (Placed(i) is not null)
                    count++;
            return count;
        }
    }

    private int ColumnsIn(float width)
    {
        if (Columns > 0) return Columns;
        var step = CellSize.X + Spacing.X;
        return step <= 0 ? 1 : Math.Max(1, (int)((width - Padding.X - Padding.Z + Spacing.X) / step + 0.001f));
    }

    private int RowsFor(int count, int columns) => count == 0 ? 0 : Place(count - 1, columns).Row + 1;

    private (int Column, int Row) Place(int cell, int columns)
    {
        if (ColumnsBelow < 1 || cell < columns) return (cell % columns, cell / columns);
        var (row, column) = Math.DivRem(cell - columns, ColumnsBelow);
        return (column, row + 1);
    }

    /// <summary>What so many cells take along an axis, padding included.</summary>
    private float Length(int axis, int cells)
    {
        var padding = axis == 0 ? Padding.X + Padding.Z : Padding.Y + Padding.W;
        return padding + Math.Max(0, cells * (CellSize[axis] + Spacing[axis]) - Spacing[axis]);
    }
}
