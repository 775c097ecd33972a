namespace Eightfold;

/// <summary>Formats download sizes and progress for players and analytics.</summary>
public static class DownloadHelper
{
    private const double HundredthOfMegabyte = 1024 * 1024 / 100.0;

    /// <summary>Formats a fraction as a percentage, for example "42%".</summary>
    public static string FormatPercent(float fraction) => $"{(int)(fraction * 100)}%";

    /// <summary>Converts bytes to megabytes, truncated to two decimals.</summary>
    public static float ToMegabytes(ulong size) => (long)(size / HundredthOfMegabyte) / 100f;
}
