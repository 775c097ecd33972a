namespace Eightfold;

/// <summary>What is new about the chests since the player looked at them.</summary>
public static class ChestNews
{
    private static readonly MoneyType[] Keys = [MoneyType.KeyBasic, MoneyType.KeyPremium];

    /// <summary>How many keys he knows of.</summary>
    private static readonly Dictionary<MoneyType, long> Known = [];

    /// <summary>One of these chests opens for nothing, or there is a key that he hasn't seen yet.</summary>
    public static bool IsAnyFor(params ReadOnlySpan<int> chests)
    {
        var player = PlayerContext.Local;
        var isNew = false;
        foreach (var key in Keys)
        {
            var held = player.Info.GetMoney(key);
            // Those of the first look are known, and spent ones are forgotten.
            Known[key] = Math.Min(Known.GetValueOrDefault(key, held), held);
            isNew |= held > Known[key];
        }
        foreach (var chest in chests) isNew |= Loaders.ShopGacha.Get()!.GetShopGachaPack(chest)!.IsFreeOrForVideo(player);
        return isNew;
    }

    /// <summary>He looks at them.</summary>
    public static void Look()
    {
        foreach (var key in Keys) Known[key] = DataAccountPlayer.Own.Info.GetMoney(key);
    }
}
