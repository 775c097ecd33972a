namespace Eightfold;

/// <summary>An entry that a cell of an inventory or reward list can show.</summary>
public interface ICellViewInventoryData
{
    int GetId();

    long GetValue();

    TypeResources GetTypeResource();
}
