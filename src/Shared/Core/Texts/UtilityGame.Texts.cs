using System.Globalization;
using System.Numerics;

namespace Eightfold;

/// <summary>Numbers and times as the player reads them, and a few texts that many need.</summary>
public static partial class UtilityGame
{
    public static string NotificationComingSoon => Keys.FEATURE_IS_COMING_SOON.Localize();

    public static string UnlockWeeklyShop => Keys.WEEKLY_SHOP_UNLOCK.Localize();

    public static string UnlockTrialBoss => Keys.TRIAL_BOSS_UNLOCK.Localize();

    public static string UnlockArena => Keys.ARENA_UNLOCK.Localize();

    public static string NotificationFullBag => Keys.NOTIFICATION_FULL_BAG.Localize();

    public static string GetMapName(int mapId) => Localize.GetLocalizedString($"map_name_{mapId}");

    public static string GetLocalizeTypeLevelMap(DifficultLevel typeMap) => typeMap switch
    {
        DifficultLevel.Hard => Keys.HARD.Localize(),
        DifficultLevel.Nightmare => Keys.NIGHTMARE.Localize(),
        _ => Keys.NORMAL.Localize(),
    };

    /// <summary>Fills in "{0}" and the like. A text that can't be filled is told and comes back as it is.</summary>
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

    /// <summary>A count in few characters: 9,999, 12.50K, 3M.</summary>
    public static string ConvertKMT(float num)
    {
        if (num < 10_000) return num.InFull();
        num /= 1000;
        if (num < 1000) return Short(num) + "K";
        num /= 1000;
        if (num < 10_000) return Short(num) + "M";
        num /= 1000;
        if (num < 10_000) return Short(num) + "B";
        return (num / 1000).ToString("N2", Text.Culture) + "T";

        static string Short(float num) => num.ToString(float.IsInteger(num) ? "N0" : "N2", Text.Culture);
    }

    /// <summary>In rich text.</summary>
    public static string SetColorString(string inputValue, string hexColorStr) => $"<color=#{hexColorStr}>{inputValue}</color>";

    /// <summary>Every word with a capital.</summary>
    public static string ToCamelCase(string input) => CultureInfo.CurrentCulture.TextInfo.ToTitleCase(input);

    /// <summary>"100:00:00": the hours go on past a day.</summary>
    public static string TimeSpanToString(TimeSpan timeSpan) =>
        $"{(int)timeSpan.TotalHours:D2}:{timeSpan.Minutes:D2}:{timeSpan.Seconds:D2}";

    /// <summary>What remains, in its two largest units: "01 day 02 hour".</summary>
    /// <param name="numberMode">Without their names: "01:02".</param>
    /// <param name="singleValue">Only the largest.</param>
    public static string GetTimeAmountString(long remainTime, bool numberMode, bool singleValue)
    {
        var time = TimeSpan.FromSeconds(remainTime);
        var (large, small, largeUnit, smallUnit) = time switch
        {
            { Days: > 0 } => (time.Days, time.Hours, Keys.DAY, Keys.HOUR),
            { Hours: > 0 } => (time.Hours, time.Minutes, Keys.HOUR, Keys.MINUTE),
            _ => (time.Minutes, time.Seconds, Keys.MINUTE, Keys.SECOND),
        };
        return (singleValue, numberMode) switch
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

    /// <summary>The day as the device writes it.</summary>
    public static string ConvertTimeStampToShortDateString(long timeStamp) => TimeHelper.ToDate(timeStamp).ToString("d", Text.Culture);

    /// <summary>Unix seconds with their fractions.</summary>
    public static DateTime ConvertFromUnixTimestamp(double timestamp) => DateTime.UnixEpoch.AddSeconds(timestamp);

    /// <summary>Whole Unix seconds; a local date counts as what it is in UTC.</summary>
    public static double ConvertToUnixTimestamp(DateTime date) => Math.Floor((date.ToUniversalTime() - DateTime.UnixEpoch).TotalSeconds);

    /// <summary>The day of "Wed, 23 Dec 2026 12:00:00 GMT", as web servers write it; now when it can't be read.</summary>
    public static DateTime GetTimeFromString(string timeString) =>
        timeString.Split(' ') is [_, var day, var month, var year, ..]
        && DateTime.TryParse($"{year}-{month}-{day}", CultureInfo.InvariantCulture, out var date) ? date : DateTime.Now;

    /// <summary>Two numbers with a separator between them; any other count gives the first and 0.</summary>
    /// <exception cref="FormatException">A part is no number.</exception>
    public static Vector2 ReadValVector2(string content, char key)
    {
        var parts = content.Trim().Split(key);
        return new Vector2(Number(parts[0]), parts.Length == 2 ? Number(parts[1]) : 0);

        static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
    }

    /// <summary>Whether an hour lies between two others, past midnight too; the two themselves don't count.</summary>
    public static bool CheckTargetHourInRange(int targetHour, int minHour, int maxHour) =>
        minHour > maxHour ? targetHour > minHour || targetHour < maxHour : targetHour > minHour && targetHour < maxHour;
}
