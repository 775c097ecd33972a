using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Eightfold.Engine;

/// <summary>
/// Handles the end of the desktop session, which also ends the programs that run in it. On Linux, the X11 library exits
/// every program that has a window. Windows notifies the window, and ends the program after its response.
/// </summary>
internal static unsafe partial class SessionEndHandler
{
    private const uint EndSessionMessage = 0x16;

    private static Action _onSessionEnd = static () => { };

    /// <summary>Sets the action that runs before the program ends.</summary>
    public static void Register(Action onSessionEnd)
    {
        _onSessionEnd = onSessionEnd;
        WindowMessages.Subscribe(EndSessionMessage, static wParam =>
        {
            if (wParam != 0) Exit();
        });
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            SetHandler(&OnDisplayLost);
        }
        catch (Exception error) when (error is EntryPointNotFoundException or DllNotFoundException)
        {
            // Other display servers have their own notifications.
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int OnDisplayLost(nint display)
    {
        // While exiting, the library can call this again.
        SetHandler(null);
        Exit();
        return 0;
    }

    private static void Exit()
    {
        Log.Guard(_onSessionEnd, "end of the session");
        Environment.Exit(0);
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XSetIOErrorHandler")]
    private static partial nint SetHandler(delegate* unmanaged[Cdecl]<nint, int> handler);
}
