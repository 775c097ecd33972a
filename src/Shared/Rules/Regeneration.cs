namespace Eightfold;

/// <summary>How what was spent comes back by itself, up to a most.</summary>
public static class Regeneration
{
    /// <param name="since">When it last grew; the rest of an interval is kept.</param>
    /// <returns>What comes back until now, and the new time.</returns>
    public static (long Gained, long Time) Until(long now, long since, long held, long most, int interval, int step)
    {
        // A clock that was ahead and is put right keeps nobody waiting for the time that it had made up.
        if (now < since) return (0, now);
        var steps = interval > 0 ? (now - since) / interval : 0;
        if (steps < 1) return (0, since);
        // What is full gains nothing, and its clock goes on.
        return (Math.Clamp(steps * step, 0, Math.Max(0, most - held)), since + steps * interval);
    }
}
