namespace Eightfold;

/// <summary>Countdown in hours, minutes and seconds, which the caller advances each second.</summary>
public sealed class Countdown(int hour, int min, int sec)
{
    public int Hours { get; private set; } = hour;

    public int Minutes { get; private set; } = min;

    public int Seconds { get; private set; } = sec;

    /// <summary>Advances the countdown by a second.</summary>
    public void AdvanceSecond()
    {
        if (--Seconds >= 0) return;
        Seconds = 59;
        if (--Minutes >= 0 || Hours <= 0) return;
        Minutes = 59;
        Hours--;
    }

    /// <summary>Whether the countdown has passed 0.</summary>
    public bool IsFinished() => Hours < 0 || Minutes < 0 || Seconds < 0;

    public int GetTotalSeconds() => Hours * 3600 + Minutes * 60 + Seconds;
}
