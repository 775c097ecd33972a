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
    public static string SupportCode => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(CalculateGuestId())))[..8];

    public static bool IsFreeStoreVersion() => !LoadVersionConfig().IsPremium;

    public static VersionConfig LoadVersionConfig() => GameLoaders.VersionConfig.Get() ?? new VersionConfig();

    /// <summary>Id of this device's guest account. Each edition has its own.</summary>
    public static string CalculateGuestId() => (IsFreeStoreVersion() ? "" : "Paid") + World.Device.Id;

    /// <summary>Opens the program's page in the store.</summary>
    public static void GotoStore() => World.Device.Services.Review.OpenPage(LoadVersionConfig().PackageName);
}
