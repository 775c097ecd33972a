namespace Eightfold;

/// <summary>Calendar date and time of day.</summary>
public readonly record struct TimeInGame(int Day, int Month, int Year, int Minutes, int Hours, int Second);

/// <summary>The same date and time as <see cref="TimeInGame"/>, with abbreviated member names for compact JSON.</summary>
public readonly record struct ShortTimeInGame(int D, int Mo, int Y, int Mi, int H, int S)
{
    public ShortTimeInGame(TimeInGame time) : this(time.Day, time.Month, time.Year, time.Minutes, time.Hours, time.Second) { }
}
