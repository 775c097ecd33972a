/*
 * Builds the row list once in OnCreated, which must run before InitData, because InitData fills
 * that list with a row per rank range, localizing each range's title on the way.
 */
namespace Eightfold;

/// <summary>Popup that lists the rewards at the end of a season, by rank.</summary>
public sealed class ModuleUISeasonReward : AnimatedPanel
{
    private CellList<SeasonRewardElement> _elements = null!;

    [FromTemplate] private Template ElementSample { get; set; } = null!;
    [FromTemplate] private Transform ElementParent { get; set; } = null!;
    [FromTemplate] private ScrollView View { get; set; } = null!;

    public void InitData(IReadOnlyList<SeasonRankRange> ranks)
    {
        _elements.Show(ranks, (element, rank) => element.InitData(rank.RangeTextKey.Localize(), rank.Rewards));
        // Without this, a scroll position left from an earlier call could remain.
        View.ScrollTo(System.Numerics.Vector2.Zero);
    }

    protected override void OnCreated() => _elements = new CellList<SeasonRewardElement>(ElementSample, ElementParent);
}
