namespace Eightfold;

/// <summary>Reloads the event schedule when a new day begins while the player is in the hub.</summary>
public sealed class EventDayRefresher : SceneComponent
{
    /// <summary>Allowance in seconds for the difference between the clocks of client and server.</summary>
    private const int ClockToleranceSeconds = 2;

    private long _day;

    private static long Today => (GameManager.GetCurrentTime() - ClockToleranceSeconds) / TimeHelper.SecondsInDay;

    protected override void OnActivated()
    {
        _day = Today;
        Every(1, CheckDay);
    }

    private void CheckDay()
    {
        if (Today <= _day) return;
        _day = Today;
        // The server sends the player's progress in the events along with the schedule.
        AccountDataHandler.RequestParts(PlayerDataType.EVENT_TIME);
    }
}
