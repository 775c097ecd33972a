using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Eightfold.Engine;

/// <summary>
/// Reads mouse presses before the window processes them. The window handles all pending events at once, and keeps only
/// the final state of the buttons and the final mouse position. A short tap would be lost, and a press would be
/// registered at a position that the mouse reached later. This class also releases keys whose release the window has
/// missed.
/// </summary>
internal static unsafe partial class PendingPresses
{
    private const int EventSize = 192, DisplayOffset = 24, PositionOffset = 64, ButtonOffset = 84;
    private const int KeyPress = 2, KeyRelease = 3, ButtonPress = 4, ClientMessage = 33;

    private const int FocusIn = 9, FocusOut = 10, FocusModeOffset = 40, GrabMode = 1;

    /// <summary>
    /// Minimum duration of a keyboard grab in seconds. A program that grabs the keyboard for a shorter time only
    /// handles a single key press.
    /// </summary>
    private const double GrabThresholdSeconds = 1;

    /// <summary>Offset of the mouse position in a Windows message.</summary>
    private const int MessagePositionOffset = 24;

    /// <summary>Windows messages for the press of each button, in the order of <see cref="MouseButton"/>.</summary>
    private static readonly uint[] Messages = [0x201, 0x204, 0x207];

    /// <summary>Mouse buttons by their X11 number, starting with 1.</summary>
    private static readonly MouseButton[] Buttons = [MouseButton.Left, MouseButton.Middle, MouseButton.Right];

    private static readonly List<(MouseButton Button, Vector2 Position)> Presses = [];

    /// <summary>Keys that the window considers held, by their X11 key code.</summary>
    private static readonly bool[] HeldKeys = new bool[256];

    /// <summary>The latest key press event of X11.</summary>
    private static readonly byte[] LatestKeyPress = new byte[EventSize];

    private static double? _grabbedSince;

    private static readonly bool HasX11 = OperatingSystem.IsLinux()
        && NativeLibrary.TryLoad("libX11.so.6", out _) && NativeLibrary.TryLoad("libGL.so.1", out _);

    /// <summary>
    /// Whether another program has grabbed the keyboard, for example a screen lock. The window isn't notified that it
    /// has lost the keyboard.
    /// </summary>
    public static bool IsKeyboardGrabbed => BootTimeClock.Seconds - _grabbedSince > GrabThresholdSeconds;

    /// <summary>
    /// Returns the mouse presses that the window hasn't processed yet. Must be called right before the window processes
    /// its events, which stay in the queue.
    /// </summary>
    /// <returns>For each button, its presses in chronological order (on Windows only the first). Valid until the next call.</returns>
    public static List<(MouseButton Button, Vector2 Position)> Find()
    {
        Presses.Clear();
        if (OperatingSystem.IsWindows())
        {
            var message = stackalloc byte[EventSize];
            for (var i = 0; i < Messages.Length; i++)
                if (PeekMessage(message, (nint)Raylib.GetWindowHandle(), Messages[i], Messages[i], remove: 0) != 0)
                    Presses.Add(((MouseButton)i, new Vector2(((short*)(message + MessagePositionOffset))[0], ((short*)(message + MessagePositionOffset))[1])));
        }
        else if (HasX11 && CurrentDisplay() is not 0 and var display)
        {
            var placeholder = stackalloc byte[EventSize];
            _ = FindEvent(display, placeholder, &InspectEvent, 0);
            // Adds a placeholder event. While an event is pending, the window doesn't fetch new ones, so that a click
            // that arrives after this point is handled next time.
            (*(int*)placeholder, *(nint*)(placeholder + DisplayOffset)) = (ClientMessage, display);
            _ = PutBack(display, placeholder);
        }
        return Presses;
    }

    /// <summary>
    /// Releases keys that the player released while another program had the keyboard, for example during a volume
    /// change or a switch between windows. X11 reports the release only to that program, and a hero would keep running
    /// until the key is pressed again.
    /// </summary>
    public static void ReleaseLostKeys()
    {
        if (!HeldKeys.Contains(true) || CurrentDisplay() is not (not 0 and var display)) return;
        var down = stackalloc byte[HeldKeys.Length / 8];
        _ = GetKeys(display, down);
        fixed (byte* release = LatestKeyPress)
            for (var key = 0; key < HeldKeys.Length; key++)
            {
                if (!HeldKeys[key] || (down[key / 8] >> key % 8 & 1) != 0) continue;
                HeldKeys[key] = false;
                (*(int*)release, *(int*)(release + ButtonOffset)) = (KeyRelease, key);
                _ = PutBack(display, release);
            }
    }

    /// <summary>Called for each pending event. Returns 0, so that the event stays in the queue.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int InspectEvent(nint display, byte* xEvent, nint _)
    {
        var (type, number) = (*(int*)xEvent, *(uint*)(xEvent + ButtonOffset));
        if (type == ButtonPress && number is > 0 and < 4)
            Presses.Add((Buttons[number - 1], new Vector2(((int*)(xEvent + PositionOffset))[0], ((int*)(xEvent + PositionOffset))[1])));
        if (type is KeyPress or KeyRelease) HeldKeys[number & 0xff] = type == KeyPress;
        // A window that receives keys has the keyboard again.
        if (type is FocusIn or KeyPress) _grabbedSince = null;
        if (type == FocusOut && *(int*)(xEvent + FocusModeOffset) == GrabMode) _grabbedSince = BootTimeClock.Seconds;
        if (type == KeyPress) new ReadOnlySpan<byte>(xEvent, EventSize).CopyTo(LatestKeyPress);
        return 0;
    }

    /// <summary>Returns the X11 connection of the window, which it shares with OpenGL.</summary>
    [LibraryImport("libGL.so.1", EntryPoint = "glXGetCurrentDisplay")]
    private static partial nint CurrentDisplay();

    [LibraryImport("libX11.so.6", EntryPoint = "XCheckIfEvent")]
    private static partial int FindEvent(nint display, byte* found, delegate* unmanaged[Cdecl]<nint, byte*, nint, int> isWanted, nint argument);

    [LibraryImport("libX11.so.6", EntryPoint = "XPutBackEvent")]
    private static partial int PutBack(nint display, byte* xEvent);

    [LibraryImport("libX11.so.6", EntryPoint = "XQueryKeymap")]
    private static partial int GetKeys(nint display, byte* down);

    [LibraryImport("user32.dll", EntryPoint = "PeekMessageW")]
    private static partial int PeekMessage(byte* message, nint window, uint first, uint last, uint remove);
}
