namespace Eightfold;

/// <summary>One row of the bag.</summary>
public sealed class ModuleRowItems : ListCell
{
    private CellList<ModuleItemAccessory> _cells = null!;
    private ModuleShowInventory _inventory = null!;

    public IReadOnlyList<ModuleItemAccessory> ItemsInRow => _cells.Cells;

    [FromTemplate] private Template ItemTemplate { get; set; } = null!;

    /// <summary>Shows the entries of this row; the places behind them are empty.</summary>
    internal void Show(ModuleShowInventory inventory, int row)
    {
        _inventory = inventory;
        for (var i = 0; i < inventory.Col; i++)
        {
            var cell = _cells.Show(i);
            cell.CanNotify = inventory.IsCanShowNotificationItem;
            cell.SetOnClick(inventory.Click);
            var index = row * inventory.Col + i;
            if (index < inventory.Data.Count) cell.LoadItem(inventory.Data[index], inventory.Host);
            else cell.LoadDefaultSlot();
            cell.IsSelected = inventory.IsChosen(cell.DataOfView);
        }
    }

    protected override void OnCreated() => _cells = new CellList<ModuleItemAccessory>(ItemTemplate, Transform);

    protected override void Refresh()
    {
        foreach (var cell in _cells.Cells)
        {
            cell.Refresh();
            cell.IsSelected = _inventory.IsChosen(cell.DataOfView);
        }
    }
}
