using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Eightfold.Engine.Tests.Drawing;

/// <summary>A screen that nobody sees, for tests that open a real window. Elsewhere than on Linux the real one is used.</summary>
public sealed partial class VirtualScreen : IDisposable
{
    private readonly Process? _server;

    public VirtualScreen()
    {
        if (!OperatingSystem.IsLinux()) return;
        var start = new ProcessStartInfo("Xvfb", "-displayfd 1 -screen 0 1920x1080x24 -nolisten tcp")
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        _server = Process.Start(start)!;
        _server.BeginErrorReadLine();
        var number = _server.StandardOutput.ReadLine() ?? throw new InvalidOperationException("Xvfb didn't start");
        // The window's library asks the C runtime, which doesn't see the variables of .NET.
        SetVariable("DISPLAY", ":" + number, 1);
    }

    public void Dispose()
    {
        _server?.Kill();
        _server?.Dispose();
    }

    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetVariable(string name, string value, int overwrite);
}
