namespace Eightfold;

/// <summary>Popup with a reward for players who return after a long absence.</summary>
public sealed class ModuleUIWelcomeBackPopup : AnimatedPanel
{
    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;

    public void Claim() => WelcomeBackHandler.ClaimReward(reward =>
    {
        CloseThis();
        PopupManager.Instance.ShowRewardPopup(reward.Equipment, reward.Resources);
    });

    protected override void OnShow() => Rewards.ShowRewards(AssetPaths.WelcomeBackData.Get()!.Steps[0].Rewards);
}
