using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Eightfold.Engine;

/// <summary>On Linux a session that ends takes its display away, and the library of that ends whatever program had a window there.</summary>
internal static unsafe partial class LostDisplay
{
    private static Action _farewell = static () => { };

    /// <summary>Has something done first.</summary>
    public static void Expect(Action farewell)
    {
        if (!OperatingSystem.IsLinux()) return;
        _farewell = farewell;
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
        Log.Guard(_farewell, "end of the session");
        Environment.Exit(0);
        return 0;
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XSetIOErrorHandler")]
    private static partial nint SetHandler(delegate* unmanaged[Cdecl]<nint, int> handler);
}
