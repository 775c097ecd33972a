namespace Eightfold;

/// <summary>A part of the account that takes rewards of some types.</summary>
public interface IRewardReceiver
{
    void AddResource(Resource resource);
}
