using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>The day of the account's latest request.</summary>
[StoredAs("LastDay")]
public sealed class LastDay
{
    private const int DaysOfWeek = 7;

    /// <summary>1970 began on a Thursday, weeks begin on Monday.</summary>
    private const int FirstWeekday = 3;

    /// <summary>Since 1970, in UTC.</summary>
    [JsonProperty("0")]
    public long Day { get; set; }

    /// <summary>The latest one before it. When a clock that was behind is right again, days count from there.</summary>
    [JsonProperty("1")]
    public long Latest { get; set; }

    /// <summary>How many days it is after the one before; at least one.</summary>
    [JsonIgnore]
    public long Passed { get; private set; }

    /// <summary>How many Mondays there were since.</summary>
    [JsonIgnore]
    public long NewWeeks { get; private set; }

    [JsonIgnore]
    public bool IsNewWeek => NewWeeks > 0;

    /// <summary>How many of these days were over when something ended; none or less once he has been there since.</summary>
    public long PassedBefore(long end) => Passed - Math.Max(0, Day - (end - 1) / TimeHelper.SecondsInDay);

    /// <summary>A clock that is put back a little repeats no day.</summary>
    internal bool IsOver(long today) => today > Day || today < Day - 1;

    internal void Begin(long today)
    {
        Latest = Math.Max(Latest, Day);
        (Passed, NewWeeks) = (Math.Max(1, today - (today > Latest ? Latest : Day)), Math.Max(0, Week(today) - Week(Day)));
        Day = today;
    }

    private static long Week(long day) => (day + FirstWeekday) / DaysOfWeek;
}
