namespace Eightfold;

/// <summary>Claims the daily login reward.</summary>
public static class DailyLoginHandler
{
    /// <param name="withAdBonus">Whether to claim the ad bonus, too.</param>
    /// <param name="skipsAd">Whether the player has paid to get ad rewards without watching.</param>
    public static void ClaimDailyReward(bool withAdBonus, bool skipsAd = false) => Requests.Ask<FullRewardInbound>(
        OpCode.DAILY_REWARD_CLAIM, new OutboundBuilder().PutBool(withAdBonus).PutBool(skipsAd), answer =>
        {
            DataAccountPlayer.PlayerDailyLogin!.HasUnclaimedReward = false;
            ResourcesUtil.Instance.ReceiveAndShow(answer.FullReward);
            if (withAdBonus) ResourcesUtil.Instance.HandleWatchedAd();
            MenuSignals.DailyRewardClaimed.Post();
        });
}
