namespace Eightfold;

/// <summary>Somebody was missed: a gift for coming back.</summary>
public sealed class ModuleUIWelcomeBackPopup : AnimatorUGUIPanel
{
    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;

    public void Claim() => WelcomeBackHandler.SendWelcomeBackRequest(reward =>
    {
        Withdraw();
        PopupManager_uGUI.Instance.ShowRewardPopup(reward.Items, reward.Rewards);
    });

    protected override void OnShow() => Rewards.GenerateRewards(Loaders.WelcomeBackData.Get()!.Steps[0].Rewards);
}
