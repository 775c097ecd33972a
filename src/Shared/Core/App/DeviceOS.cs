namespace Eightfold;

/// <summary>Operating system of the player's device, as reported to the server.</summary>
public enum DeviceOS
{
    WINDOWS,
    IOS,
    ANDROID,
}
