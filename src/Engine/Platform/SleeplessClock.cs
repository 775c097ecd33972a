using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Eightfold.Engine;

/// <summary>Time that passes also while the machine sleeps: except on Windows, the usual clock of a program stands still then.</summary>
internal static partial class SleeplessClock
{
    /// <summary>Linux calls it CLOCK_BOOTTIME, macOS CLOCK_MONOTONIC.</summary>
    private static readonly int SinceBoot = OperatingSystem.IsMacOS() ? 6 : 7;

    /// <summary>From some moment on; nobody can set it.</summary>
    public static double Seconds => !OperatingSystem.IsWindows() && Read(SinceBoot, out var time) == 0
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
