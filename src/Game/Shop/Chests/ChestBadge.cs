namespace Eightfold;

/// <summary>
/// Tells when the chests need a notification badge: a free draw is available, or the player has received keys since the
/// last visit.
/// </summary>
public static class ChestBadge
{
    private static readonly MoneyType[] KeyCurrencies = [MoneyType.KeyBasic, MoneyType.KeyPremium];

    /// <summary>Number of keys at each player's last visit.</summary>
    private static readonly Dictionary<(long? PlayerId, MoneyType Key), long> SeenKeyCounts = [];

    private static long? PlayerId => NetworkController.ConnectionHandler?.PlayerId;

    /// <summary>Whether one of the chests has a free draw or a draw for an ad, or the player has new keys.</summary>
    public static bool IsNeeded(params ReadOnlySpan<int> chestIds)
    {
        var player = PlayerContext.Local;
        var isNeeded = false;
        foreach (var key in KeyCurrencies)
        {
            var owned = player.Info.GetMoney(key);
            // The first call only records the keys. When the player spends keys, the recorded number follows.
            var seen = SeenKeyCounts[(PlayerId, key)] = Math.Min(SeenKeyCounts.GetValueOrDefault((PlayerId, key), owned), owned);
            isNeeded |= owned > seen;
        }
        foreach (var chestId in chestIds) isNeeded |= AssetPaths.ShopChests.Get()!.GetChest(chestId)!.IsFreeOrForAd(player);
        return isNeeded;
    }

    /// <summary>Marks the current keys as seen.</summary>
    public static void MarkSeen()
    {
        foreach (var key in KeyCurrencies) SeenKeyCounts[(PlayerId, key)] = DataAccountPlayer.Account.Info.GetMoney(key);
    }
}
