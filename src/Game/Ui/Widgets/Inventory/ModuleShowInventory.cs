namespace Eightfold;

/// <summary>Inventory grid of any length. Only the visible rows are created.</summary>
public sealed class ModuleShowInventory : SceneComponent, IListSource
{
    private Action<InventoryCell>? _onClick;
    private int _minRows;

    /// <summary>Minimum number of visible rows. A high view has more: as many as fit at <see cref="MaxRowHeight"/>.</summary>
    public int MinVisibleRows { get; set; } = 4;

    /// <summary>Approximate maximum height of a row. The rows fill the view, so they can be slightly higher.</summary>
    public float MaxRowHeight { get; set; } = float.MaxValue;

    public int Columns { get; set; } = 5;

    /// <summary>Whether the cells mark new items.</summary>
    public bool MarksNewItems { get; set; } = true;

    /// <summary>Entries of the inventory. This is the caller's list, not a copy.</summary>
    internal List<IInventoryEntry> Data { get; private set; } = [];

    internal IInventoryScreen? Screen { get; private set; }

    /// <summary>Entry whose cell is highlighted.</summary>
    internal IInventoryEntry? Highlighted { get; set; }

    [FromTemplate] private ListView View { get; set; } = null!;

    [FromTemplate] private Template RowTemplate { get; set; } = null!;

    int IListSource.Count => Math.Max(Math.Max(RowsFor(Data.Count), VisibleRows), _minRows);

    private float AvailableHeight => View.Rect.Size.Y - View.Padding;

    private int VisibleRows => Math.Max(MinVisibleRows, (int)(AvailableHeight / MaxRowHeight));

    /// <param name="onClick">Called with the pressed cell.</param>
    /// <param name="minCells">Minimum number of cells. Missing entries are filled up with empty cells.</param>
    /// <param name="scrollsToTop">Whether to scroll back to the top.</param>
    public void Show(
        List<IInventoryEntry> items, Action<InventoryCell>? onClick, IInventoryScreen? screen = null,
        int minCells = 0, bool scrollsToTop = false)
    {
        var previousCount = ((IListSource)this).Count;
        (Data, _onClick, Screen, _minRows) = (items, onClick, screen, RowsFor(minCells));
        if (View.Source is null) View.Source = this;
        // Keeps the existing cells, so that one that is held down stays pressed.
        else if (!scrollsToTop && previousCount == ((IListSource)this).Count) View.Refresh();
        else View.Reload(keepPosition: !scrollsToTop);
    }

    public void Add(IInventoryEntry entry)
    {
        Data.Add(entry);
        View.Reload();
    }

    public void Remove(IInventoryEntry entry)
    {
        Data.Remove(entry);
        View.Reload();
    }

    /// <summary>Updates the visible cells.</summary>
    public void Refresh() => View.Refresh();

    /// <summary>Returns a cell of the first row, for example to highlight it in the tutorial; null while that row isn't visible.</summary>
    public SceneObject? GetFirstRowCell(int index)
    {
        if (index < 0 || View.Cells.Count == 0 || View.FirstVisibleRow > 0) return null;
        var cells = ((ModuleRowItems)View.Cells[0]).ItemsInRow;
        return index < cells.Count ? cells[index].Object : null;
    }

    float IListSource.SizeOf(int index) => AvailableHeight / VisibleRows - View.Spacing;

    ListCell IListSource.CellAt(ListView list, int index)
    {
        var row = list.TakeCell<ModuleRowItems>(RowTemplate);
        row.Show(this, index);
        return row;
    }

    internal bool IsHighlighted(IInventoryEntry? entry) => entry is not null && Highlighted is not null && ItemHelper.IsSame(entry, Highlighted);

    internal void Click(InventoryCell cell)
    {
        if (cell.IsEmpty) return;
        // First, because the click may move another item into the cell.
        cell.MarkSeen();
        _onClick?.Invoke(cell);
    }

    private int RowsFor(int cellCount) => (cellCount + Columns - 1) / Columns;
}
