using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Eightfold.EndToEnd;

/// <summary>
/// Invisible X display with a mouse and a keyboard. Input passes through the system as from real devices, without
/// disturbing the user of the machine.
/// </summary>
internal sealed partial class VirtualScreen : IDisposable
{
    private const uint LeftButton = 1;

    private readonly Process _server;
    private nint _display;

    public VirtualScreen(int width, int height)
    {
        // Xvfb prints its display number when it is ready, and ends with its last client. Key repeat is off, as a few
        // frames on a busy machine would be long enough to trigger it.
        string[] options = ["-displayfd", "1", "-r", "-screen", "0", $"{width}x{height}x24", "-nolisten", "tcp", "-terminate"];
        _server = Process.Start(new ProcessStartInfo("Xvfb", options) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        Name = $":{_server.StandardOutput.ReadLine()}";
        _display = XOpenDisplay(Name);
        if (_display == 0) throw new InvalidOperationException($"there is no display {Name}: {_server.StandardError.ReadToEnd()}");
    }

    /// <summary>Value for the environment variable DISPLAY.</summary>
    public string Name { get; }

    public void MoveMouse(int x, int y)
    {
        XTestFakeMotionEvent(_display, 0, x, y, 0);
        Flush();
    }

    public void SetMouseButton(bool isDown)
    {
        XTestFakeButtonEvent(_display, LeftButton, isDown, 0);
        Flush();
    }

    /// <param name="key">X name of the key: "Escape", "Return", "a".</param>
    public void SetKey(string key, bool isDown)
    {
        var code = XKeysymToKeycode(_display, XStringToKeysym(key));
        if (code == 0) throw new ArgumentException($"there is no key {key}");
        XTestFakeKeyEvent(_display, code, isDown, 0);
        Flush();
    }

    /// <summary>Grabs or releases the keyboard, like a program that changes the volume. During the grab, no other program gets key events.</summary>
    public void GrabKeyboard(bool isGrabbed)
    {
        _ = isGrabbed ? XGrabKeyboard(_display, XDefaultRootWindow(_display), false, 1, 1, 0) : XUngrabKeyboard(_display, 0);
        Flush();
    }

    /// <summary>Tells the focused window that it is minimised, like a window manager.</summary>
    public void Minimise()
    {
        _ = XGetInputFocus(_display, out var window, out _);
        var state = XInternAtom(_display, "WM_STATE", false);
        _ = XChangeProperty(_display, window, state, state, 32, 0, [3, 0], 2);
        Flush();
    }

    /// <summary>Ends the display without warning its programs, like the end of a desktop session.</summary>
    public void Shutdown()
    {
        XCloseDisplay(_display);
        _display = 0;
        _server.Kill();
    }

    public void Dispose()
    {
        if (_display != 0) XCloseDisplay(_display);
        if (!_server.WaitForExit(TimeSpan.FromSeconds(2))) _server.Kill();
        _server.Dispose();
    }

    /// <summary>Waits until the program has received the input. The first reply may arrive before that, the second one only afterwards.</summary>
    private void Flush()
    {
        XSync(_display, false);
        XSync(_display, false);
    }

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XOpenDisplay(string name);

    [LibraryImport("libX11.so.6")]
    private static partial int XCloseDisplay(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XSync(nint display, [MarshalAs(UnmanagedType.Bool)] bool discard);

    [LibraryImport("libX11.so.6")]
    private static partial nuint XDefaultRootWindow(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XGrabKeyboard(
        nint display, nuint window, [MarshalAs(UnmanagedType.Bool)] bool ownerEvents, int pointerMode, int keyboardMode, nuint time);

    [LibraryImport("libX11.so.6")]
    private static partial int XUngrabKeyboard(nint display, nuint time);

    [LibraryImport("libX11.so.6")]
    private static partial int XGetInputFocus(nint display, out nuint window, out int next);

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nuint XInternAtom(nint display, string name, [MarshalAs(UnmanagedType.Bool)] bool onlyIfKnown);

    [LibraryImport("libX11.so.6")]
    private static partial int XChangeProperty(nint display, nuint window, nuint property, nuint type, int bits, int mode, nint[] values, int count);

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nuint XStringToKeysym(string name);

    [LibraryImport("libX11.so.6")]
    private static partial byte XKeysymToKeycode(nint display, nuint symbol);

    [LibraryImport("libXtst.so.6")]
    private static partial int XTestFakeMotionEvent(nint display, int screen, int x, int y, nuint delay);

    [LibraryImport("libXtst.so.6")]
    private static partial int XTestFakeButtonEvent(nint display, uint button, [MarshalAs(UnmanagedType.Bool)] bool isDown, nuint delay);

    [LibraryImport("libXtst.so.6")]
    private static partial int XTestFakeKeyEvent(nint display, uint code, [MarshalAs(UnmanagedType.Bool)] bool isDown, nuint delay);
}
