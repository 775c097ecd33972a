namespace Eightfold.Engine;

/// <summary>Advertising identifier of the device.</summary>
public interface IAdvertisingId
{
    /// <summary>Calls back with null if the user keeps it private.</summary>
    void Get(Action<string?> done);
}
