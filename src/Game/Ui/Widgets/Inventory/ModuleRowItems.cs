/*
 * Fills one row of the grid from the inventory's list, reusing its cells. ModuleShowInventory
 * calls Show with itself and a row index; both are kept so that Refresh can repeat the same row
 * with the current data.
 */
namespace Eightfold;

/// <summary>Row of inventory cells.</summary>
public sealed class ModuleRowItems : ListCell
{
    private CellList<InventoryCell> _cells = null!;
    private ModuleShowInventory _inventory = null!;
    private int _rowIndex;

    public IReadOnlyList<InventoryCell> ItemsInRow => _cells.Cells;

    [FromTemplate] private Template ItemTemplate { get; set; } = null!;

    /// <summary>Shows the entries of this row. Cells after the last entry are empty.</summary>
    internal void Show(ModuleShowInventory inventory, int rowIndex)
    {
        (_inventory, _rowIndex) = (inventory, rowIndex);
        for (var i = 0; i < inventory.Columns; i++)
        {
            var cell = _cells.ActivateCell(i);
            cell.MarksNewItems = inventory.MarksNewItems;
            // With 5 columns, cell 2 of row 3 gets index 17; if the list has just 17 entries, that
            // cell is shown empty.
            var index = rowIndex * inventory.Columns + i;
            cell.SetOnClick(inventory.Click, repeatsWhileHeld: index < inventory.Data.Count
                && inventory.Data[index] is Resource
                && inventory.Screen?.TakesStacks == true);
            if (index < inventory.Data.Count) cell.LoadItem(inventory.Data[index], inventory.Screen);
            else cell.ShowEmpty();
            // Comes after loading, because it compares the entry that the cell holds now.
            cell.IsSelected = inventory.IsHighlighted(cell.Entry);
        }
    }

    protected override void OnCreated() => _cells = new CellList<InventoryCell>(ItemTemplate, Transform);

    protected override void Refresh() => Show(_inventory, _rowIndex);
}
