using System.Runtime.InteropServices;

namespace Eightfold.Desktop;

/// <summary>Windows opens a terminal for a program that is started from none. Beside the game it would only be in the way.</summary>
internal static partial class OwnTerminal
{
    private const int Nowhere = 0;

    public static void Hide()
    {
        // Whoever is alone in it got it from the system.
        if (OperatingSystem.IsWindows() && CountPrograms(out _, 1) == 1) _ = Show(Find(), Nowhere);
    }

    [LibraryImport("kernel32.dll", EntryPoint = "GetConsoleProcessList")]
    private static partial uint CountPrograms(out uint first, uint room);

    [LibraryImport("kernel32.dll", EntryPoint = "GetConsoleWindow")]
    private static partial nint Find();

    [LibraryImport("user32.dll", EntryPoint = "ShowWindow")]
    private static partial int Show(nint window, int how);
}
