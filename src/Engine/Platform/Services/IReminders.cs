namespace Eightfold.Engine;

/// <summary>Local notifications, which the device shows by itself at a later time.</summary>
public interface IReminders
{
    /// <summary>Adds a notification channel, which the user can mute separately.</summary>
    void AddChannel(string id, string name, string description);

    /// <summary>Replaces all notifications that were scheduled before.</summary>
    void ScheduleReminders(IReadOnlyCollection<Reminder> reminders);

    /// <summary>Cancels all notifications, including those that are already shown.</summary>
    void CancelReminders();
}

/// <param name="Time">Local time at which the notification appears.</param>
public sealed record Reminder(string Title, string Text, DateTime Time, string Channel);
