namespace Eightfold;

/// <summary>With each day other events run. Whoever is in the hub then hears of them there.</summary>
public sealed class CalendarClock : SceneComponent
{
    /// <summary>The clocks of client and server needn't agree to the second.</summary>
    private const int Grace = 2;

    private long _day;

    private static long Today => (GameManager.GetCurrentTime() - Grace) / TimeHelper.SecondsInDay;

    protected override void OnActivated()
    {
        _day = Today;
        Every(1, Look);
    }

    private void Look()
    {
        if (Today <= _day) return;
        _day = Today;
        // How the player stands in them is asked with it.
        AccountDataHandler.GetPlayerData(PlayerDataType.EVENT_TIME);
    }
}
