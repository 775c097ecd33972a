using System.Diagnostics;
using Eightfold.Engine;
using Tmds.DBus.Protocol;

namespace Eightfold.Desktop;

/// <summary>
/// Shows reminders as desktop notifications while the game runs in the background. After the game has ended, none are
/// shown. On Windows, they are only logged.
/// </summary>
internal sealed class DesktopReminders : IReminders
{
    private const string Service = "org.freedesktop.Notifications";

    /// <summary>
    /// Interval between checks of the clock. A single long delay would end too late, because delays pause while the
    /// machine sleeps.
    /// </summary>
    private static readonly TimeSpan ClockCheckInterval = TimeSpan.FromSeconds(30);

    /// <summary>Ids of the notifications that the desktop has shown.</summary>
    private readonly List<uint> _shownIds = [];

    private CancellationTokenSource _cancellation = new();

    /// <summary>Does nothing: desktops have no notification channels.</summary>
    public void AddChannel(string id, string name, string description) { }

    public void ScheduleReminders(IReadOnlyCollection<Reminder> reminders)
    {
        CancelReminders();
        _cancellation = new CancellationTokenSource();
        _ = ShowWhenDue([.. reminders.OrderBy(reminder => reminder.Time)], _cancellation.Token);
        Log.Info($"reminder: {reminders.Count} scheduled, the first for {reminders.Select(reminder => reminder.Time).DefaultIfEmpty().Min():yyyy-MM-dd HH:mm}");
    }

    public void CancelReminders()
    {
        _cancellation.Cancel();
        CloseShown();
    }

    private void CloseShown()
    {
        lock (_shownIds)
        {
            foreach (var id in _shownIds) _ = CallDesktop(connection => connection.CallMethodAsync(CloseMessage(connection, id)));
            _shownIds.Clear();
        }
    }

    private async Task ShowWhenDue(List<Reminder> reminders, CancellationToken cancelled)
    {
        try
        {
            foreach (var reminder in reminders)
            {
                while (DateTime.Now < reminder.Time) await Task.Delay(ClockCheckInterval, cancelled);
                await Show(reminder);
                if (!cancelled.IsCancellationRequested) continue;
                // The player has returned while the reminder was being shown.
                CloseShown();
                return;
            }
        }
        catch (OperationCanceledException)
        {
            // The reminders were cancelled, because the player has returned to the game.
        }
    }

    private async Task Show(Reminder reminder)
    {
        if (OperatingSystem.IsLinux())
            await CallDesktop(async connection =>
            {
                var id = await connection.CallMethodAsync(NotifyMessage(connection, reminder), static (reply, _) => reply.GetBodyReader().ReadUInt32());
                lock (_shownIds) _shownIds.Add(id);
            });
        else if (OperatingSystem.IsMacOS())
            // The texts are passed as arguments, not inside the script, so that they need no escaping.
            Log.Guard(() => Process.Start("osascript", ["-e", "on run words", "-e", "display notification (item 2 of words) with title (item 1 of words)", "-e",
                "end run", reminder.Title, reminder.Text]), "a reminder");
        else Log.Info($"reminder: {reminder.Title}");
    }

    private static async Task CallDesktop(Func<DBusConnection, Task> call)
    {
        try
        {
            using var connection = new DBusConnection(DBusAddress.Session ?? throw new InvalidOperationException("there is no session bus"));
            await connection.ConnectAsync();
            await call(connection);
        }
        catch (Exception error)
        {
            Log.Info($"no reminder: {error.Message}");
        }
    }

    private static MessageBuffer NotifyMessage(DBusConnection connection, Reminder reminder)
    {
        using var message = connection.GetMessageWriter();
        message.WriteMethodCallHeader(Service, "/org/freedesktop/Notifications", Service, "Notify", "susssasa{sv}i");
        message.WriteString("Eightfold");
        message.WriteUInt32(0);
        message.WriteString("");
        message.WriteString(reminder.Title);
        message.WriteString(reminder.Text);
        message.WriteArray(Array.Empty<string>());
        message.WriteDictionary(new Dictionary<string, VariantValue>());
        message.WriteInt32(-1);
        return message.CreateMessage();
    }

    private static MessageBuffer CloseMessage(DBusConnection connection, uint id)
    {
        using var message = connection.GetMessageWriter();
        message.WriteMethodCallHeader(Service, "/org/freedesktop/Notifications", Service, "CloseNotification", "u");
        message.WriteUInt32(id);
        return message.CreateMessage();
    }
}
