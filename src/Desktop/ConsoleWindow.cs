using System.Runtime.InteropServices;

namespace Eightfold.Desktop;

/// <summary>Hides the terminal that Windows opens if the program wasn't started from one.</summary>
internal static partial class ConsoleWindow
{
    private const int HideCommand = 0;

    public static void Hide()
    {
        // If no other program uses the terminal, Windows has opened it for this program.
        if (OperatingSystem.IsWindows() && GetProcessCount(out _, 1) == 1) _ = ShowWindow(GetWindow(), HideCommand);
    }

    [LibraryImport("kernel32.dll", EntryPoint = "GetConsoleProcessList")]
    private static partial uint GetProcessCount(out uint first, uint capacity);

    [LibraryImport("kernel32.dll", EntryPoint = "GetConsoleWindow")]
    private static partial nint GetWindow();

    [LibraryImport("user32.dll", EntryPoint = "ShowWindow")]
    private static partial int ShowWindow(nint window, int command);
}
