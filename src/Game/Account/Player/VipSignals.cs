namespace Eightfold;

/// <summary>Changes of the two VIP levels. Players raise one by purchases, and the other by watching ads.</summary>
public static class VipSignals
{
    /// <summary>The VIP level for purchases has increased. Passes the new level.</summary>
    public static readonly Signal<int> PurchaseVipLevelIncreased = new();

    /// <summary>The VIP level for watching ads has increased. Passes the new level.</summary>
    public static readonly Signal<int> AdVipLevelIncreased = new();

    /// <summary>The player has received points for the VIP level for watching ads. Passes the current level.</summary>
    public static readonly Signal<int> AdVipPointsReceived = new();

    /// <summary>The player has claimed the one-time reward of a VIP level for purchases.</summary>
    public static readonly Signal PurchaseVipLevelRewardClaimed = new();

    /// <summary>The player has claimed the one-time reward of a VIP level for watching ads.</summary>
    public static readonly Signal AdVipLevelRewardClaimed = new();

    /// <summary>The player has claimed today's reward of the VIP level for purchases.</summary>
    public static readonly Signal PurchaseVipDailyRewardClaimed = new();

    /// <summary>The player has shown the VIP level for purchases to others, or hidden it from them.</summary>
    public static readonly Signal PurchaseVipVisibilityChanged = new();

    /// <summary>The player has shown the VIP level for watching ads to others, or hidden it from them.</summary>
    public static readonly Signal AdVipVisibilityChanged = new();
}
