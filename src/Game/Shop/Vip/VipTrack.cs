namespace Eightfold;

/// <summary>One of the two VIP level tracks, by purchases or by watching ads, with its data and requests.</summary>
/// <param name="Currency">Currency that counts as points of the track.</param>
/// <param name="GetLevel">Returns the level that the player has reached.</param>
/// <param name="IsShown">Returns whether other players see the player's crown.</param>
/// <param name="GetMore">Opens the screen where the player gets more points.</param>
internal sealed record VipTrack(
    AssetPath<VipData> Levels, string CrownSprite, MoneyType Currency, Func<PlayerBasicInfo, int> GetLevel,
    Func<PlayerBasicInfo, int, bool> CanClaim, Func<PlayerBasicInfo, int, bool> IsClaimed, Action<int> Claim,
    Func<PlayerBasicInfo, bool> IsShown, Action<bool> SetShown, Action GetMore)
{
    public static readonly VipTrack ByPurchases = new(
        AssetPaths.VipData, "vip/crown", MoneyType.VipPoint, player => player.VipLevel,
        (player, level) => player.CanClaimVipReward(level), (player, level) => player.IsVipRewardClaimed(level), VipHandler.ClaimPurchaseLevelReward,
        player => player.IsVipVisible, VipHandler.SetPurchaseLevelVisible, () => ModuleUIShop.Open(ShopTab.BUNDLES));

    public static readonly VipTrack ByAds = new(
        AssetPaths.VipIaaData, "vip/crown_adverts", MoneyType.VipIaaPoint, player => player.VipIaaLevel,
        (player, level) => player.CanClaimVipIAAReward(level), (player, level) => player.IsVipIAARewardClaimed(level), VipHandler.ClaimAdLevelReward,
        player => player.IsVipIaaVisible, VipHandler.SetAdLevelVisible,
        () => MainMenuCanvas.Open(PanelType.AdRewardSeries));

    public int MaxLevel => Levels.Get()!.Levels[^1].VipLevel;
}
