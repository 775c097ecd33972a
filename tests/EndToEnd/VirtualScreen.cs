using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Eightfold.EndToEnd;

/// <summary>
/// A display that nobody sees, with a mouse and a keyboard that tests can use: what they press passes through the system
/// as from a real device. Having its own, a test never gets in the way of whoever sits at the machine.
/// </summary>
internal sealed partial class VirtualScreen : IDisposable
{
    private const uint LeftButton = 1;

    private readonly Process _server;
    private nint _display;

    public VirtualScreen(int width, int height)
    {
        // It tells its number as soon as it can be used, and ends with its last client. Keys don't repeat: on a busy machine
        // a few frames would be long enough for that.
        string[] options = ["-displayfd", "1", "-r", "-screen", "0", $"{width}x{height}x24", "-nolisten", "tcp", "-terminate"];
        _server = Process.Start(new ProcessStartInfo("Xvfb", options) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        Name = $":{_server.StandardOutput.ReadLine()}";
        _display = XOpenDisplay(Name);
        if (_display == 0) throw new InvalidOperationException($"there is no display {Name}: {_server.StandardError.ReadToEnd()}");
    }

    /// <summary>For the variable DISPLAY.</summary>
    public string Name { get; }

    public void MoveMouse(int x, int y)
    {
        XTestFakeMotionEvent(_display, 0, x, y, 0);
        Deliver();
    }

    public void HoldMouse(bool down)
    {
        XTestFakeButtonEvent(_display, LeftButton, down, 0);
        Deliver();
    }

    /// <param name="key">As X calls it: "Escape", "Return", "a".</param>
    public void Hold(string key, bool down)
    {
        var code = XKeysymToKeycode(_display, XStringToKeysym(key));
        if (code == 0) throw new ArgumentException($"there is no key {key}");
        XTestFakeKeyEvent(_display, code, down, 0);
        Deliver();
    }

    /// <summary>As a program does that changes the volume: until it has ended with that, only it hears of keys.</summary>
    public void TakeKeyboard(bool taken)
    {
        _ = taken ? XGrabKeyboard(_display, XDefaultRootWindow(_display), false, 1, 1, 0) : XUngrabKeyboard(_display, 0);
        Deliver();
    }

    /// <summary>Tells the window in front that it is minimised, as the system does.</summary>
    public void Minimise()
    {
        _ = XGetInputFocus(_display, out var window, out _);
        var state = XInternAtom(_display, "WM_STATE", false);
        _ = XChangeProperty(_display, window, state, state, 32, 0, [3, 0], 2);
        Deliver();
    }

    /// <summary>As when a session ends: programs aren't asked.</summary>
    public void TakeAway()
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

    /// <summary>The first answer may come before the program has heard of what was pressed, the second one only after that.</summary>
    private void Deliver()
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
    private static partial int XTestFakeButtonEvent(nint display, uint button, [MarshalAs(UnmanagedType.Bool)] bool down, nuint delay);

    [LibraryImport("libXtst.so.6")]
    private static partial int XTestFakeKeyEvent(nint display, uint code, [MarshalAs(UnmanagedType.Bool)] bool down, nuint delay);
}
