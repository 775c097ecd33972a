namespace Eightfold;

/// <summary>The bag: a grid of any length, of which only the visible rows exist.</summary>
public sealed class ModuleShowInventory : SceneComponent, IListSource
{
    private Action<ModuleItemAccessory>? _click;
    private int _leastRows;

    /// <summary>Rows that are seen at once; more where these would stand too far apart.</summary>
    public int Row { get; set; } = 4;

    /// <summary>So high a row may be.</summary>
    public float TallestRow { get; set; } = float.MaxValue;

    /// <summary>Cells in a row.</summary>
    public int Col { get; set; } = 5;

    /// <summary>Whether its cells may say that something is new.</summary>
    public bool IsCanShowNotificationItem { get; set; } = true;

    /// <summary>The list that it was filled with.</summary>
    internal List<ICellViewInventoryData> Data { get; private set; } = [];

    internal IControlShowInventory? Host { get; private set; }

    /// <summary>Its cell is marked.</summary>
    internal ICellViewInventoryData? Chosen { get; set; }

    [FromTemplate] private ListView View { get; set; } = null!;

    [FromTemplate] private Template RowTemplate { get; set; } = null!;

    int IListSource.Count => Math.Max(Math.Max(Rows(Data.Count), SeenRows), _leastRows);

    private float Room => View.Rect.Size.Y - View.Padding;

    private int SeenRows => Math.Max(Row, (int)(Room / TallestRow));

    /// <param name="actionClick">Told which cell was pressed.</param>
    /// <param name="numberCellMustHave">Empty places are shown up to this number.</param>
    /// <param name="isReload">Begins at the top again, instead of where it stood.</param>
    public void FillItem(
        List<ICellViewInventoryData> items, Action<ModuleItemAccessory>? actionClick, IControlShowInventory? iControlShow = null,
        int numberCellMustHave = 0, bool isReload = false)
    {
        var before = ((IListSource)this).Count;
        (Data, _click, Host, _leastRows) = (items, actionClick, iControlShow, Rows(numberCellMustHave));
        if (View.Source is null) View.Source = this;
        // Whoever holds a cell goes on holding it.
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

    /// <summary>The cells that are seen show their entries anew.</summary>
    public void Refresh() => View.Refresh();

    /// <summary>A place of the first row, for whoever points at it; null while that isn't seen.</summary>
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
