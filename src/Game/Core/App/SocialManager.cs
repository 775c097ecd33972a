namespace Eightfold;

/// <summary>The account service of this kind of device: it proves who the player is, wherever he plays.</summary>
public sealed class SocialManager : SingletonMonoDontDestroy<SocialManager>
{
    /// <summary>As the server knows it.</summary>
    public static AuthProvider Provider => UtilityGame.GetDeviceOs() switch
    {
        DeviceOS.ANDROID => AuthProvider.GOOGLE_PLAY_GAME,
        DeviceOS.IOS => AuthProvider.APPLE,
        _ => AuthProvider.FACEBOOK,
    };

    /// <summary>The player of this device is known by such an account.</summary>
    public bool IsLogin => DataAccountPlayer.PlayerLocalData.AuthProvider != AuthProvider.DEVICE_INFO;

    /// <param name="callback">Gets the player's id there, or null when he or the service refuses.</param>
    public void Login(Action<string?> callback) => World.Device.Services.SignIn.SignIn(Provider.ToString(), user => callback(user?.Id));

    public void Logout()
    {
        if (IsLogin) World.Device.Services.SignIn.SignOut(DataAccountPlayer.PlayerLocalData.AuthProvider.ToString());
    }
}
