namespace Eightfold;

/// <summary>One of the two ways to climb in VIP levels, as the VIP screen shows it.</summary>
/// <param name="Points">What is collected for it.</param>
/// <param name="Level">The level that the player has reached.</param>
/// <param name="IsShown">Whether others see the player's crown.</param>
/// <param name="More">Leads to where more points are to be had.</param>
internal sealed record VipLadder(
    Loader<VipData> Levels, string Crown, MoneyType Points, Func<PlayerBasicInfo, int> Level,
    Func<PlayerBasicInfo, int, bool> CanClaim, Func<PlayerBasicInfo, int, bool> IsClaimed, Action<int> Claim,
    Func<PlayerBasicInfo, bool> IsShown, Action<bool> Show, Action More)
{
    public static readonly VipLadder ByPurchases = new(
        Loaders.VipData, "vip/crown", MoneyType.VipPoint, player => player.VipLevel,
        (player, level) => player.CanClaimVipReward(level), (player, level) => player.IsVipRewardClaimed(level), VipHandler.VipClaimFirstReward,
        player => player.IsShowVip, VipHandler.VipChangeDisplayStatus, () => ModuleUIShop.Open(ShopTab.BUNDLES_DAILY));

    public static readonly VipLadder ByAdverts = new(
        Loaders.VipIaaData, "vip/crown_adverts", MoneyType.VipIaaPoint, player => player.VipIaaLevel,
        (player, level) => player.CanClaimVipIAAReward(level), (player, level) => player.IsVipIAARewardClaimed(level), VipHandler.VipIAAClaimFirstReward,
        player => player.IsShowVipIaa, VipHandler.VipIaaChangeDisplayStatus,
        () => MainMenuCanvas.Open(MainMenuPanelType.HomeAds));

    public int Highest => Levels.Get()!.VipConfigDataList[^1].VipLevel;
}
