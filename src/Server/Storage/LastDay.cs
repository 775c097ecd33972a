using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>The day of the account's latest request.</summary>
[StoredAs("LastDay")]
public sealed class LastDay
{
    /// <summary>1 January 1970 was a Thursday, and weeks begin on Monday.</summary>
    private const int WeekdayOffset = 3;

    /// <summary>Days since 1970, in UTC.</summary>
    [JsonProperty("0")]
    public long Day { get; set; }

    /// <summary>
    /// Latest day before <see cref="Day"/>. After a clock that was behind has been corrected, the passed days are
    /// counted from here.
    /// </summary>
    [JsonProperty("1")]
    public long LatestPreviousDay { get; set; }

    /// <summary>
    /// Days since the player's previous day online, at least 1. Set when a day begins, and not stored: 0 after a restart
    /// of the server.
    /// </summary>
    [JsonIgnore]
    public long DaysPassed { get; private set; }

    /// <summary>Number of Mondays since the player's previous day online. Not stored either.</summary>
    [JsonIgnore]
    public long NewWeeks { get; private set; }

    [JsonIgnore]
    public bool IsNewWeek => NewWeeks > 0;

    /// <summary>
    /// Returns how many of the <see cref="DaysPassed"/> were before an end time; 0 or less if the player has been
    /// online since then.
    /// </summary>
    public long DaysPassedBefore(long end) => DaysPassed - Math.Max(0, Day - (end - 1) / TimeHelper.SecondsInDay);

    /// <summary>Whether a new day has begun. If the clock is set back by up to a day, no day is repeated.</summary>
    internal bool IsNewDay(long today) => today > Day || today < Day - 1;

    internal void Begin(long today)
    {
        LatestPreviousDay = Math.Max(LatestPreviousDay, Day);
        var previousDay = today > LatestPreviousDay ? LatestPreviousDay : Day;
        (DaysPassed, NewWeeks) = (Math.Max(1, today - previousDay), Math.Max(0, GetWeek(today) - GetWeek(previousDay)));
        Day = today;
    }

    private static long GetWeek(long day) => (day + WeekdayOffset) / TimeHelper.DaysInWeek;
}
