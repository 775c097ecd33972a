namespace Eightfold;

/// <summary>An item with a unique id, as opposed to a stack of equal ones.</summary>
public interface IHasUId
{
    int GetUId();
}
