namespace Eightfold;

/// <summary>A moment as a player reads it.</summary>
public readonly record struct TimeInGame(int Day, int Month, int Year, int Minutes, int Hours, int Second);

/// <summary>The same under short names.</summary>
public readonly record struct ShortTimeInGame(int D, int Mo, int Y, int Mi, int H, int S)
{
    public ShortTimeInGame(TimeInGame time) : this(time.Day, time.Month, time.Year, time.Minutes, time.Hours, time.Second) { }
}
