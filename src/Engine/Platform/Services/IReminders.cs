namespace Eightfold.Engine;

/// <summary>Notifications that the device shows by itself at a later time.</summary>
public interface IReminders
{
    /// <summary>A group of them that the user can mute by itself.</summary>
    void AddChannel(string id, string name, string description);

    /// <summary>One of the same id replaces the one before.</summary>
    void Schedule(int id, string title, string text, DateTime at, string channel);

    /// <summary>Also those that are shown already.</summary>
    void CancelAll();
}
