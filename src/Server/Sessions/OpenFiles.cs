using System.Runtime.InteropServices;

namespace Eightfold.Server;

/// <summary>The system lets a program have only so many files open at once, connections included.</summary>
internal static partial class OpenFiles
{
    /// <summary>How Linux calls the limit, and macOS.</summary>
    private static readonly int Limit = OperatingSystem.IsMacOS() ? 8 : 7;

    /// <summary>How many more there can be now.</summary>
    public static int Left => !OperatingSystem.IsWindows() && Read(Limit, out var most) == 0
        ? (int)Math.Min((nuint)int.MaxValue, most.Now) - Directory.GetFileSystemEntries("/dev/fd").Length
        : int.MaxValue;

    [LibraryImport("libc", EntryPoint = "getrlimit")]
    private static partial int Read(int what, out Most most);

    [StructLayout(LayoutKind.Sequential)]
    private readonly struct Most
    {
        public readonly nuint Now;
        public readonly nuint Ever;
    }
}
