using System.Globalization;

namespace Eightfold;

/// <summary>Converts between Unix seconds and dates, and formats durations. All dates are UTC.</summary>
public static class TimeHelper
{
    public const int SecondsInDay = 86400, DaysInWeek = 7;

    /// <summary>Whether a new week of an event has begun within the given number of days.</summary>
    public static bool IsNewWeek(int eventDay, int daysPassed) => eventDay / DaysInWeek != (eventDay - daysPassed) / DaysInWeek;

    public static long ToUnixSeconds(DateTime date) => (long)(date - DateTime.UnixEpoch).TotalSeconds;

    public static DateTime ToDate(long unixSeconds) => DateTime.UnixEpoch.AddSeconds(unixSeconds);

    /// <summary>Returns the last second of the given day.</summary>
    public static DateTime GetLastSecondOfDay(long unixSeconds) => ToDate(GetLastSecondOfDayTimestamp(unixSeconds));

    /// <inheritdoc cref="GetLastSecondOfDay"/>
    public static long GetLastSecondOfDayTimestamp(long unixSeconds) =>
        ToUnixSeconds(ToDate(unixSeconds).Date) + SecondsInDay - 1;

    /// <summary>Returns the beginning of the next Monday.</summary>
    public static long GetNextMonday(long unixSeconds) =>
        ToUnixSeconds(ToDate(unixSeconds).Date.AddDays(DaysInWeek - ((int)ToDate(unixSeconds).DayOfWeek + DaysInWeek - 1) % DaysInWeek));

    /// <summary>Returns the number of whole days since 1970.</summary>
    public static int ToUnixDays(DateTime date) => (int)(date - DateTime.UnixEpoch).TotalDays;

    public static (int Minutes, int Seconds) ToMinutesAndSeconds(int totalSecond) => (totalSecond / 60, totalSecond % 60);

    /// <summary>Formats as "hh:mm:ss", without whole days.</summary>
    public static string FormatTime(TimeSpan time) => time.ToString(@"hh\:mm\:ss", CultureInfo.InvariantCulture);

    /// <summary>Formats as "hh:mm:ss", preceded by the number of days if there are any.</summary>
    public static string FormatTime(long seconds) =>
        seconds < SecondsInDay
            ? FormatTime(TimeSpan.FromSeconds(seconds))
            : $"{seconds / SecondsInDay} {Localize.GetLocalizedString(TextKeys.DAY_ABBREVIATION)} {FormatTime(TimeSpan.FromSeconds(seconds))}";

    /// <summary>Writes a duration to a label as <see cref="FormatTime(long)"/> does, but without allocating.</summary>
    public static void WriteTimeSpan(this Text label, long seconds)
    {
        var (days, hours, minutes, secondsOfMinute) = (seconds / SecondsInDay, seconds / 3600 % 24, seconds / 60 % 60, seconds % 60);
        if (days > 0) label.Write($"{days} {Localize.GetLocalizedString(TextKeys.DAY_ABBREVIATION)} {hours:00}:{minutes:00}:{secondsOfMinute:00}");
        else label.Write($"{hours:00}:{minutes:00}:{secondsOfMinute:00}");
    }

    /// <summary>Formats as "mm:ss", without whole hours.</summary>
    public static string ToMinutesString(long seconds) =>
        TimeSpan.FromSeconds(seconds).ToString(@"mm\:ss", CultureInfo.InvariantCulture);

    /// <summary>Formats as "1d:01h:01m:01s".</summary>
    public static string ToFullDurationString(long seconds) =>
        TimeSpan.FromSeconds(seconds).ToString(@"d\d\:hh\h\:mm\m\:ss\s", CultureInfo.InvariantCulture);

    /// <summary>Formats a time of day as "01:30 PM".</summary>
    public static string To12HourString(TimeSpan timeOfDay) =>
        TimeOnly.FromTimeSpan(timeOfDay).ToString("hh:mm tt", CultureInfo.InvariantCulture);

    /// <summary>Formats the time since an event in its largest whole unit: "3 hours ago".</summary>
    public static string ToTimeAgoString(long seconds) => seconds switch
    {
        >= SecondsInDay => FormatAgo(TextKeys.DAY_AGO_FORMAT, seconds / SecondsInDay),
        >= 3600 => FormatAgo(TextKeys.HOURS_AGO_FORMAT, seconds / 3600),
        >= 60 => FormatAgo(TextKeys.MIN_AGO_FORMAT, seconds / 60),
        _ => FormatAgo(TextKeys.SECOND_AGO_FORMAT, seconds),
    };

    public static string WithColorTag(string origin, string colorHex) => UtilityGame.WithColorTag(origin, colorHex);

    private static string FormatAgo(string key, long count) => UtilityGame.Format(Localize.GetLocalizedString(key), count);
}
