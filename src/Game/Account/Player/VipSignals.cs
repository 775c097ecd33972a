namespace Eightfold;

/// <summary>The ladder for purchases, and the one for adverts ("Iaa").</summary>
public static class VipSignals
{
    /// <summary>The new level.</summary>
    public static readonly Signal<int> VipIncreaseLevel = new();

    /// <inheritdoc cref="VipIncreaseLevel"/>
    public static readonly Signal<int> VipIaaIncreaseLevel = new();

    /// <summary>One more advert counts; the level that it led to.</summary>
    public static readonly Signal<int> UpdateVipIaaPoint = new();
    public static readonly Signal VipClaimFirstRewardSuccess = new();
    public static readonly Signal VipIaaClaimFirstRewardSuccess = new();
    public static readonly Signal VipIapClaimDailyRewardSuccess = new();

    /// <summary>Others see his level, or no longer.</summary>
    public static readonly Signal VipChangeShowStatusSuccess = new();

    /// <inheritdoc cref="VipChangeShowStatusSuccess"/>
    public static readonly Signal VipIaaChangeShowStatusSuccess = new();
}
