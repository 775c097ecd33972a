namespace Eightfold;

/// <summary>The program as a whole: its pause and its end.</summary>
public static class GameApp
{
    private const string PauseRequest = "pause";
    private const string GameRequest = "game";

    private static string? _advertisingId;

    /// <summary>Set by <see cref="PauseGame"/>.</summary>
    public static bool IsGamePause => World.Time.Scale.IsRequested(PauseRequest);

    /// <summary>Stops game time and the sounds that play. Music, and what starts now, is heard.</summary>
    public static void PauseGame()
    {
        World.Time.Scale.Request(PauseRequest, 0);
        World.Sound.Pause(SoundGroup.Effects);
    }

    /// <summary>Ends the pause, and what <see cref="SetTimeScale"/> asked for.</summary>
    public static void UnPauseGame()
    {
        World.Time.Scale.Release(PauseRequest);
        World.Time.Scale.Release(GameRequest);
        World.Sound.Resume(SoundGroup.Effects);
    }

    /// <summary>How fast game time passes; what others ask for counts too, and the slowest wins.</summary>
    public static void SetTimeScale(float value) => World.Time.Scale.Request(GameRequest, value);

    public static void QuitGame() => World.Quit();

    public static DeviceOS GetDeviceOs() =>
        OperatingSystem.IsAndroid() ? DeviceOS.ANDROID : OperatingSystem.IsIOS() ? DeviceOS.IOS : DeviceOS.WINDOWS;

    /// <summary>Empty until the device has answered; the first call asks it.</summary>
    public static string GetAdvertisingId()
    {
        if (string.IsNullOrEmpty(_advertisingId)) World.Device.Services.AdvertisingId.Get(id => _advertisingId = id);
        return _advertisingId ?? "";
    }

    /// <summary>Tells which advert led to this installation; empty without one.</summary>
    public static string GetAppsflyerId() => World.Device.Services.Analytics.InstallId;

    /// <summary>Asks for an opinion without leaving the game.</summary>
    public static void OpenRating() => World.Device.Services.Review.Ask(() => { });
}
