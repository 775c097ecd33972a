using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Eightfold.Engine;

/// <summary>What Windows tells the window, for those who want more of it than the library hands on.</summary>
internal static unsafe partial class WindowMessages
{
    private const int Listener = -4;

    private static readonly Dictionary<uint, Action<nint>> Heard = [];

    private static nint _library;

    /// <summary>To be called once the window is open. Elsewhere nothing is ever heard.</summary>
    /// <param name="hear">Called when the library has had the message, with its first value.</param>
    public static void Listen(uint message, Action<nint> hear)
    {
        if (!OperatingSystem.IsWindows()) return;
        Heard[message] = hear;
        if (_library == 0) _library = SetListener((nint)Raylib.GetWindowHandle(), Listener, &Hear);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvStdcall)])]
    private static nint Hear(nint window, uint message, nint first, nint second)
    {
        var answer = Pass(_library, window, message, first, second);
        if (Heard.TryGetValue(message, out var hear)) hear(first);
        return answer;
    }

    [LibraryImport("user32.dll", EntryPoint = "SetWindowLongPtrW")]
    private static partial nint SetListener(nint window, int what, delegate* unmanaged[Stdcall]<nint, uint, nint, nint, nint> listener);

    [LibraryImport("user32.dll", EntryPoint = "CallWindowProcW")]
    private static partial nint Pass(nint listener, nint window, uint message, nint first, nint second);
}
