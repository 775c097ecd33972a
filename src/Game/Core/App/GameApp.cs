namespace Eightfold;

/// <summary>Functions of the whole program: pausing, quitting and the services of the device.</summary>
public static class GameApp
{
    private const string PauseRequest = "pause";

    private static string? _advertisingId;

    /// <summary>
    /// "host:port" of the server to use instead of the default one, from the program's options. Null for the default
    /// one. The player has a separate account on each server.
    /// </summary>
    public static string? ServerOverride { get; set; }

    /// <summary>Whether any object has requested a pause, see <see cref="PauseGame"/>.</summary>
    public static bool IsPaused => World.Time.Scale.IsRequested(PauseRequest);

    /// <summary>
    /// Stops game time and all running sound effects until every requester has released the pause. Music and new sounds
    /// still play.
    /// </summary>
    /// <param name="requester">The requester. The pause is released by <see cref="UnPauseGame"/>, or when this object is deactivated.</param>
    public static void PauseGame(SceneObject requester)
    {
        if (!IsPaused)
        {
            World.Sound.Pause(SoundGroup.Effects);
            SoundManager.Instance.After(Wait.For(static () => !IsPaused), static () => World.Sound.Resume(SoundGroup.Effects));
        }
        World.Time.Scale.Request(PauseRequest, 0, requester);
    }

    /// <summary>Releases the object's request. The game stays paused if there are others.</summary>
    public static void UnPauseGame(SceneObject requester) => World.Time.Scale.Release(PauseRequest, requester);

    public static void QuitGame() => World.Quit();

    /// <summary>Returns the system's code for the server. All desktop systems share that of Windows.</summary>
    public static DeviceOS GetDeviceOs() =>
        OperatingSystem.IsAndroid() ? DeviceOS.ANDROID : OperatingSystem.IsIOS() ? DeviceOS.IOS : DeviceOS.WINDOWS;

    /// <summary>Returns the advertising id; empty until the device has returned it. Until then, each call requests it.</summary>
    public static string GetAdvertisingId()
    {
        if (string.IsNullOrEmpty(_advertisingId)) World.Device.Services.AdvertisingId.Get(id => _advertisingId = id);
        return _advertisingId ?? "";
    }

    /// <summary>Returns the installation id, by which analytics assign the installation to an ad campaign. Empty without one.</summary>
    public static string GetInstallId() => World.Device.Services.Analytics.InstallId;

    /// <summary>Shows the rating dialog of the store inside the game.</summary>
    /// <param name="onClosed">Called when the player has closed it, whether with a rating or without.</param>
    public static void OpenRating(Action onClosed) => World.Device.Services.Review.RequestRating(onClosed);
}
