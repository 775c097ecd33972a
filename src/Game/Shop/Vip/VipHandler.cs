namespace Eightfold;

/// <summary>
/// Claims the rewards of VIP levels, and changes whether other players see the level. "IAA" stands for the levels for
/// watching ads, "IAP" for those for purchases.
/// </summary>
public static class VipHandler
{
    private static PlayerBasicInfo Player => DataAccountPlayer.Account.Info;

    public static void VipClaimFirstReward(int vipLevel) =>
        Claim(OpCode.VIP_CLAIM_FIRST_TIME_REWARD, vipLevel, () => Player.ClaimVipFirstReward(vipLevel), VipSignals.VipClaimFirstRewardSuccess);

    public static void VipIAAClaimFirstReward(int vipLevel) =>
        Claim(OpCode.VIP_IAA_CLAIM_FIRST_TIME_REWARD, vipLevel, () => Player.ClaimVipIAAFirstReward(vipLevel), VipSignals.VipIaaClaimFirstRewardSuccess);

    public static void VipIAPClaimDailyReward(int vipLevel) =>
        Claim(OpCode.VIP_IAP_CLAIM_DAILY_REWARD, vipLevel, () => Player.ClaimVipIAPDailyReward(vipLevel), VipSignals.VipIapClaimDailyRewardSuccess);

    public static void VipChangeDisplayStatus(bool isShow) =>
        Show(OpCode.VIP_CHANGE_DISPLAY_STATUS, isShow, () => Player.ChangeShowVipStatus(), VipSignals.VipChangeShowStatusSuccess);

    public static void VipIaaChangeDisplayStatus(bool isShow) =>
        Show(OpCode.VIP_IAA_CHANGE_DISPLAY_STATUS, isShow, () => Player.ChangeShowVipIaaStatus(), VipSignals.VipIaaChangeShowStatusSuccess);

    private static void Claim(OpCode opCode, int level, Action claim, Signal claimed) =>
        Requests.Ask<FullRewardAndIntIdInbound>(opCode, new OutboundBuilder().PutInt(level), answer =>
        {
            SoundManager.Instance.PlayAudioSE(TypeSoundSE.ClaimReward);
            ResourcesUtil.Instance.ReceiveAndShow(answer.FullReward);
            claim();
            claimed.Post();
        });

    private static void Show(OpCode opCode, bool isShow, Action change, Signal changed) => Requests.Ask(opCode, new OutboundBuilder().PutBool(isShow), () =>
    {
        change();
        changed.Post();
    });
}
