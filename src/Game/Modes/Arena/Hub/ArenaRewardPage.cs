/*
 * Lists the reward tiers of all ranks and marks the tier the player is in now.
 */
namespace Eightfold;

/// <summary>Tab with the season rewards of all ranks, highest first.</summary>
public sealed class ArenaRewardPage : ArenaPage
{
    private CellList<ArenaRewardRow> _rows = null!;

    [FromTemplate] private Template RowTemplate { get; set; } = null!;

    [FromTemplate] private Transform Content { get; set; } = null!;

    public override void Show()
    {
        // Missing arena data counts as rating 0. If no rank is found, ownTier is null and no row
        // is marked.
        var ownTier = ArenaRankDisplay.GetRank(DataAccountPlayer.PlayerArena?.Elo ?? 0)?.GetRewardTier(ArenaRankDisplay.OwnBadgeIndex);
        // Only the ranks are reversed; the tiers within a rank keep their order.
        _rows.Show([.. AssetPaths.ArenaRanks.Get()!.Ranks.AsEnumerable().Reverse().SelectMany(rank => rank.RewardTiers)],
            (row, tier) => row.Show(tier, isOwn: tier == ownTier));
    }

    protected override void OnCreated() => _rows = new CellList<ArenaRewardRow>(RowTemplate, Content);
}
