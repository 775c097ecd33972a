using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Eightfold.Engine;

/// <summary>Monotonic clock that continues while the machine sleeps. <see cref="Stopwatch"/> only does so on Windows.</summary>
internal static partial class BootTimeClock
{
    /// <summary>Linux calls it CLOCK_BOOTTIME, macOS CLOCK_MONOTONIC.</summary>
    private static readonly int ClockId = OperatingSystem.IsMacOS() ? 6 : 7;

    /// <summary>Seconds since an arbitrary moment. Changes of the system time don't affect it.</summary>
    public static double Seconds => !OperatingSystem.IsWindows() && Read(ClockId, out var time) == 0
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
