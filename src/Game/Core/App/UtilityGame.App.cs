using System.Security.Cryptography;
using System.Text;

namespace Eightfold;

/// <summary>The program as a whole: its pause, its end, its edition.</summary>
public static partial class UtilityGame
{
    private const string PauseRequest = "pause";
    private const string GameRequest = "game";

    private static string? _advertisingId;

    /// <summary>Set by <see cref="PauseGame"/>.</summary>
    public static bool IsGamePause => World.Time.Scale.IsRequested(PauseRequest);

    /// <summary>By this our support finds a player. The guest's id itself is all that a login needs: nobody sees it.</summary>
    public static string SupportCode => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(CalculateGuestId())))[..8];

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

    /// <summary>Asks whether to leave the game.</summary>
    public static void AskQuit()
    {
        PopupManager_uGUI.Instance.CloseToastImmediate();
        PopupManager_uGUI.Instance.OpenNotification(Keys.ARE_YOU_SURE_TO_EXIT_GAME.Localize(), QuitGame, isYesNo: true);
    }

    public static void QuitGame() => World.Quit();

    public static DeviceOS GetDeviceOs() =>
        OperatingSystem.IsAndroid() ? DeviceOS.ANDROID : OperatingSystem.IsIOS() ? DeviceOS.IOS : DeviceOS.WINDOWS;

    /// <summary>Who a guest is to the server: each edition has guests of its own.</summary>
    public static string CalculateGuestId() => (IsFreeStoreVersion() ? "" : "Paid") + World.Device.Id;

    /// <summary>Empty until the device has answered; the first call asks it.</summary>
    public static string GetAdvertisingId()
    {
        if (string.IsNullOrEmpty(_advertisingId)) World.Device.Services.AdvertisingId.Get(id => _advertisingId = id);
        return _advertisingId ?? "";
    }

    /// <summary>Tells which advert led to this installation; empty without one.</summary>
    public static string GetAppsflyerId() => World.Device.Services.Analytics.InstallId;

    public static bool IsFreeStoreVersion() => !LoadVersionConfig().IsPremium;

    public static VersionConfig LoadVersionConfig() => Loaders.VersionConfig.Get() ?? new VersionConfig();

    /// <summary>"1.2.0".</summary>
    public static string GetVersion() => typeof(UtilityGame).Assembly.GetName().Version!.ToString(3);

    /// <summary>The page of this program in the store.</summary>
    public static void GotoStore() => World.Device.Services.Review.OpenPage(LoadVersionConfig().PackageName);

    /// <summary>Asks for an opinion without leaving the game.</summary>
    public static void OpenRating() => World.Device.Services.Review.Ask(() => { });

    public static void GotoCompany() => Pages.Open("company");
}
