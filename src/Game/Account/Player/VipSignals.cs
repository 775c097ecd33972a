namespace Eightfold;

/// <summary>
/// Changes of the two VIP levels: one for purchases ("Vip", "VipIap"), and one for watching ads ("VipIaa", for in-app
/// advertising).
/// </summary>
public static class VipSignals
{
    /// <summary>Passes the new level.</summary>
    public static readonly Signal<int> VipIncreaseLevel = new();

    /// <inheritdoc cref="VipIncreaseLevel"/>
    public static readonly Signal<int> VipIaaIncreaseLevel = new();

    /// <summary>The player has received points for the VIP level for ads. Passes the current level.</summary>
    public static readonly Signal<int> UpdateVipIaaPoint = new();
    public static readonly Signal VipClaimFirstRewardSuccess = new();
    public static readonly Signal VipIaaClaimFirstRewardSuccess = new();
    public static readonly Signal VipIapClaimDailyRewardSuccess = new();

    /// <summary>The player has shown or hidden the VIP level for others.</summary>
    public static readonly Signal VipChangeShowStatusSuccess = new();

    /// <inheritdoc cref="VipChangeShowStatusSuccess"/>
    public static readonly Signal VipIaaChangeShowStatusSuccess = new();
}
