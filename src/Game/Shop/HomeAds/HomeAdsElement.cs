namespace Eightfold;

/// <summary>Row of an ad in the popup with rewarded ads. The ads have to be watched in order.</summary>
public sealed class HomeAdsElement : SceneComponent
{
    private int _index;

    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;

    [FromTemplate] private Text AdNumberText { get; set; } = null!;

    [FromTemplate] private Button WatchAdButton { get; set; } = null!;

    /// <summary>Glow behind the next ad to watch.</summary>
    [FromTemplate] private SceneObject NextAdGlow { get; set; } = null!;

    public void Show(RewardStep step)
    {
        _index = step.Id;
        var current = DataAccountPlayer.PlayerAds?.ClaimedRewardCount ?? 0;
        AdNumberText.Content = UtilityGame.Format("video_number".Localize(), _index + 1);
        Rewards.ShowRewards(step.Rewards, isClaimed: current > _index);
        WatchAdButton.Object.ActiveSelf = current <= _index;
        WatchAdButton.Interactable = NextAdGlow.ActiveSelf = current == _index;
    }

    public void Watch() => AdsManager.Instance.WatchForReward($"ads_main_{_index}", isAdSkipped => HomeAdsHandler.ClaimReward(_index, isAdSkipped));
}
