namespace Eightfold;

/// <summary>Claims the rewards for watching ads in the hub.</summary>
public static class AdsHandler
{
    /// <param name="isSkipAds">Whether the player has paid to get ad rewards without watching.</param>
    public static void SendHomeAdsRequest(int index, bool isSkipAds) => Requests.Ask<FullRewardInbound>(
        OpCode.VIDEO_ADS_MAIN_COMPLETE, new OutboundBuilder().PutByte(index).PutBool(isSkipAds), answer =>
        {
            SoundManager.Instance.PlayAudioSE(TypeSoundSE.ClaimReward);
            DataAccountPlayer.PlayerAds!.ClaimAnAd();
            ShopSignals.WatchAdsSuccess.Post();
            ResourcesUtil.Instance.ReceiveAndShow(answer.FullReward);
            ResourcesUtil.Instance.CountAd();
            ShopSignals.ClaimHomeAds.Post();
        });
}
