namespace Eightfold;

/// <summary>Row of an ad in the popup with rewarded ads. The ads have to be watched in order.</summary>
public sealed class HomeAdsElement : SceneComponent
{
    private int _adIndex;

    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;

    [FromTemplate] private Text AdNumberText { get; set; } = null!;

    [FromTemplate] private Button WatchAdButton { get; set; } = null!;

    /// <summary>Glow behind the next ad to watch.</summary>
    [FromTemplate] private SceneObject NextAdGlow { get; set; } = null!;

    public void Show(RewardStep step)
    {
        _adIndex = step.Id;
        var claimedCount = DataAccountPlayer.PlayerAds?.ClaimedRewardCount ?? 0;
        AdNumberText.Content = UtilityGame.Format("video_number".Localize(), _adIndex + 1);
        Rewards.ShowRewards(step.Rewards, isClaimed: claimedCount > _adIndex);
        WatchAdButton.Object.ActiveSelf = claimedCount <= _adIndex;
        WatchAdButton.Interactable = NextAdGlow.ActiveSelf = claimedCount == _adIndex;
    }

    public void Watch() => AdsManager.Instance.WatchForReward($"ads_main_{_adIndex}", isAdSkipped => HomeAdsHandler.ClaimReward(_adIndex, isAdSkipped));
}
