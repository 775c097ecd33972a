namespace Eightfold;

/// <summary>Claims the reward for coming today.</summary>
public static class DailyLoginHandler
{
    /// <param name="isWatchAd">With the bonus that a video pays.</param>
    /// <param name="isSkipAds">The player has paid for being spared it.</param>
    public static void ClaimDailyReward(bool isWatchAd, bool isSkipAds = false) => Requests.Ask<FullRewardInbound>(
        OpCode.DAILY_REWARD_CLAIM, new UnknownOutbound().PutBool(isWatchAd).PutBool(isSkipAds), answer =>
        {
            DataAccountPlayer.PlayerDailyLogin!.IsOpen = false;
            NotificationInGameData.IsClaimedDailyReward = true;
            ResourcesUtil.Instance.ReceiveAndShow(answer.FullReward);
            if (isWatchAd) ResourcesUtil.Instance.CountAdvert();
            MenuSignals.ClaimDailyReward.Post();
        });
}
