namespace Eightfold;

/// <summary>How far a download is, as players and analytics read it.</summary>
public static class DownloadHelper
{
    private const double HundredthOfMegabyte = 1024 * 1024 / 100.0;

    /// <summary>"42%".</summary>
    public static string GetProgressPercent(float fraction) => $"{(int)(fraction * 100)}%";

    /// <summary>Megabytes with two decimals, the rest cut off.</summary>
    public static float GetMBNormalize(ulong size) => (long)(size / HundredthOfMegabyte) / 100f;
}
