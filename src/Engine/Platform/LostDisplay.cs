using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Eightfold.Engine;

/// <summary>
/// A session that ends takes its programs along. On Linux the library of its display ends whatever had a window there;
/// Windows tells the window, and ends the program once that has answered.
/// </summary>
internal static unsafe partial class LostDisplay
{
    private const uint SessionEnds = 0x16;

    private static Action _farewell = static () => { };

    /// <summary>Has something done first.</summary>
    public static void Expect(Action farewell)
    {
        _farewell = farewell;
        WindowMessages.Listen(SessionEnds, static isSure =>
        {
            if (isSure != 0) End();
        });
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

    private static void End()
    {
        Log.Guard(_farewell, "end of the session");
        Environment.Exit(0);
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XSetIOErrorHandler")]
    private static partial nint SetHandler(delegate* unmanaged[Cdecl]<nint, int> handler);
}
