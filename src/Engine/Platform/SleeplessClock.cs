using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Eightfold.Engine;

/// <summary>Time that passes also while the machine sleeps: on Linux the usual clock of a program stands still then.</summary>
internal static partial class SleeplessClock
{
    /// <summary>CLOCK_BOOTTIME.</summary>
    private const int SinceBoot = 7;

    /// <summary>From some moment on; nobody can set it.</summary>
    public static double Seconds => OperatingSystem.IsLinux() && Read(SinceBoot, out var time) == 0
        ? time.Seconds + time.Nanoseconds / 1e9
        : Stopwatch.GetElapsedTime(0).TotalSeconds;

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int Read(int clock, out TimeSpec time);

    [StructLayout(LayoutKind.Sequential)]
    private readonly struct TimeSpec
    {
        public readonly nint Seconds;
        public readonly nint Nanoseconds;
    }
}
