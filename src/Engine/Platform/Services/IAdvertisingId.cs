namespace Eightfold.Engine;

/// <summary>The number by which advertisers know the device.</summary>
public interface IAdvertisingId
{
    /// <summary>Null when the user keeps it private.</summary>
    void Get(Action<string?> done);
}
