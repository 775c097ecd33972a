namespace Eightfold;

/// <summary>Regenerates a currency over time, up to a maximum.</summary>
public static class Regeneration
{
    /// <param name="lastTime">Time of the last regeneration step, and start of the current interval.</param>
    /// <returns>Amount that has regenerated, and the new start of the interval.</returns>
    public static (long Gained, long IntervalStart) Calculate(long now, long lastTime, long current, long max, int interval, int amount)
    {
        // The clock was ahead and has been corrected. Without this, the player would have to wait for the difference.
        if (now < lastTime) return (0, now);
        var steps = interval > 0 ? (now - lastTime) / interval : 0;
        if (steps < 1) return (0, lastTime);
        // A full currency gains nothing, but its intervals continue.
        return (Math.Clamp(steps * amount, 0, Math.Max(0, max - current)), lastTime + steps * interval);
    }
}
