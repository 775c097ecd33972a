namespace Eightfold;

/// <summary>An entry that a cell of an inventory or reward list can show.</summary>
public interface IInventoryEntry
{
    int GetId();

    /// <summary>Returns the number of items or the amount of a currency; 1 for an item with a unique id.</summary>
    long GetAmount();

    ResourceType GetResourceType();
}
