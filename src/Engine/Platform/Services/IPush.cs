namespace Eightfold.Engine;

/// <summary>Push notifications from a server.</summary>
public interface IPush
{
    /// <summary>Calls back with the push token of this device, or null.</summary>
    void GetPushToken(Action<string?> done);

    void SubscribeToTopic(string topic);

    void UnsubscribeFromTopic(string topic);
}
