using System.Globalization;

namespace Eightfold;

/// <summary>How far a download is, in words.</summary>
public static class DownloadHelper
{
    private const double Kilo = 1024;

    private static readonly string[] Units = ["B", "KB", "MB"];

    /// <summary>"42%".</summary>
    public static string GetProgressPercent(float fraction) => $"{(int)(fraction * 100)}%";

    /// <summary>"1.25MB/3.00MB".</summary>
    public static string GetProgress(ulong downloaded, ulong total) => $"{In(total, downloaded)}/{In(total, total)}";

    /// <summary>Megabytes with two decimals, the rest cut off.</summary>
    public static float GetMBNormalize(ulong size) => (long)(size / (Kilo * Kilo / 100)) / 100f;

    /// <summary>A size in the unit that suits the total.</summary>
    private static string In(ulong total, ulong size)
    {
        var unit = total < Kilo ? 0 : total < Kilo * Kilo ? 1 : 2;
        return (size / Math.Pow(Kilo, unit)).ToString("0.00", CultureInfo.InvariantCulture) + Units[unit];
    }
}
