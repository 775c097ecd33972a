using System.Diagnostics;
using Eightfold.Engine;
using Tmds.DBus.Protocol;

namespace Eightfold.Desktop;

/// <summary>Shows reminders on the desktop while the game runs behind other windows. Once it has ended, nobody is left to show them.</summary>
internal sealed class DesktopReminders : IReminders
{
    private const string Service = "org.freedesktop.Notifications";

    /// <summary>Between two looks at the clock: while the machine sleeps, no delay goes on.</summary>
    private static readonly TimeSpan Glance = TimeSpan.FromSeconds(30);

    /// <summary>What the desktop has shown, by its numbers.</summary>
    private readonly List<uint> _shown = [];

    private CancellationTokenSource _waiting = new();

    /// <summary>Desktops know no groups.</summary>
    public void AddChannel(string id, string name, string description) { }

    public void Schedule(IReadOnlyCollection<Reminder> reminders)
    {
        CancelAll();
        _waiting = new CancellationTokenSource();
        _ = Tell([.. reminders.OrderBy(reminder => reminder.At)], _waiting.Token);
        Log.Info($"reminder: {reminders.Count} scheduled, the first for {reminders.Select(reminder => reminder.At).DefaultIfEmpty().Min():yyyy-MM-dd HH:mm}");
    }

    public void CancelAll()
    {
        _waiting.Cancel();
        lock (_shown)
        {
            foreach (var number in _shown) _ = Ask(desktop => desktop.CallMethodAsync(Closing(desktop, number)));
            _shown.Clear();
        }
    }

    private async Task Tell(List<Reminder> reminders, CancellationToken cancelled)
    {
        try
        {
            foreach (var reminder in reminders)
            {
                while (DateTime.Now < reminder.At) await Task.Delay(Glance, cancelled);
                await Show(reminder);
            }
        }
        catch (OperationCanceledException)
        {
            // The player is back.
        }
    }

    private async Task Show(Reminder reminder)
    {
        if (OperatingSystem.IsLinux())
            await Ask(async desktop =>
            {
                var number = await desktop.CallMethodAsync(Notice(desktop, reminder), static (answer, _) => answer.GetBodyReader().ReadUInt32());
                lock (_shown) _shown.Add(number);
            });
        else if (OperatingSystem.IsMacOS())
            // The words are handed over beside the script, not in it.
            Log.Guard(() => Process.Start("osascript", ["-e", "on run words", "-e", "display notification (item 2 of words) with title (item 1 of words)", "-e",
                "end run", reminder.Title, reminder.Text]), "a reminder");
        else Log.Info($"reminder: {reminder.Title}");
    }

    private static async Task Ask(Func<DBusConnection, Task> question)
    {
        try
        {
            using var desktop = new DBusConnection(DBusAddress.Session ?? throw new InvalidOperationException("there is no session bus"));
            await desktop.ConnectAsync();
            await question(desktop);
        }
        catch (Exception error)
        {
            Log.Info($"no reminder: {error.Message}");
        }
    }

    private static MessageBuffer Notice(DBusConnection desktop, Reminder reminder)
    {
        using var message = desktop.GetMessageWriter();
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

    private static MessageBuffer Closing(DBusConnection desktop, uint number)
    {
        using var message = desktop.GetMessageWriter();
        message.WriteMethodCallHeader(Service, "/org/freedesktop/Notifications", Service, "CloseNotification", "u");
        message.WriteUInt32(number);
        return message.CreateMessage();
    }
}
