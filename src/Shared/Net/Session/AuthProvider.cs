namespace Eightfold;

/// <summary>Who says who the player is.</summary>
public enum AuthProvider
{
    /// <summary>A guest, known by the device.</summary>
    DEVICE_INFO,
    GOOGLE_PLAY_GAME,
    APPLE,
    FACEBOOK,
    CUSTOM,
    ANDROID,
    IOS,
}
