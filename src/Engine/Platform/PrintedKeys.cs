using System.Runtime.InteropServices;

namespace Eightfold.Engine;

/// <summary>What is printed on the player's keyboard: where an English one has its A, a French one has a Q.</summary>
internal static unsafe partial class PrintedKeys
{
    /// <summary>X counts the same keys from here on.</summary>
    private const int FirstOfX = 8;

    private const uint Core = 0x100, ToKey = 1, ToLetter = 2;

    /// <summary>The places of all that differs from country to country, as keyboards have told them since the first PC.</summary>
    private static readonly (Key Key, byte Place)[] Places =
    [
        .. Row(16, Key.Q, Key.W, Key.E, Key.R, Key.T, Key.Y, Key.U, Key.I, Key.O, Key.P, Key.LeftBracket, Key.RightBracket),
        .. Row(30, Key.A, Key.S, Key.D, Key.F, Key.G, Key.H, Key.J, Key.K, Key.L, Key.Semicolon, Key.Apostrophe, Key.Grave),
        .. Row(43, Key.Backslash, Key.Z, Key.X, Key.C, Key.V, Key.B, Key.N, Key.M, Key.Comma, Key.Period, Key.Slash),
        .. Row(12, Key.Minus, Key.Equal),
    ];

    /// <summary>Latin letters and signs alone: where others are printed, these stand beside them.</summary>
    public static Dictionary<Key, char> Read()
    {
        var printed = new Dictionary<Key, char>();
        try
        {
            if (OperatingSystem.IsWindows()) Read(static place => Translate(Translate(place, ToKey), ToLetter), printed);
            else if (OperatingSystem.IsLinux() && OpenDisplay(0) is not 0 and var display)
            {
                var state = stackalloc byte[32];
                _ = GetState(display, Core, state);
                Read(place => (uint)GetLetter(display, (byte)(place + FirstOfX), state[0], level: 0), printed);
                _ = CloseDisplay(display);
            }
        }
        catch (DllNotFoundException)
        {
            // Then they are taken for English ones.
        }
        return printed;
    }

    private static void Read(Func<uint, uint> letterAt, Dictionary<Key, char> printed)
    {
        foreach (var (key, place) in Places)
        {
            var letter = letterAt(place);
            if (letter is > ' ' and < 0x7f or > 0xa0 and <= 0xff) printed[key] = char.ToUpperInvariant((char)letter);
        }
    }

    private static IEnumerable<(Key, byte)> Row(int first, params Key[] keys) => keys.Select((key, i) => (key, (byte)(first + i)));

    [LibraryImport("libX11.so.6", EntryPoint = "XOpenDisplay")]
    private static partial nint OpenDisplay(nint name);

    [LibraryImport("libX11.so.6", EntryPoint = "XkbGetState")]
    private static partial int GetState(nint display, uint device, byte* state);

    [LibraryImport("libX11.so.6", EntryPoint = "XkbKeycodeToKeysym")]
    private static partial nuint GetLetter(nint display, byte key, int group, int level);

    [LibraryImport("libX11.so.6", EntryPoint = "XCloseDisplay")]
    private static partial int CloseDisplay(nint display);

    [LibraryImport("user32.dll", EntryPoint = "MapVirtualKeyW")]
    private static partial uint Translate(uint code, uint how);
}
