namespace Eightfold;

/// <summary>Claims the rewards for watching ads in the hub.</summary>
public static class HomeAdsHandler
{
    /// <param name="isAdSkipped">Whether the player has paid to get ad rewards without watching.</param>
    public static void ClaimReward(int adIndex, bool isAdSkipped) => Requests.Ask<FullRewardInbound>(
        OpCode.VIDEO_ADS_MAIN_COMPLETE, new OutboundBuilder().PutByte(adIndex).PutBool(isAdSkipped), answer =>
        {
            SoundManager.Instance.PlaySound(SoundType.ClaimReward);
            DataAccountPlayer.PlayerAds!.ClaimReward();
            ShopSignals.HomeAdWatched.Post();
            ResourcesUtil.Instance.ReceiveAndShow(answer.FullReward);
            ResourcesUtil.Instance.HandleWatchedAd();
            ShopSignals.HomeAdRewardReceived.Post();
        });
}
