namespace Eightfold;

/// <summary>A screen that shows inventory cells.</summary>
public interface IControlShowInventory
{
    /// <summary>Whether the cell's entry can't be chosen here: it is shown grey.</summary>
    bool IsLockItem(ModuleItemAccessory moduleItemAccessory);

    /// <summary>Whether a stack is taken from one by one, as long as it is held.</summary>
    bool TakesStacks => false;
}
