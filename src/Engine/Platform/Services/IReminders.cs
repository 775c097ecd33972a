namespace Eightfold.Engine;

/// <summary>Notifications that the device shows by itself at a later time.</summary>
public interface IReminders
{
    /// <summary>A group of them that the user can mute by itself.</summary>
    void AddChannel(string id, string name, string description);

    /// <summary>In place of all that were scheduled before.</summary>
    void Schedule(IReadOnlyCollection<Reminder> reminders);

    /// <summary>Also those that are shown already.</summary>
    void CancelAll();
}

public sealed record Reminder(string Title, string Text, DateTime At, string Channel);
