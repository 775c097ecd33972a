namespace Eightfold;

/// <summary>The device's own clock, as the handshake sends it.</summary>
public static class TimeManager
{
    /// <summary>The local wall clock in seconds since 1970, read as if it were UTC.</summary>
    public static long GetCurrentTimeSecond() => (long)(DateTime.Now - DateTime.UnixEpoch).TotalSeconds;
}
