namespace Eightfold.Engine;

/// <summary>Notifications that the device shows by itself at a later time.</summary>
public interface IReminders
{
    /// <summary>One of the same id replaces the one before.</summary>
    void Schedule(int id, string title, string text, DateTime at);

    void CancelAll();
}
