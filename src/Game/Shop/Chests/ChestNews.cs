namespace Eightfold;

/// <summary>
/// Tells when the chests need a notification badge: a free draw is available, or the player has received keys since his
/// last visit.
/// </summary>
public static class ChestNews
{
    private static readonly MoneyType[] Keys = [MoneyType.KeyBasic, MoneyType.KeyPremium];

    /// <summary>Number of keys at the player's last visit.</summary>
    private static readonly Dictionary<MoneyType, long> Known = [];

    /// <summary>Whether one of the chests has a free draw or a draw for an ad, or the player has new keys.</summary>
    public static bool IsAnyFor(params ReadOnlySpan<int> chests)
    {
        var player = PlayerContext.Local;
        var isNew = false;
        foreach (var key in Keys)
        {
            var held = player.Info.GetMoney(key);
            // The first call only records the keys. When the player spends keys, the recorded number follows.
            Known[key] = Math.Min(Known.GetValueOrDefault(key, held), held);
            isNew |= held > Known[key];
        }
        foreach (var chest in chests) isNew |= Loaders.ShopGacha.Get()!.GetShopGachaPack(chest)!.IsFreeOrForVideo(player);
        return isNew;
    }

    /// <summary>Marks the current keys as seen.</summary>
    public static void Look()
    {
        foreach (var key in Keys) Known[key] = DataAccountPlayer.Own.Info.GetMoney(key);
    }
}
