namespace Eightfold;

/// <summary>Identity providers.</summary>
public enum AuthProvider
{
    /// <summary>Guest account, identified by the device.</summary>
    DEVICE_INFO,
    GOOGLE_PLAY_GAME,
    APPLE,
    FACEBOOK,
    CUSTOM,
    ANDROID,
    IOS,
}
