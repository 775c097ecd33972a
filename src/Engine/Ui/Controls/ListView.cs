using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Virtualised list of any length, on the object of a <see cref="ScrollView"/>. It only has cells for the visible rows
/// and for one more on each side, so that direction keys can move the focus there. Cells are reused.
/// </summary>
public sealed class ListView : SceneComponent
{
    private readonly List<ListCell> _visibleCells = [];
    private readonly List<ListCell> _pooledCells = [];

    /// <summary>Start offset of each row, and at the end the offset for one more row.</summary>
    private float[] _rowOffsets = [0];
    private ScrollView _scroll = null!;
    private int _firstRow;
    private bool _isDirty;

    public IListSource? Source
    {
        get;
        set
        {
            field = value;
            Reload();
        }
    }

    /// <summary>Space between two rows.</summary>
    public float Spacing { get; set; }

    /// <summary>Space before the first row and after the last one.</summary>
    public float Padding { get; set; }

    /// <summary>Whether a fling comes to rest with a row aligned at <see cref="SnapAlignment"/>.</summary>
    public bool Snaps { get; set; }

    /// <summary>Snap alignment, from 0 (start) to 1 (end): 0.5 centres a row in the view.</summary>
    public float SnapAlignment { get; set; }

    /// <summary>Raised when a cell is filled for a row that is in view or next to it. <see cref="CellHidden"/> is raised before the cell is removed.</summary>
    public Listeners<ListCell> CellShown { get; } = new();

    public Listeners<ListCell> CellHidden { get; } = new();

    public int Count => _rowOffsets.Length - 1;

    /// <summary>Index of the first row that is at least partly visible.</summary>
    public int FirstVisibleRow => Count == 0 ? 0 : RowAt(ScrollOffset);

    public int LastVisibleRow => Count == 0 ? -1 : RowAt(ScrollOffset + ViewLength);

    /// <summary>Index of the row nearest to <see cref="SnapAlignment"/>; −1 without rows.</summary>
    public int SnappedRow => Count == 0 ? -1 : NearestRow(_scroll.Position);

    /// <summary>Current cells, in the order of their rows.</summary>
    public IReadOnlyList<ListCell> Cells
    {
        get
        {
            UpdateCells();
            return _visibleCells;
        }
    }

    public ScrollView ScrollComponent => _scroll;

    private int Axis => _scroll.Vertical ? 1 : 0;

    private float ScrollOffset => _scroll.Position[Axis];

    private float ViewLength => _scroll.Rect.Size[Axis];

    /// <summary>Reloads all rows from the source. The list scrolls to its start, or keeps its position.</summary>
    public void Reload(bool keepPosition = false)
    {
        if (Stage < ComponentStage.Created) return;
        var count = Source?.Count ?? 0;
        if (_rowOffsets.Length != count + 1) _rowOffsets = new float[count + 1];
        _rowOffsets[0] = Padding;
        for (var i = 0; i < count; i++) _rowOffsets[i + 1] = _rowOffsets[i] + Source!.SizeOf(i) + Spacing;

        var size = _scroll.Content.SizeDelta;
        size[Axis] = count == 0 ? 0 : _rowOffsets[count] - Spacing + Padding;
        _scroll.Content.SizeDelta = size;
        HideAll();
        // Within the content, a list that keeps its position also continues to scroll.
        if (!keepPosition || ScrollOffset > _scroll.MaxPosition[Axis]) _scroll.ScrollTo(keepPosition ? _scroll.Position : Vector2.Zero);
        _isDirty = true;
    }

    /// <summary>Refreshes the visible cells.</summary>
    public void Refresh()
    {
        foreach (var cell in _visibleCells) cell.Refresh();
    }

    /// <summary>Scrolls to a row.</summary>
    /// <param name="viewPoint">Target point in the view: 0 for its start, 1 for its end.</param>
    /// <param name="rowPoint">Point of the row that is aligned there, likewise 0 to 1.</param>
    /// <param name="seconds">Duration of the scrolling; 0 jumps.</param>
    /// <returns>The scroll animation; null without one.</returns>
    public Tween? ScrollToRow(int index, float viewPoint = 0, float rowPoint = 0, float seconds = 0)
    {
        if (Count == 0) return null;
        var target = _scroll.Position;
        target[Axis] = OffsetFor(Math.Clamp(index, 0, Count - 1), viewPoint, rowPoint);
        return _scroll.ScrollTo(target, seconds);
    }

    /// <summary>Returns a cell for <see cref="IListSource.CellAt"/> to fill: a reused one, or a new instance of the template.</summary>
    public T TakeCell<T>(Template template) where T : ListCell =>
        (T)(TakePooled(template) ?? WithKind(template.Create(_scroll.Content).Get<T>()!, template));

    /// <summary>Returns a cell that is created by code. Cells are reused by their type <typeparamref name="T"/>.</summary>
    public T TakeCell<T>(Func<Transform, T> create) where T : ListCell =>
        (T)(TakePooled(typeof(T)) ?? WithKind(create(_scroll.Content), typeof(T)));

    protected internal override void OnCreated()
    {
        _scroll = Object.Get<ScrollView>()!;
        _scroll.SnapPosition = offset => Snaps && Count > 0 ? Snap(offset) : null;
        Reload();
    }

    protected internal override void OnLateFrame() => UpdateCells();

    /// <summary>Adds and removes cells to match the rows in view and their neighbours.</summary>
    private void UpdateCells()
    {
        var (firstRow, end) = Count == 0 ? (0, 0) : (Math.Max(0, FirstVisibleRow - 1), Math.Min(Count, LastVisibleRow + 2));
        if (!_isDirty && firstRow == _firstRow && end == _firstRow + _visibleCells.Count) return;
        _isDirty = false;
        while (_visibleCells.Count > 0 && _firstRow < firstRow) Hide(0, ++_firstRow);
        while (_visibleCells.Count > 0 && _firstRow + _visibleCells.Count > end) Hide(_visibleCells.Count - 1, _firstRow);
        if (_visibleCells.Count == 0) _firstRow = firstRow;
        while (_firstRow > firstRow) Show(--_firstRow, 0);
        while (_firstRow + _visibleCells.Count < end) Show(_firstRow + _visibleCells.Count, _visibleCells.Count);
    }

    private void Show(int row, int index)
    {
        var cell = Source!.CellAt(this, row);
        cell.Index = row;
        _visibleCells.Insert(index, cell);
        PositionCell(cell, row);
        CellShown.Notify(cell);
    }

    private void PositionCell(ListCell cell, int row)
    {
        var element = cell.Rect;
        var size = _rowOffsets[row + 1] - _rowOffsets[row] - Spacing;
        if (Axis == 1)
        {
            (element.AnchorMin, element.AnchorMax, element.Pivot) = (new Vector2(0, 1), Vector2.One, new Vector2(0.5f, 1));
            element.SizeDelta = new Vector2(0, size);
            element.AnchoredPosition = new Vector2(0, -_rowOffsets[row]);
        }
        else
        {
            (element.AnchorMin, element.AnchorMax, element.Pivot) = (Vector2.Zero, new Vector2(0, 1), new Vector2(0, 0.5f));
            element.SizeDelta = new Vector2(size, 0);
            element.AnchoredPosition = new Vector2(_rowOffsets[row], 0);
        }
    }

    /// <summary>Hides one of the visible cells, and sets the first row that still has a cell.</summary>
    private void Hide(int index, int firstRow)
    {
        var cell = _visibleCells[index];
        CellHidden.Notify(cell);
        _visibleCells.RemoveAt(index);
        _firstRow = firstRow;
        cell.Index = -1;
        cell.Object.ActiveSelf = false;
        _pooledCells.Add(cell);
    }

    private void HideAll()
    {
        while (_visibleCells.Count > 0) Hide(_visibleCells.Count - 1, _firstRow);
    }

    private ListCell? TakePooled(object kind)
    {
        for (var i = _pooledCells.Count - 1; i >= 0; i--)
        {
            var cell = _pooledCells[i];
            if (!Equals(cell.Kind, kind)) continue;
            _pooledCells.RemoveAt(i);
            cell.Object.ActiveSelf = true;
            return cell;
        }
        return null;
    }

    private static ListCell WithKind(ListCell cell, object kind)
    {
        cell.Kind = kind;
        return cell;
    }

    /// <summary>Returns the row at a scroll offset. The space after a row belongs to it.</summary>
    private int RowAt(float offset)
    {
        var found = Array.BinarySearch(_rowOffsets, 0, Count, offset);
        return Math.Clamp(found >= 0 ? found : ~found - 1, 0, Count - 1);
    }

    private float OffsetFor(int row, float viewPoint, float rowPoint) =>
        _rowOffsets[row] + (_rowOffsets[row + 1] - Spacing - _rowOffsets[row]) * rowPoint - ViewLength * viewPoint;

    private Vector2 Snap(Vector2 offset)
    {
        offset[Axis] = Math.Clamp(OffsetFor(NearestRow(offset), SnapAlignment, SnapAlignment), 0, _scroll.MaxPosition[Axis]);
        return offset;
    }

    private int NearestRow(Vector2 position)
    {
        var offset = position[Axis];
        var row = RowAt(offset + ViewLength * SnapAlignment);
        var isNextNearer = row + 1 < Count && Away(row + 1) < Away(row);
        return isNextNearer ? row + 1 : row;

        float Away(int row) => MathF.Abs(OffsetFor(row, SnapAlignment, SnapAlignment) - offset);
    }
}
