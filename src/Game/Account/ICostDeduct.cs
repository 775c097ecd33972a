namespace Eightfold;

/// <summary>A part of the account from which things of some types can be taken.</summary>
public interface ICostDeduct
{
    /// <summary>Takes it without asking whether it is there.</summary>
    void SubResource(Resource resource);
}
