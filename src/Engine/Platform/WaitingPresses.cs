using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Eightfold.Engine;

/// <summary>
/// Presses of the mouse that wait for the window. It takes all events at once and keeps only how its buttons stand then, and where
/// the mouse is: whoever taps, and lets go before it looks, would have pressed nothing, and whoever moves on what lies there. Of keys
/// it is told what it misses.
/// </summary>
internal static unsafe partial class WaitingPresses
{
    private const int EventSize = 192, DisplayOffset = 24, PlaceOffset = 64, ButtonOffset = 84;
    private const int KeyPress = 2, KeyRelease = 3, ButtonPress = 4, ClientMessage = 33;

    private const int FocusIn = 9, FocusOut = 10, ReasonOffset = 40, ByGrab = 1;

    /// <summary>Seconds after which another program hasn't taken the keyboard for a single press.</summary>
    private const double Moment = 1;

    /// <summary>Where a message of Windows says it.</summary>
    private const int MessagePlaceOffset = 24;

    /// <summary>What Windows tells of each button's press, in the order of <see cref="MouseButton"/>.</summary>
    private static readonly uint[] Messages = [0x201, 0x204, 0x207];

    /// <summary>By the numbers that X has for them.</summary>
    private static readonly MouseButton[] Buttons = [MouseButton.Left, MouseButton.Middle, MouseButton.Right];

    private static readonly List<(MouseButton Button, Vector2 Place)> Seen = [];

    /// <summary>The keys that the window takes for held, by the numbers that X has for them.</summary>
    private static readonly bool[] Held = new bool[256];

    /// <summary>The latest press of one, as X tells it.</summary>
    private static readonly byte[] LatestKey = new byte[EventSize];

    private static double? _takenSince;

    private static readonly bool IsOnX = OperatingSystem.IsLinux()
        && NativeLibrary.TryLoad("libX11.so.6", out _) && NativeLibrary.TryLoad("libGL.so.1", out _);

    /// <summary>Another program has the keyboard for itself, as one that locks the screen. The window isn't told that it has lost it.</summary>
    public static bool IsKeyboardTaken => SleeplessClock.Seconds - _takenSince > Moment;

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

    /// <summary>
    /// Another program has the keyboard for a moment while one changes the volume or looks for a window. Which key is let go then, X tells
    /// only that one: a hero would run on until it is pressed again.
    /// </summary>
    public static void LetGoOfKeys()
    {
        if (!Held.Contains(true) || CurrentDisplay() is not (not 0 and var display)) return;
        var down = stackalloc byte[Held.Length / 8];
        _ = GetKeys(display, down);
        fixed (byte* release = LatestKey)
            for (var key = 0; key < Held.Length; key++)
            {
                if (!Held[key] || (down[key / 8] >> key % 8 & 1) != 0) continue;
                Held[key] = false;
                (*(int*)release, *(int*)(release + ButtonOffset)) = (KeyRelease, key);
                _ = PutBack(display, release);
            }
    }

    /// <summary>Is shown each event that waits, and wants none.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Look(nint display, byte* happening, nint _)
    {
        var (type, number) = (*(int*)happening, *(uint*)(happening + ButtonOffset));
        if (type == ButtonPress && number is > 0 and < 4)
            Seen.Add((Buttons[number - 1], new Vector2(((int*)(happening + PlaceOffset))[0], ((int*)(happening + PlaceOffset))[1])));
        if (type is KeyPress or KeyRelease) Held[number & 0xff] = type == KeyPress;
        // Whoever has keys again has the keyboard.
        if (type is FocusIn or KeyPress) _takenSince = null;
        if (type == FocusOut && *(int*)(happening + ReasonOffset) == ByGrab) _takenSince = SleeplessClock.Seconds;
        if (type == KeyPress) new ReadOnlySpan<byte>(happening, EventSize).CopyTo(LatestKey);
        return 0;
    }

    /// <summary>The window's own connection, which it shares with what it draws.</summary>
    [LibraryImport("libGL.so.1", EntryPoint = "glXGetCurrentDisplay")]
    private static partial nint CurrentDisplay();

    [LibraryImport("libX11.so.6", EntryPoint = "XCheckIfEvent")]
    private static partial int FindEvent(nint display, byte* found, delegate* unmanaged[Cdecl]<nint, byte*, nint, int> isWanted, nint argument);

    [LibraryImport("libX11.so.6", EntryPoint = "XPutBackEvent")]
    private static partial int PutBack(nint display, byte* happening);

    [LibraryImport("libX11.so.6", EntryPoint = "XQueryKeymap")]
    private static partial int GetKeys(nint display, byte* down);

    [LibraryImport("user32.dll", EntryPoint = "PeekMessageW")]
    private static partial int PeekMessage(byte* message, nint window, uint first, uint last, uint remove);
}
