namespace Eightfold;

/// <summary>Money that comes back by itself, up to a most: stamina and tickets. Both sides count alike.</summary>
public static class Regeneration
{
    /// <summary>Moves the clock of a currency on.</summary>
    /// <returns>What has come back, for the caller to add.</returns>
    public static long Take(PlayerBasicInfo info, MoneyType type, long now, long most, int interval, int step = 1)
    {
        var (gained, time) = Until(now, info.GetTimeRegen(type), info.GetMoney(type), most, interval, step);
        info.SetTimeRegen(type, time);
        return gained;
    }

    /// <param name="since">When it last grew; the rest of an interval is kept.</param>
    /// <returns>What comes back until now, and the new time.</returns>
    public static (long Gained, long Time) Until(long now, long since, long held, long most, int interval, int step)
    {
        var steps = interval > 0 ? (now - since) / interval : 0;
        if (steps < 1) return (0, since);
        // What is full gains nothing, and its clock goes on.
        return (Math.Clamp(steps * step, 0, Math.Max(0, most - held)), since + steps * interval);
    }
}
