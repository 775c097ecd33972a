namespace Eightfold;

/// <summary>The device's clock. The handshake uses it if the server hasn't sent a time.</summary>
public static class TimeManager
{
    /// <summary>Returns the device's local time as seconds since 1970, as if it were UTC.</summary>
    public static long GetLocalTimeSeconds() => (long)(DateTime.Now - DateTime.UnixEpoch).TotalSeconds;
}
