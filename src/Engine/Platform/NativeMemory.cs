using System.Runtime.InteropServices;

namespace Eightfold.Engine;

/// <summary>
/// Configures how the C library handles freed memory. Rasterising sprites needs a lot of memory for a short time. By
/// default, the library would keep it, spread over as many heaps as there are threads.
/// </summary>
internal static partial class NativeMemory
{
    private const int MmapThreshold = -3, MaxArenas = -8;

    /// <summary>Must be called before anything is rasterised.</summary>
    public static void ReturnFreedMemory()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            // Larger allocations come directly from the system, and are returned to it when they're freed.
            _ = SetOption(MmapThreshold, 256 * 1024);
            _ = SetOption(MaxArenas, 4);
        }
        catch (Exception error) when (error is EntryPointNotFoundException or DllNotFoundException)
        {
            // Other C libraries don't have this problem.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
