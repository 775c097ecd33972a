using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Eightfold.Engine;

/// <summary>
/// Presses of the mouse that wait for the window. It takes all events at once and keeps only how its buttons stand then, and where
/// the mouse is: whoever taps, and lets go before it looks, would have pressed nothing, and whoever moves on what lies there.
/// </summary>
internal static unsafe partial class WaitingPresses
{
    private const int EventSize = 192, DisplayOffset = 24, PlaceOffset = 64, ButtonOffset = 84, ButtonPress = 4, ClientMessage = 33;

    /// <summary>Where a message of Windows says it.</summary>
    private const int MessagePlaceOffset = 24;

    /// <summary>What Windows tells of each button's press, in the order of <see cref="MouseButton"/>.</summary>
    private static readonly uint[] Messages = [0x201, 0x204, 0x207];

    /// <summary>By the numbers that X has for them.</summary>
    private static readonly MouseButton[] Buttons = [MouseButton.Left, MouseButton.Middle, MouseButton.Right];

    private static readonly List<(MouseButton Button, Vector2 Place)> Seen = [];

    private static readonly bool IsOnX = OperatingSystem.IsLinux()
        && NativeLibrary.TryLoad("libX11.so.6", out _) && NativeLibrary.TryLoad("libGL.so.1", out _);

    /// <summary>To be called right before the window takes them: nothing is taken here.</summary>
    /// <returns>In their order; until the next call.</returns>
    public static List<(MouseButton Button, Vector2 Place)> Find()
    {
        Seen.Clear();
        if (OperatingSystem.IsWindows())
        {
            var message = stackalloc byte[EventSize];
            for (var i = 0; i < Messages.Length; i++)
                if (PeekMessage(message, (nint)Raylib.GetWindowHandle(), Messages[i], Messages[i], remove: 0) != 0)
                    Seen.Add(((MouseButton)i, new Vector2(((short*)(message + MessagePlaceOffset))[0], ((short*)(message + MessagePlaceOffset))[1])));
        }
        else if (IsOnX && CurrentDisplay() is not 0 and var display)
        {
            var none = stackalloc byte[EventSize];
            _ = FindEvent(display, none, &Look, 0);
            // While something waits, the window asks for no more: a click that comes only now is for the next time.
            (*(int*)none, *(nint*)(none + DisplayOffset)) = (ClientMessage, display);
            _ = PutBack(display, none);
        }
        return Seen;
    }

    /// <summary>Is shown each event that waits, and wants none.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Look(nint display, byte* happening, nint _)
    {
        if (*(int*)happening == ButtonPress && *(uint*)(happening + ButtonOffset) is > 0 and < 4 and var button)
            Seen.Add((Buttons[button - 1], new Vector2(((int*)(happening + PlaceOffset))[0], ((int*)(happening + PlaceOffset))[1])));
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
