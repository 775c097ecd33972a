using System.Runtime.InteropServices;

namespace Eightfold.Engine;

/// <summary>
/// Reads the layout of the player's keyboard: which character is printed on each key. A French keyboard, for example,
/// has Q where an English one has A.
/// </summary>
internal static unsafe partial class KeyboardLayout
{
    /// <summary>Offset between the scan codes and the key codes of X11.</summary>
    private const int X11KeyCodeOffset = 8;

    private const uint CoreKeyboard = 0x100, ScanCodeToKey = 1, KeyToCharacter = 2;

    /// <summary>Scan codes of all keys that differ between layouts. They have been the same since the first PC.</summary>
    private static readonly (Key Key, byte ScanCode)[] ScanCodes =
    [
        .. Row(16, Key.Q, Key.W, Key.E, Key.R, Key.T, Key.Y, Key.U, Key.I, Key.O, Key.P, Key.LeftBracket, Key.RightBracket),
        .. Row(30, Key.A, Key.S, Key.D, Key.F, Key.G, Key.H, Key.J, Key.K, Key.L, Key.Semicolon, Key.Apostrophe, Key.Grave),
        .. Row(43, Key.Backslash, Key.Z, Key.X, Key.C, Key.V, Key.B, Key.N, Key.M, Key.Comma, Key.Period, Key.Slash),
        .. Row(12, Key.Minus, Key.Equal),
    ];

    /// <summary>
    /// Returns the character printed on each key. Only Latin letters and symbols count; keyboards for other scripts
    /// show them as well.
    /// </summary>
    public static Dictionary<Key, char> Read()
    {
        var printed = new Dictionary<Key, char>();
        try
        {
            if (OperatingSystem.IsWindows()) Read(static scanCode => Translate(Translate(scanCode, ScanCodeToKey), KeyToCharacter), printed);
            else if (OperatingSystem.IsLinux() && OpenDisplay(0) is not 0 and var display)
            {
                var state = stackalloc byte[32];
                _ = GetState(display, CoreKeyboard, state);
                Read(scanCode => (uint)GetLetter(display, (byte)(scanCode + X11KeyCodeOffset), state[0], level: 0), printed);
                _ = CloseDisplay(display);
            }
        }
        catch (DllNotFoundException)
        {
            // Falls back to an English layout.
        }
        return printed;
    }

    private static void Read(Func<uint, uint> letterAt, Dictionary<Key, char> printed)
    {
        foreach (var (key, scanCode) in ScanCodes)
        {
            var letter = letterAt(scanCode);
            if (letter is > ' ' and < 0x7f or > 0xa0 and <= 0xff) printed[key] = char.ToUpperInvariant((char)letter);
        }
    }

    private static IEnumerable<(Key, byte)> Row(int firstScanCode, params Key[] keys) => keys.Select((key, i) => (key, (byte)(firstScanCode + i)));

    [LibraryImport("libX11.so.6", EntryPoint = "XOpenDisplay")]
    private static partial nint OpenDisplay(nint name);

    [LibraryImport("libX11.so.6", EntryPoint = "XkbGetState")]
    private static partial int GetState(nint display, uint device, byte* state);

    [LibraryImport("libX11.so.6", EntryPoint = "XkbKeycodeToKeysym")]
    private static partial nuint GetLetter(nint display, byte key, int group, int level);

    [LibraryImport("libX11.so.6", EntryPoint = "XCloseDisplay")]
    private static partial int CloseDisplay(nint display);

    [LibraryImport("user32.dll", EntryPoint = "MapVirtualKeyW")]
    private static partial uint Translate(uint code, uint mapping);
}
