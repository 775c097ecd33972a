using System.Diagnostics;
using System.Runtime.InteropServices;
using Eightfold.Engine;
using Tmds.DBus.Protocol;

namespace Eightfold.Desktop;

/// <summary>Keeps the screen from going dark while the program runs: heroes fight by themselves, and their player watches.</summary>
internal static partial class AwakeScreen
{
    private const uint UntilTheThreadEnds = 0x80000000;
    private const uint Display = 2;

    /// <summary>Desktops of Linux forget the wish when its connection ends.</summary>
    private static DBusConnection? _desktop;

    /// <summary>To be called by the thread that runs as long as the program.</summary>
    public static void Keep()
    {
        if (OperatingSystem.IsWindows()) _ = SetThreadExecutionState(UntilTheThreadEnds | Display);
        else _ = Task.Run(Ask);
    }

    private static async Task Ask()
    {
        try
        {
            if (OperatingSystem.IsMacOS())
            {
                Process.Start("caffeinate", ["-d", "-w", Environment.ProcessId.ToString()]);
                return;
            }
            _desktop = new DBusConnection(DBusAddress.Session ?? throw new InvalidOperationException("there is no session bus"));
            await _desktop.ConnectAsync();
            await _desktop.CallMethodAsync(Inhibition(_desktop));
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
