/*
 * Sends the VIP requests and updates the local player data only once the answer has arrived. The
 * public methods pick the operation code, the local change and the signal, and the two private
 * helpers send the request and run the rest in its callback. Screens therefore refresh on the
 * signal, not when the method returns.
 */
namespace Eightfold;

/// <summary>
/// Claims the rewards of VIP levels, and changes whether other players see the level. "IAA" stands for the levels for
/// watching ads, "IAP" for those for purchases.
/// </summary>
public static class VipHandler
{
    /// <summary>
    /// Looked up at each use, so a callback changes the account data that is current when the
    /// answer arrives.
    /// </summary>
    private static PlayerBasicInfo Player => DataAccountPlayer.Account.Info;

    public static void ClaimPurchaseLevelReward(int vipLevel) =>
        Claim(OpCode.VIP_CLAIM_FIRST_TIME_REWARD, vipLevel, () => Player.ClaimVipReward(vipLevel), VipSignals.PurchaseVipLevelRewardClaimed);

    public static void ClaimAdLevelReward(int vipLevel) =>
        Claim(OpCode.VIP_IAA_CLAIM_FIRST_TIME_REWARD, vipLevel, () => Player.ClaimVipIAAReward(vipLevel), VipSignals.AdVipLevelRewardClaimed);

    public static void ClaimDailyReward(int vipLevel) =>
        Claim(OpCode.VIP_IAP_CLAIM_DAILY_REWARD, vipLevel, () => Player.ClaimVipIAPDailyReward(vipLevel), VipSignals.PurchaseVipDailyRewardClaimed);

    /// <summary>
    /// The flag goes only into the request, while the local change is a toggle. Callers have to
    /// pass the opposite of the present state, as the VIP screen does.
    /// </summary>
    public static void SetPurchaseLevelVisible(bool isShown) =>
        ChangeVisibility(OpCode.VIP_CHANGE_DISPLAY_STATUS, isShown, () => Player.ToggleVipVisibility(), VipSignals.PurchaseVipVisibilityChanged);

    public static void SetAdLevelVisible(bool isShown) =>
        ChangeVisibility(OpCode.VIP_IAA_CHANGE_DISPLAY_STATUS, isShown, () => Player.ToggleVipIaaVisibility(), VipSignals.AdVipVisibilityChanged);

    private static void Claim(OpCode opCode, int level, Action markClaimed, Signal claimed) =>
        Requests.Ask<FullRewardAndIntIdInbound>(opCode, new OutboundBuilder().PutInt(level), answer =>
        {
            SoundManager.Instance.PlaySound(SoundType.ClaimReward);
            ResourcesUtil.Instance.ReceiveAndShow(answer.FullReward);
            // Has to come before the signal, because the VIP screen reads the claim state again
            // when it is posted.
            markClaimed();
            claimed.Post();
        });

    private static void ChangeVisibility(OpCode opCode, bool isShown, Action applyChange, Signal changed) =>
        Requests.Ask(opCode, new OutboundBuilder().PutBool(isShown), () =>
    {
        applyChange();
        changed.Post();
    });
}
