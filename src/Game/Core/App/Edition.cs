using System.Security.Cryptography;
using System.Text;

namespace Eightfold;

/// <summary>The edition of the program, free or paid, and the ids that depend on it.</summary>
public static class Edition
{
    /// <summary>
    /// Code by which the support team finds a player's account. It is a hash of the guest id, which itself must stay
    /// secret because it is sufficient for a login.
    /// </summary>
    public static string SupportCode => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(GetGuestId())))[..8];

    public static bool IsFree() => !GetConfig().IsPremium;

    public static EditionConfig GetConfig() => GameAssetPaths.EditionConfig.Get() ?? new EditionConfig();

    /// <summary>Id of this device's guest account. Each edition has its own.</summary>
    public static string GetGuestId() => (IsFree() ? "" : "Paid") + World.Device.Id;

    /// <summary>Opens the program's page in the store.</summary>
    public static void OpenStorePage() => World.Device.Services.Review.OpenStorePage(GetConfig().PackageName);
}
