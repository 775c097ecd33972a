namespace Eightfold;

/// <summary>Shop page with the rewards for VIP points, alternately above and below a progress bar.</summary>
public sealed class VipRewardsPage : ShopPage
{
    private CellList<MilestoneCell> _cellsAbove = null!;
    private CellList<MilestoneCell> _cellsBelow = null!;

    [FromTemplate] private Template AboveTemplate { get; set; } = null!;
    [FromTemplate] private Template BelowTemplate { get; set; } = null!;
    /// <summary>Parent of the rewards above the progress bar.</summary>
    [FromTemplate] private Transform Above { get; set; } = null!;
    /// <summary>Parent of the rewards below the progress bar.</summary>
    [FromTemplate] private Transform Below { get; set; } = null!;
    [FromTemplate] private Text Points { get; set; } = null!;
    [FromTemplate] private ProgressBar Progress { get; set; } = null!;

    private static RewardTrack Track => AssetPaths.VipPointRewards.Get()!;

    /// <summary>Number of rewards that can be claimed now.</summary>
    internal static int CountClaimable(PlayerContext player) =>
        Track.Steps.Count(step => player.Shop.CanClaimVipPointReward(step, player.Info.GetMoney(MoneyType.VipPoint)));

    internal override void Show(ShopTabContent content, PlayerContext player)
    {
        var points = player.Info.GetMoney(MoneyType.VipPoint);
        Points.Content = points.Format();
        Progress.Fill = Track.GetProgressFill(points);
        _cellsBelow.Show([.. Track.Steps.Where((_, i) => i % 2 == 0)], Fill);
        _cellsAbove.Show([.. Track.Steps.Where((_, i) => i % 2 == 1)], Fill);

        void Fill(MilestoneCell cell, RewardStep step) => cell.Show(
            step.Rewards[0], step.RequiredAmount, points >= step.RequiredAmount, player.Shop.ClaimedVipPointRewards.Contains(step.Id), isLocked: false,
            player.Shop.CanClaimVipPointReward(step, points) ? () => ShopHandler.ClaimVipPointReward(step.Id) : null);
    }

    protected override void OnCreated() =>
        (_cellsAbove, _cellsBelow) = (new CellList<MilestoneCell>(AboveTemplate, Above), new CellList<MilestoneCell>(BelowTemplate, Below));
}
