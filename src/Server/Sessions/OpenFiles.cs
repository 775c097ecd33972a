using System.Runtime.InteropServices;

namespace Eightfold.Server;

/// <summary>The system's limit of open files, which include connections.</summary>
internal static partial class OpenFiles
{
    /// <summary>The number of <c>RLIMIT_NOFILE</c>, which differs between macOS and Linux.</summary>
    private static readonly int LimitId = OperatingSystem.IsMacOS() ? 8 : 7;

    /// <summary>Number of files that can still be opened.</summary>
    public static int AvailableCount => !OperatingSystem.IsWindows() && GetLimit(LimitId, out var limit) == 0
        ? (int)Math.Min((nuint)int.MaxValue, limit.Current) - Directory.GetFileSystemEntries("/dev/fd").Length
        : int.MaxValue;

    [LibraryImport("libc", EntryPoint = "getrlimit")]
    private static partial int GetLimit(int limitId, out FileLimit limit);

    [StructLayout(LayoutKind.Sequential)]
    private readonly struct FileLimit
    {
        public readonly nuint Current;
        public readonly nuint Maximum;
    }
}
