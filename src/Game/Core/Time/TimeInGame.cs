namespace Eightfold;

/// <summary>Calendar date and time of day.</summary>
public readonly record struct TimeInGame(int Day, int Month, int Year, int Minutes, int Hours, int Second);

/// <summary>Calendar date and time of day, with short member names.</summary>
public readonly record struct ShortTimeInGame(int D, int Mo, int Y, int Mi, int H, int S)
{
    public ShortTimeInGame(TimeInGame time) : this(time.Day, time.Month, time.Year, time.Minutes, time.Hours, time.Second) { }
}
