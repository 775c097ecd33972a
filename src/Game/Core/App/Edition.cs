using System.Security.Cryptography;
using System.Text;

namespace Eightfold;

/// <summary>Which edition of the program this is.</summary>
public static class Edition
{
    /// <summary>By this our support finds a player. The guest's id itself is all that a login needs: nobody sees it.</summary>
    public static string SupportCode => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(CalculateGuestId())))[..8];

    public static bool IsFreeStoreVersion() => !LoadVersionConfig().IsPremium;

    public static VersionConfig LoadVersionConfig() => GameLoaders.VersionConfig.Get() ?? new VersionConfig();

    /// <summary>Who a guest is to the server: each edition has guests of its own.</summary>
    public static string CalculateGuestId() => (IsFreeStoreVersion() ? "" : "Paid") + World.Device.Id;

    /// <summary>The page of this program in the store.</summary>
    public static void GotoStore() => World.Device.Services.Review.OpenPage(LoadVersionConfig().PackageName);
}
