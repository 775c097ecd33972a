namespace Eightfold;

/// <summary>Screen with inventory cells. Decides which items can be selected.</summary>
public interface IInventoryScreen
{
    /// <summary>Whether the cell's item can't be selected on this screen. The cell is then shown grey.</summary>
    bool IsLockItem(InventoryCell cell);

    /// <summary>Whether grey cells show the only hero who can wear the item, because that is why it can't be selected.</summary>
    bool ShowsRequiredHero => false;

    /// <summary>Whether holding a cell down repeats the press, to take several items from its stack.</summary>
    bool TakesStacks => false;
}
