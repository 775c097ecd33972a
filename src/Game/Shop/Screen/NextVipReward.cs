namespace Eightfold;

/// <summary>
/// Next reward for VIP points, on the shopkeeper's counter. Pressing it opens the page with all of them. Hidden when
/// the player has reached the last one.
/// </summary>
public sealed class NextVipReward : SceneComponent
{
    [FromTemplate] private SceneObject Content { get; set; } = null!;
    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private Text Points { get; set; } = null!;
    [FromTemplate] private ProgressBar Progress { get; set; } = null!;
    [FromTemplate] private ModuleItemReward Reward { get; set; } = null!;

    protected override void OnCreated()
    {
        Button.Clicked.Add(_ => ModuleUIShop.Open(ShopTab.ACCUMULATION));
        Reward.SetOnClick(RewardDetails.ShowDetailOfCell);
        SignalBase.Listen(this, Show, ShopSignals.Bought, AccountSignals.PartsRequestAnswered);
    }

    protected override void OnActivated() => Show();

    private void Show()
    {
        if (DataAccountPlayer.PlayerBasicInfo is not { } player) return;
        var points = player.GetMoney(MoneyType.VipPoint);
        var next = AssetPaths.VipPointRewards.Get()!.Steps.Find(step => step.RequiredAmount > points);
        Content.ActiveSelf = next is not null;
        if (next is null) return;
        Points.Content = $"{points.Format()}<color=#C9CFDF> / {next.RequiredAmount.Format()}</color>";
        Progress.SetInstantly((float)points / next.RequiredAmount);
        Reward.InitData(next.Rewards[0], "×{0}", isClaimed: false);
    }
}
