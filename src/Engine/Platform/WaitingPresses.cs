using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Eightfold.Engine;

/// <summary>
/// Presses of the mouse that wait for the window. It takes all events at once and keeps only how its buttons stand then:
/// whoever taps, and lets go before it looks, would have pressed nothing.
/// </summary>
internal static unsafe partial class WaitingPresses
{
    private const int EventSize = 192, DisplayOffset = 24, ButtonOffset = 84, ButtonPress = 4, ClientMessage = 33;

    /// <summary>What Windows tells of each button's press, in the order of <see cref="MouseButton"/>.</summary>
    private static readonly uint[] Messages = [0x201, 0x204, 0x207];

    /// <summary>By the numbers that X has for them: left, middle, right.</summary>
    private static readonly int[] Seen = new int[4];

    private static readonly bool IsOnX = OperatingSystem.IsLinux()
        && NativeLibrary.TryLoad("libX11.so.6", out _) && NativeLibrary.TryLoad("libGL.so.1", out _);

    /// <summary>To be called right before the window takes them: nothing is taken here.</summary>
    public static void Count(Span<int> buttons)
    {
        buttons.Clear();
        if (OperatingSystem.IsWindows())
        {
            var message = stackalloc byte[EventSize];
            for (var i = 0; i < Messages.Length; i++)
                if (PeekMessage(message, (nint)Raylib.GetWindowHandle(), Messages[i], Messages[i], remove: 0) != 0) buttons[i] = 1;
        }
        else if (IsOnX && CurrentDisplay() is not 0 and var display)
        {
            Array.Clear(Seen);
            var none = stackalloc byte[EventSize];
            _ = FindEvent(display, none, &Look, 0);
            // While something waits, the window asks for no more: a click that comes only now is for the next time.
            (*(int*)none, *(nint*)(none + DisplayOffset)) = (ClientMessage, display);
            _ = PutBack(display, none);
            (buttons[(int)MouseButton.Left], buttons[(int)MouseButton.Middle], buttons[(int)MouseButton.Right]) = (Seen[1], Seen[2], Seen[3]);
        }
    }

    /// <summary>Is shown each event that waits, and wants none.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Look(nint display, byte* happening, nint _)
    {
        if (*(int*)happening == ButtonPress && *(uint*)(happening + ButtonOffset) is > 0 and < 4 and var button) Seen[button]++;
        return 0;
    }

    /// <summary>The window's own connection, which it shares with what it draws.</summary>
    [LibraryImport("libGL.so.1", EntryPoint = "glXGetCurrentDisplay")]
    private static partial nint CurrentDisplay();

    [LibraryImport("libX11.so.6", EntryPoint = "XCheckIfEvent")]
    private static partial int FindEvent(nint display, byte* found, delegate* unmanaged[Cdecl]<nint, byte*, nint, int> isWanted, nint argument);

    [LibraryImport("libX11.so.6", EntryPoint = "XPutBackEvent")]
    private static partial int PutBack(nint display, byte* happening);

    [LibraryImport("user32.dll", EntryPoint = "PeekMessageW")]
    private static partial int PeekMessage(byte* message, nint window, uint first, uint last, uint remove);
}
