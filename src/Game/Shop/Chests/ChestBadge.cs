namespace Eightfold;

/// <summary>
/// Tells when the chests need a notification badge: a free draw is available, or the player has received keys since the
/// last visit.
/// </summary>
public static class ChestBadge
{
    private static readonly MoneyType[] Keys = [MoneyType.KeyBasic, MoneyType.KeyPremium];

    /// <summary>Number of keys at the player's last visit.</summary>
    private static readonly Dictionary<MoneyType, long> SeenKeys = [];

    /// <summary>Whether one of the chests has a free draw or a draw for an ad, or the player has new keys.</summary>
    public static bool IsNeeded(params ReadOnlySpan<int> chests)
    {
        var player = PlayerContext.Local;
        var isNew = false;
        foreach (var key in Keys)
        {
            var owned = player.Info.GetMoney(key);
            // The first call only records the keys. When the player spends keys, the recorded number follows.
            SeenKeys[key] = Math.Min(SeenKeys.GetValueOrDefault(key, owned), owned);
            isNew |= owned > SeenKeys[key];
        }
        foreach (var chest in chests) isNew |= Loaders.ShopGacha.Get()!.GetChest(chest)!.IsFreeOrForAd(player);
        return isNew;
    }

    /// <summary>Marks the current keys as seen.</summary>
    public static void MarkSeen()
    {
        foreach (var key in Keys) SeenKeys[key] = DataAccountPlayer.Account.Info.GetMoney(key);
    }
}
