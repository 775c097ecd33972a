namespace Eightfold.Engine;

/// <summary>Messages that a server sends to the device.</summary>
public interface IPush
{
    /// <summary>The address of this device for such messages, or null.</summary>
    void GetToken(Action<string?> done);

    void Subscribe(string topic);

    void Unsubscribe(string topic);
}
