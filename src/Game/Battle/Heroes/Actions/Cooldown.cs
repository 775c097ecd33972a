namespace Eightfold;

/// <summary>Cooldown of an action, measured from its last use.</summary>
public struct Cooldown()
{
    /// <summary>Tolerance in seconds for rounding errors in summed frame times.</summary>
    private const double ToleranceSeconds = 1e-6;

    private double _lastUseTime = double.NegativeInfinity;

    public void Begin() => _lastUseTime = World.Time.Now;

    /// <summary>Ends the cooldown at once.</summary>
    public void End() => _lastUseTime = double.NegativeInfinity;

    /// <summary>Lengthens the cooldown. Negative values shorten it.</summary>
    public void Extend(float seconds) => _lastUseTime += seconds;

    /// <summary>Returns the remaining seconds. The result is 0 only if the cooldown is over.</summary>
    public readonly float GetRemaining(float lengthSeconds) =>
        IsOver(lengthSeconds) ? 0 : (float)Math.Max(ToleranceSeconds, _lastUseTime + lengthSeconds - World.Time.Now);

    /// <summary>Whether more seconds than the length have passed since the last use. After exactly that time, the cooldown isn't over yet.</summary>
    public readonly bool IsOver(float lengthSeconds) => World.Time.Now - _lastUseTime > lengthSeconds + ToleranceSeconds;
}
