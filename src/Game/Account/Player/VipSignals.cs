namespace Eightfold;

/// <summary>
/// Changes of the two VIP levels: one for purchases ("Vip", "VipIap"), and one for watching ads ("VipIaa", for in-app
/// advertising).
/// </summary>
public static class VipSignals
{
    /// <summary>One of the two VIP levels has increased. Passes the new level.</summary>
    public static readonly Signal<int> VipLevelIncreased = new();

    /// <inheritdoc cref="VipLevelIncreased"/>
    public static readonly Signal<int> VipIaaLevelIncreased = new();

    /// <summary>The player has received points for the VIP level for ads. Passes the current level.</summary>
    public static readonly Signal<int> VipIaaPointsReceived = new();
    public static readonly Signal VipFirstRewardClaimed = new();
    public static readonly Signal VipIaaFirstRewardClaimed = new();
    public static readonly Signal VipIapDailyRewardClaimed = new();

    /// <summary>The player has shown or hidden the VIP level for others.</summary>
    public static readonly Signal VipVisibilityChanged = new();

    /// <inheritdoc cref="VipVisibilityChanged"/>
    public static readonly Signal VipIaaVisibilityChanged = new();
}
