/*
 * Lists the rank brackets from the reward asset and marks the one that the player's cached
 * leaderboard place falls into. Show runs on activation and again when a survival ranking arrives,
 * as this tab requests none itself.
 */
namespace Eightfold;

/// <summary>Tab with the season rewards of all rank brackets, highest first. The player's own one is highlighted.</summary>
public sealed class SurvivalRewardTab : SceneComponent
{
    private CellList<SurvivalRewardRow> _rows = null!;

    [FromTemplate] private Template RowTemplate { get; set; } = null!;

    [FromTemplate] private Transform Content { get; set; } = null!;

    protected override void OnCreated()
    {
        _rows = new CellList<SurvivalRewardRow>(RowTemplate, Content);
        RankingSignals.SurvivalRankingReceived.Listen(this, Show);
    }

    protected override void OnActivated() => Show();

    private void Show()
    {
        var (ranges, board) = (AssetPaths.SurvivalRankRewards.Get()!, DataAccountPlayer.Leaderboards.Get(RankingType.RANKING_SURVIVAL));
        // With no board or a rank of 0 this is null, which matches no row, so nothing is
        // highlighted.
        var ownRange = board is { Rank: > 0 } ? ranges.Find(board.Rank, board.RankPercent) : null;
        _rows.Show(ranges.Ranges, (row, range) => row.Show(range, isOwn: range == ownRange));
    }
}
