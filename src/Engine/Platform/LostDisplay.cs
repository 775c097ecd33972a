using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Eightfold.Engine;

/// <summary>
/// A session that ends takes its programs along. On Linux the library of its display ends whatever had a window there;
/// Windows tells the window, and ends the program once that has answered.
/// </summary>
internal static unsafe partial class LostDisplay
{
    private const int Listener = -4, SessionEnds = 0x16;

    private static Action _farewell = static () => { };

    /// <summary>Hears on Windows what the window is told.</summary>
    private static nint _listener;

    /// <summary>Has something done first.</summary>
    public static void Expect(Action farewell)
    {
        _farewell = farewell;
        if (OperatingSystem.IsWindows() && _listener == 0) _listener = SetListener((nint)Raylib.GetWindowHandle(), Listener, &Hear);
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            SetHandler(&SayGoodbye);
        }
        catch (Exception error) when (error is EntryPointNotFoundException or DllNotFoundException)
        {
            // Other displays tell in their own ways.
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int SayGoodbye(nint display)
    {
        // On its way out the library may come by here again.
        SetHandler(null);
        End();
        return 0;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvStdcall)])]
    private static nint Hear(nint window, uint message, nint isSure, nint reason)
    {
        if (message == SessionEnds && isSure != 0) End();
        return Pass(_listener, window, message, isSure, reason);
    }

    private static void End()
    {
        Log.Guard(_farewell, "end of the session");
        Environment.Exit(0);
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XSetIOErrorHandler")]
    private static partial nint SetHandler(delegate* unmanaged[Cdecl]<nint, int> handler);

    [LibraryImport("user32.dll", EntryPoint = "SetWindowLongPtrW")]
    private static partial nint SetListener(nint window, int what, delegate* unmanaged[Stdcall]<nint, uint, nint, nint, nint> listener);

    [LibraryImport("user32.dll", EntryPoint = "CallWindowProcW")]
    private static partial nint Pass(nint listener, nint window, uint message, nint isSure, nint reason);
}
