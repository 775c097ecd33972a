using System.Globalization;
using System.Numerics;

namespace Eightfold;

/// <summary>Formats numbers and times for the player, and provides a few common texts.</summary>
public static partial class UtilityGame
{
    public static string ComingSoonText => TextKeys.FEATURE_IS_COMING_SOON.Localize();

    public static string WeeklyShopUnlockText => TextKeys.WEEKLY_SHOP_UNLOCK.Localize();

    public static string TrialBossUnlockText => TextKeys.TRIAL_BOSS_UNLOCK.Localize();

    public static string ArenaUnlockText => TextKeys.ARENA_UNLOCK.Localize();

    public static string FullBagText => TextKeys.NOTIFICATION_FULL_BAG.Localize();

    public static string GetMapName(int mapId) => Localize.GetLocalizedString($"map_name_{mapId}");

    public static string GetDifficultyName(DifficultyLevel difficulty) => difficulty switch
    {
        DifficultyLevel.Hard => TextKeys.HARD.Localize(),
        DifficultyLevel.Nightmare => TextKeys.NIGHTMARE.Localize(),
        _ => TextKeys.NORMAL.Localize(),
    };

    /// <summary>Replaces placeholders such as "{0}". If the format is invalid, logs an error and returns it unchanged.</summary>
    public static string Format(string format, params ReadOnlySpan<object?> args)
    {
        try
        {
            return string.Format(Text.Culture, format, args);
        }
        catch (FormatException error)
        {
            Log.Error($"Format: {format} Error: {error.Message}");
            return format;
        }
    }

    /// <summary>Replaces the decimal point of a number from a table by the separator of the player's language.</summary>
    public static string LocalizeNumber(string number) => number.Replace(".", Text.Culture.NumberFormat.NumberDecimalSeparator);

    /// <summary>Abbreviates a number, with decimals: 9,999, 12.50K, 3M.</summary>
    public static string AbbreviateWithDecimals(float num)
    {
        if (num < 10_000) return num.Format();
        num /= 1000;
        if (num < 1000) return Short(num) + "K";
        num /= 1000;
        if (num < 10_000) return Short(num) + "M";
        num /= 1000;
        if (num < 10_000) return Short(num) + "B";
        return (num / 1000).ToString("N2", Text.Culture) + "T";

        static string Short(float num) => num.ToString(float.IsInteger(num) ? "N0" : "N2", Text.Culture);
    }

    /// <summary>Wraps a text in a rich-text colour tag.</summary>
    public static string WithColorTag(string text, string hexColor) => $"<color=#{hexColor}>{text}</color>";

    /// <summary>Capitalises every word.</summary>
    public static string ToTitleCase(string input) => CultureInfo.CurrentCulture.TextInfo.ToTitleCase(input);

    /// <summary>Formats as "hh:mm:ss". Hours continue past a day: "100:00:00".</summary>
    public static string FormatHours(TimeSpan timeSpan) =>
        $"{(int)timeSpan.TotalHours:D2}:{timeSpan.Minutes:D2}:{timeSpan.Seconds:D2}";

    /// <summary>Formats the remaining time in its two largest units: "01 day 02 hour".</summary>
    /// <param name="omitsUnits">Omits the names of the units: "01:02".</param>
    /// <param name="onlyLargestUnit">Uses only the largest unit.</param>
    public static string FormatDuration(long remainTime, bool omitsUnits, bool onlyLargestUnit)
    {
        var time = TimeSpan.FromSeconds(remainTime);
        var (large, small, largeUnit, smallUnit) = time switch
        {
            { Days: > 0 } => (time.Days, time.Hours, TextKeys.DAY, TextKeys.HOUR),
            { Hours: > 0 } => (time.Hours, time.Minutes, TextKeys.HOUR, TextKeys.MINUTE),
            _ => (time.Minutes, time.Seconds, TextKeys.MINUTE, TextKeys.SECOND),
        };
        return (onlyLargestUnit, omitsUnits) switch
        {
            (true, true) => $"{large:D2}",
            (true, false) => $"{large:D2} {largeUnit.Localize()}",
            (false, true) => $"{large:D2}:{small:D2}",
            (false, false) => $"{large:D2} {largeUnit.Localize()} {small:D2} {smallUnit.Localize()}",
        };
    }

    public static DateTime UnixTimeStampToDateTime(long unixTimeStampInSeconds, bool toLocalTime = false)
    {
        var date = TimeHelper.ToDate(unixTimeStampInSeconds);
        return toLocalTime ? date.ToLocalTime() : date;
    }

    /// <summary>Formats the date as the device's locale does.</summary>
    public static string ConvertTimeStampToShortDateString(long timeStamp) => TimeHelper.ToDate(timeStamp).ToString("d", Text.Culture);

    /// <summary>Converts Unix seconds, including fractions.</summary>
    public static DateTime ConvertFromUnixTimestamp(double timestamp) => DateTime.UnixEpoch.AddSeconds(timestamp);

    /// <summary>Converts to whole Unix seconds. Local dates are converted to UTC first.</summary>
    public static double ConvertToUnixTimestamp(DateTime date) => Math.Floor((date.ToUniversalTime() - DateTime.UnixEpoch).TotalSeconds);

    /// <summary>
    /// Parses the day of an HTTP date such as "Wed, 23 Dec 2026 12:00:00 GMT", without the time. Returns the current
    /// time if it's invalid.
    /// </summary>
    public static DateTime ParseHttpDate(string timeString) =>
        timeString.Split(' ') is [_, var day, var month, var year, ..]
        && DateTime.TryParse($"{year}-{month}-{day}", CultureInfo.InvariantCulture, out var date) ? date : DateTime.Now;

    /// <summary>Parses two numbers with a separator between them. If there aren't exactly two, returns the first one and 0.</summary>
    /// <exception cref="FormatException">A part isn't a number.</exception>
    public static Vector2 ParseVector2(string content, char separator)
    {
        var parts = content.Trim().Split(separator);
        return new Vector2(Number(parts[0]), parts.Length == 2 ? Number(parts[1]) : 0);

        static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
    }

    /// <summary>Whether an hour is between two others, both exclusive. The range may span midnight.</summary>
    public static bool IsHourInRange(int hour, int minHour, int maxHour) =>
        minHour > maxHour ? hour > minHour || hour < maxHour : hour > minHour && hour < maxHour;
}
