using System.Diagnostics;
using System.Runtime.InteropServices;
using Eightfold.Engine;
using Tmds.DBus.Protocol;

namespace Eightfold.Desktop;

/// <summary>Keeps the screen from going dark while the player has the game in front: heroes fight by themselves, and he watches.</summary>
internal static partial class AwakeScreen
{
    private const uint UntilTheThreadEnds = 0x80000000;
    private const uint Display = 2;

    /// <summary>Ends the wish; null while there is none.</summary>
    private static CancellationTokenSource? _end;

    /// <summary>To be called again and again, by the thread that runs as long as the program.</summary>
    public static void Keep(bool isWatched)
    {
        if (isWatched == (_end is not null)) return;
        _end?.Cancel();
        _end = isWatched ? new CancellationTokenSource() : null;
        if (OperatingSystem.IsWindows()) SetThreadExecutionState(UntilTheThreadEnds | (isWatched ? Display : 0));
        else if (_end is { Token: var end }) Task.Run(() => Ask(end));
    }

    private static async Task Ask(CancellationToken end)
    {
        try
        {
            if (OperatingSystem.IsMacOS())
            {
                var wish = Process.Start("caffeinate", ["-d", "-w", Environment.ProcessId.ToString()]);
                end.Register(wish.Kill);
                return;
            }
            // Desktops of Linux forget the wish when its connection ends.
            using var desktop = new DBusConnection(DBusAddress.Session ?? throw new InvalidOperationException("there is no session bus"));
            await desktop.ConnectAsync();
            await desktop.CallMethodAsync(Inhibition(desktop));
            await Task.Delay(Timeout.Infinite, end).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        }
        catch (Exception error)
        {
            Log.Info($"the screen may go dark: {error.Message}");
        }
    }

    private static MessageBuffer Inhibition(DBusConnection desktop)
    {
        const string Service = "org.freedesktop.ScreenSaver";
        using var message = desktop.GetMessageWriter();
        message.WriteMethodCallHeader(Service, "/org/freedesktop/ScreenSaver", Service, "Inhibit", "ss");
        message.WriteString("Eightfold");
        message.WriteString("A game runs");
        return message.CreateMessage();
    }

    [LibraryImport("kernel32.dll")]
    private static partial uint SetThreadExecutionState(uint state);
}
