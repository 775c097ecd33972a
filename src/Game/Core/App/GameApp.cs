namespace Eightfold;

/// <summary>The program as a whole: its pause and its end.</summary>
public static class GameApp
{
    private const string PauseRequest = "pause";

    private static string? _advertisingId;

    /// <summary>"host:port" of the server that the program was told to play on; null at home. The player has another account there.</summary>
    public static string? VisitedServer { get; set; }

    /// <summary>Somebody holds it, see <see cref="PauseGame"/>.</summary>
    public static bool IsGamePause => World.Time.Scale.IsRequested(PauseRequest);

    /// <summary>
    /// Stops game time and the sounds that play, until nobody holds it any more. Music, and what starts now, is heard.
    /// </summary>
    /// <param name="holder">Lets go when he is switched off, or by <see cref="UnPauseGame"/>.</param>
    public static void PauseGame(SceneObject holder)
    {
        if (!IsGamePause)
        {
            World.Sound.Pause(SoundGroup.Effects);
            SoundManager.Instance.After(Wait.For(static () => !IsGamePause), static () => World.Sound.Resume(SoundGroup.Effects));
        }
        World.Time.Scale.Request(PauseRequest, 0, holder);
    }

    /// <summary>What others hold goes on.</summary>
    public static void UnPauseGame(SceneObject holder) => World.Time.Scale.Release(PauseRequest, holder);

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
    public static void OpenRating() => World.Device.Services.Review.RequestRating(() => { });
}
