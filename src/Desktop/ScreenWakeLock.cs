using System.Diagnostics;
using System.Runtime.InteropServices;
using Eightfold.Engine;
using Tmds.DBus.Protocol;

namespace Eightfold.Desktop;

/// <summary>Keeps the screen on while the game has the focus: in auto-play, the player may watch without any input.</summary>
internal static partial class ScreenWakeLock
{
    private const uint Continuous = 0x80000000;
    private const uint DisplayRequired = 2;

    /// <summary>Cancels the current request to keep the screen on; null if there is none.</summary>
    private static CancellationTokenSource? _cancellation;

    /// <summary>Must be called every frame, on the main thread: on Windows, a request ends with the thread that made it.</summary>
    public static void Update(bool isNeeded)
    {
        if (isNeeded == (_cancellation is not null)) return;
        _cancellation?.Cancel();
        _cancellation = isNeeded ? new CancellationTokenSource() : null;
        if (OperatingSystem.IsWindows()) SetThreadExecutionState(Continuous | (isNeeded ? DisplayRequired : 0));
        else if (_cancellation is { Token: var cancelled }) Task.Run(() => Request(cancelled));
    }

    private static async Task Request(CancellationToken cancelled)
    {
        try
        {
            if (OperatingSystem.IsMacOS())
            {
                var process = Process.Start("caffeinate", ["-d", "-w", Environment.ProcessId.ToString()]);
                cancelled.Register(process.Kill);
                return;
            }
            // Linux desktops drop the request when its D-Bus connection closes.
            using var connection = new DBusConnection(DBusAddress.Session ?? throw new InvalidOperationException("there is no session bus"));
            await connection.ConnectAsync();
            await connection.CallMethodAsync(InhibitMessage(connection));
            await Task.Delay(Timeout.Infinite, cancelled).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        }
        catch (Exception error)
        {
            Log.Info($"can't keep the screen on: {error.Message}");
        }
    }

    private static MessageBuffer InhibitMessage(DBusConnection connection)
    {
        const string Service = "org.freedesktop.ScreenSaver";
        using var message = connection.GetMessageWriter();
        message.WriteMethodCallHeader(Service, "/org/freedesktop/ScreenSaver", Service, "Inhibit", "ss");
        message.WriteString("Eightfold");
        message.WriteString("A game runs");
        return message.CreateMessage();
    }

    [LibraryImport("kernel32.dll")]
    private static partial uint SetThreadExecutionState(uint state);
}
