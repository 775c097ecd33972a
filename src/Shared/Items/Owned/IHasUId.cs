namespace Eightfold;

/// <summary>One single thing of the account, not a number of equal ones.</summary>
public interface IHasUId
{
    int GetUId();
}
