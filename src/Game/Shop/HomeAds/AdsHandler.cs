namespace Eightfold;

/// <summary>Claims what the videos of the hub pay.</summary>
public static class AdsHandler
{
    /// <param name="isSkipAds">The player has paid for being spared the video.</param>
    public static void SendHomeAdsRequest(int index, bool isSkipAds) => Requests.Ask<FullRewardInbound>(
        OpCode.VIDEO_ADS_MAIN_COMPLETE, new UnknownOutbound().PutByte(index).PutBool(isSkipAds), answer =>
        {
            SoundManager.Instance.PlayAudioSE(TypeSoundSE.ClaimReward);
            DataAccountPlayer.PlayerAds!.ClaimAnAd();
            ShopSignals.WatchAdsSuccess.Post();
            ResourcesUtil.Instance.ReceiveAndShow(answer.FullReward);
            ResourcesUtil.Instance.CountAdvert();
            ShopSignals.ClaimHomeAds.Post();
        });
}
