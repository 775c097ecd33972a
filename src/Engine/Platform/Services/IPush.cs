namespace Eightfold.Engine;

/// <summary>Push notifications from a server.</summary>
public interface IPush
{
    /// <summary>Calls back with the push token of this device, or null.</summary>
    void GetToken(Action<string?> done);

    void Subscribe(string topic);

    void Unsubscribe(string topic);
}
