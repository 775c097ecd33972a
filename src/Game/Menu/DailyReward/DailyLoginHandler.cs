namespace Eightfold;

/// <summary>Claims the reward for coming today.</summary>
public sealed class DailyLoginHandler : AbstractHandler
{
    private bool _isWatchAd;

    public DailyLoginHandler(Connector connector) : base(connector) =>
        RegisterReceiver(OpCode.DAILY_REWARD_CLAIM, new FullRewardInbound(), OnClaimed);

    /// <param name="isWatchAd">With the bonus that a video pays.</param>
    /// <param name="isSkipAds">The player has paid for being spared it.</param>
    public void ClaimDailyReward(bool isWatchAd, bool isSkipAds = false)
    {
        _isWatchAd = isWatchAd;
        TryResend(OpCode.DAILY_REWARD_CLAIM, new UnknownOutbound().PutBool(isWatchAd).PutBool(isSkipAds));
    }

    private void OnClaimed(FullRewardInbound answer)
    {
        if (!answer.IsSuccess)
        {
            PopupManager_uGUI.Instance.ShowLogicCode(answer.LogicCode);
            return;
        }
        DataAccountPlayer.PlayerDailyLogin!.IsOpen = false;
        NotificationInGameData.IsClaimedDailyReward = true;
        ResourcesUtil.Instance.ReceiveAndShow(answer.FullReward);
        if (_isWatchAd) ResourcesUtil.Instance.CountAdvert();
        MenuSignals.ClaimDailyReward.Post();
    }
}
