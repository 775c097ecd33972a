namespace Eightfold;

/// <summary>Claims what the videos of the hub pay.</summary>
public sealed class AdsHandler : AbstractHandler
{
    public AdsHandler(Connector connector) : base(connector) =>
        RegisterReceiver(OpCode.VIDEO_ADS_MAIN_COMPLETE, new FullRewardInbound(), OnReceiveWatchAdComplete);

    /// <param name="isSkipAds">The player has paid for being spared the video.</param>
    public void SendHomeAdsRequest(int index, bool isSkipAds) =>
        TryResend(OpCode.VIDEO_ADS_MAIN_COMPLETE, new UnknownOutbound().PutByte(index).PutBool(isSkipAds));

    private static void OnReceiveWatchAdComplete(FullRewardInbound answer)
    {
        if (!answer.IsSuccess)
        {
            PopupManager_uGUI.Instance.ShowLogicCode(answer.LogicCode);
            return;
        }
        var info = DataAccountPlayer.PlayerBasicInfo!;
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.ClaimReward);
        DataAccountPlayer.PlayerAds!.ClaimAnAd(Loaders.HomeAdsData.Get()!, Loaders.VipIaaData.Get()!.GetVipConfigData(info.VipIaaLevel));
        ShopSignals.WatchAdsSuccess.Post();
        ResourcesUtil.Instance.ReceiveAndShow(answer.FullReward);
        ResourcesUtil.Instance.CountAdvert();
        ShopSignals.ClaimHomeAds.Post();
    }
}
