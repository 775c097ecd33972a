namespace Eightfold;

/// <summary>Popup with the season rewards by leaderboard position.</summary>
public sealed class ModuleUiEventBossTrialLeaderBoardReward : AnimatedPanel
{
    [FromTemplate] private Template RowTemplate { get; set; } = null!;

    [FromTemplate] private Transform Content { get; set; } = null!;

    protected override void OnCreated() =>
        new CellList<BossTrialRankReward>(RowTemplate, Content).Show(AssetPaths.BossTrialRankRewards.Get()!.Ranges, (row, range) => row.Show(range));
}

/// <summary>Row with the reward for a range of leaderboard positions.</summary>
public sealed class BossTrialRankReward : SceneComponent
{
    [FromTemplate] private Text RankTxt { get; set; } = null!;

    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;

    public void Show(SeasonRankRange range)
    {
        RankTxt.Content = range.RangeTextKey.Localize();
        Rewards.ShowRewards(range.Rewards, "×{0}");
    }
}
