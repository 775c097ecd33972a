namespace Eightfold;

/// <summary>Regenerates a currency over time, up to a maximum.</summary>
public static class Regeneration
{
    /// <param name="lastTime">Time of the last step. An interval that has begun since then still counts.</param>
    /// <returns>Amount that has regenerated, and the new time of the last step.</returns>
    public static (long Gained, long Time) Calculate(long now, long lastTime, long current, long max, int interval, int amount)
    {
        // The clock was ahead and has been corrected: the player doesn't have to wait for the difference.
        if (now < lastTime) return (0, now);
        var steps = interval > 0 ? (now - lastTime) / interval : 0;
        if (steps < 1) return (0, lastTime);
        // A full currency gains nothing, but its time goes on.
        return (Math.Clamp(steps * amount, 0, Math.Max(0, max - current)), lastTime + steps * interval);
    }
}
