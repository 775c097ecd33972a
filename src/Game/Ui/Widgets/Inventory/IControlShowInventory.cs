namespace Eightfold;

/// <summary>A screen that shows inventory cells.</summary>
public interface IControlShowInventory
{
    /// <summary>Whether the cell's entry can't be chosen here: it is shown grey.</summary>
    bool IsLockItem(ModuleItemAccessory moduleItemAccessory);
}
