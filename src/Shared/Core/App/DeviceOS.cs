namespace Eightfold;

/// <summary>The system that the game runs on, as the server knows it.</summary>
public enum DeviceOS
{
    WINDOWS,
    IOS,
    ANDROID,
}
