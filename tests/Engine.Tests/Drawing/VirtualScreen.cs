using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Eightfold.Engine.Tests.Drawing;

/// <summary>Virtual display (Xvfb) for tests that open a window. On other systems than Linux, the real display is used.</summary>
public sealed partial class VirtualScreen : IDisposable
{
    private readonly Process? _server;

    public VirtualScreen()
    {
        if (!OperatingSystem.IsLinux()) return;
        var startInfo = new ProcessStartInfo("Xvfb", "-displayfd 1 -screen 0 1920x1080x24 -nolisten tcp")
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        _server = Process.Start(startInfo)!;
        _server.BeginErrorReadLine();
        var displayNumber = _server.StandardOutput.ReadLine() ?? throw new InvalidOperationException("Xvfb didn't start");
        // The windowing library reads the environment of the C runtime, which .NET's own methods don't change.
        SetEnvironmentVariable("DISPLAY", ":" + displayNumber, 1);
    }

    public void Dispose()
    {
        _server?.Kill();
        _server?.Dispose();
    }

    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetEnvironmentVariable(string name, string value, int overwrite);
}
