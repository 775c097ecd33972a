using System.Runtime.InteropServices;

namespace Eightfold.Engine;

/// <summary>
/// What the C library does with memory that is free again. Pictures take much for a moment while they are painted; by
/// itself it would keep all of that, spread over as many heaps as there are threads.
/// </summary>
internal static partial class NativeMemory
{
    private const int LeastMapped = -3, MostHeaps = -8;

    /// <summary>To be called before anything is painted.</summary>
    public static void ReturnWhatIsFree()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            // Larger pieces are the system's own, and go back to it at once.
            _ = SetOption(LeastMapped, 256 * 1024);
            _ = SetOption(MostHeaps, 4);
        }
        catch (Exception error) when (error is EntryPointNotFoundException or DllNotFoundException)
        {
            // Other libraries have no such habit.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
