using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Eightfold.Engine;

/// <summary>Subscribes to Windows messages that the graphics library doesn't expose.</summary>
internal static unsafe partial class WindowMessages
{
    private const int WindowProcedure = -4;

    private static readonly Dictionary<uint, Action<nint>> Handlers = [];

    private static nint _libraryProcedure;

    /// <summary>Must be called when the window has opened. Does nothing on other systems.</summary>
    /// <param name="handler">Called after the library has handled the message, with its first parameter.</param>
    public static void Subscribe(uint message, Action<nint> handler)
    {
        if (!OperatingSystem.IsWindows()) return;
        Handlers[message] = handler;
        if (_libraryProcedure == 0) _libraryProcedure = SetProcedure((nint)Raylib.GetWindowHandle(), WindowProcedure, &OnMessage);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvStdcall)])]
    private static nint OnMessage(nint window, uint message, nint wParam, nint lParam)
    {
        var result = CallProcedure(_libraryProcedure, window, message, wParam, lParam);
        if (Handlers.TryGetValue(message, out var handler)) handler(wParam);
        return result;
    }

    [LibraryImport("user32.dll", EntryPoint = "SetWindowLongPtrW")]
    private static partial nint SetProcedure(nint window, int index, delegate* unmanaged[Stdcall]<nint, uint, nint, nint, nint> listener);

    [LibraryImport("user32.dll", EntryPoint = "CallWindowProcW")]
    private static partial nint CallProcedure(nint listener, nint window, uint message, nint wParam, nint lParam);
}
