namespace Eightfold;

/// <summary>Countdown in hours, minutes and seconds, which the caller advances each second.</summary>
public sealed class TimeCoolDown(int hour, int min, int sec)
{
    public int Hours { get; private set; } = hour;

    public int Minute { get; private set; } = min;

    public int Second { get; private set; } = sec;

    /// <summary>Advances the countdown by a second.</summary>
    public void CoolDownSec()
    {
        if (--Second >= 0) return;
        Second = 59;
        if (--Minute >= 0 || Hours <= 0) return;
        Minute = 59;
        Hours--;
    }

    /// <summary>Whether the countdown has passed 0.</summary>
    public bool IsFinishCount() => Hours < 0 || Minute < 0 || Second < 0;

    public int GetSecondTime() => Hours * 3600 + Minute * 60 + Second;
}
