namespace Eightfold;

/// <summary>Claims the daily login reward.</summary>
public static class DailyLoginHandler
{
    /// <param name="isWatchAd">Whether to claim the ad bonus, too.</param>
    /// <param name="isSkipAds">Whether the player has paid to get ad rewards without watching.</param>
    public static void ClaimDailyReward(bool isWatchAd, bool isSkipAds = false) => Requests.Ask<FullRewardInbound>(
        OpCode.DAILY_REWARD_CLAIM, new OutboundBuilder().PutBool(isWatchAd).PutBool(isSkipAds), answer =>
        {
            DataAccountPlayer.PlayerDailyLogin!.HasUnclaimedReward = false;
            NotificationInGameData.IsClaimedDailyReward = true;
            ResourcesUtil.Instance.ReceiveAndShow(answer.FullReward);
            if (isWatchAd) ResourcesUtil.Instance.CountAd();
            MenuSignals.ClaimDailyReward.Post();
        });
}
