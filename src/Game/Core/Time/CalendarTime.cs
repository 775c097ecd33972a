namespace Eightfold;

/// <summary>Calendar date and time of day.</summary>
public readonly record struct CalendarTime(int Day, int Month, int Year, int Minutes, int Hours, int Second);

/// <summary>The same date and time as <see cref="CalendarTime"/>, with abbreviated member names for compact JSON.</summary>
public readonly record struct CompactCalendarTime(int D, int Mo, int Y, int Mi, int H, int S)
{
    public CompactCalendarTime(CalendarTime time) : this(time.Day, time.Month, time.Year, time.Minutes, time.Hours, time.Second) { }
}
