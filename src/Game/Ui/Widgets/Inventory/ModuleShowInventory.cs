namespace Eightfold;

/// <summary>Inventory grid of any length. Only the visible rows are created.</summary>
public sealed class ModuleShowInventory : SceneComponent, IListSource
{
    private Action<ModuleItemAccessory>? _click;
    private int _leastRows;

    /// <summary>Minimum number of visible rows. There are more if rows would otherwise exceed <see cref="TallestRow"/>.</summary>
    public int Row { get; set; } = 4;

    public float TallestRow { get; set; } = float.MaxValue;

    public int Col { get; set; } = 5;

    /// <summary>Whether the cells mark new items.</summary>
    public bool IsCanShowNotificationItem { get; set; } = true;

    /// <summary>The caller's list, not a copy.</summary>
    internal List<ICellViewInventoryData> Data { get; private set; } = [];

    internal IControlShowInventory? Host { get; private set; }

    /// <summary>Entry whose cell is highlighted.</summary>
    internal ICellViewInventoryData? Chosen { get; set; }

    [FromTemplate] private ListView View { get; set; } = null!;

    [FromTemplate] private Template RowTemplate { get; set; } = null!;

    int IListSource.Count => Math.Max(Math.Max(Rows(Data.Count), SeenRows), _leastRows);

    private float Room => View.Rect.Size.Y - View.Padding;

    private int SeenRows => Math.Max(Row, (int)(Room / TallestRow));

    /// <param name="actionClick">Called with the pressed cell.</param>
    /// <param name="numberCellMustHave">Minimum number of cells. Missing entries are filled up with empty cells.</param>
    /// <param name="isReload">Whether to scroll back to the top.</param>
    public void FillItem(
        List<ICellViewInventoryData> items, Action<ModuleItemAccessory>? actionClick, IControlShowInventory? iControlShow = null,
        int numberCellMustHave = 0, bool isReload = false)
    {
        var before = ((IListSource)this).Count;
        (Data, _click, Host, _leastRows) = (items, actionClick, iControlShow, Rows(numberCellMustHave));
        if (View.Source is null) View.Source = this;
        // Keeps the existing cells, so that one that is held down stays pressed.
        else if (!isReload && before == ((IListSource)this).Count) View.Refresh();
        else View.Reload(keepPosition: !isReload);
    }

    public void Add(ICellViewInventoryData entry)
    {
        Data.Add(entry);
        View.Reload();
    }

    public void Remove(ICellViewInventoryData entry)
    {
        Data.Remove(entry);
        View.Reload();
    }

    /// <summary>Updates the visible cells.</summary>
    public void Refresh() => View.Refresh();

    /// <summary>Returns a cell of the first row, for example to highlight it in the tutorial; null while that row isn't visible.</summary>
    public SceneObject? GetItemSlot(int index)
    {
        if (index < 0 || View.Cells.Count == 0 || View.FirstVisible > 0) return null;
        var places = ((ModuleRowItems)View.Cells[0]).ItemsInRow;
        return index < places.Count ? places[index].Object : null;
    }

    float IListSource.SizeOf(int index) => Room / SeenRows - View.Spacing;

    ListCell IListSource.CellAt(ListView list, int index)
    {
        var row = list.TakeCell<ModuleRowItems>(RowTemplate);
        row.Show(this, index);
        return row;
    }

    internal bool IsChosen(ICellViewInventoryData? entry) => entry is not null && Chosen is not null && ItemHelper.IsSame(entry, Chosen);

    internal void Click(ModuleItemAccessory cell)
    {
        if (cell.IsDefaultSlot) return;
        _click?.Invoke(cell);
        cell.SaveItemIsViewed();
    }

    private int Rows(int cells) => (cells + Col - 1) / Col;
}
