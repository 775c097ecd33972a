/*
 * Lists the star rewards of one map beside the player's star count. Show keeps its arguments so
 * that Refresh can repeat the call after a claim or an account reload, reading stars and rewards
 * anew each time.
 */
namespace Eightfold;

/// <summary>Popup with the star rewards of a map.</summary>
public sealed class ModuleUIRewardStar : AnimatedPanel
{
    private CellList<StarRewardRow> _rows = null!;
    private Land _land = Land.Campaign;
    private int _fullMapId;
    private int _maxStars;

    [FromTemplate] private Template RowTemplate { get; set; } = null!;
    [FromTemplate] private Transform Container { get; set; } = null!;
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text StarCount { get; set; } = null!;

    /// <param name="maxStars">Maximum number of stars on the map.</param>
    public void Show(Land land, int fullMapId, int maxStars)
    {
        (_land, _fullMapId, _maxStars) = (land, fullMapId, maxStars);
        var (_, difficulty, map) = CampaignHelper.ExpandFullMapId(fullMapId);
        var stars = CampaignHelper.GetTotalStars(land.StarProgress?.QuestMasks ?? [], fullMapId);
        Title.Content = $"{land.GetMapName(map).ToUpper()} <color={TextColors.Secondary}>({UtilityGame.GetDifficultyName(difficulty)})</color>";
        StarCount.Content = $"{stars}<color={TextColors.Secondary}>/{maxStars}</color>";
        // Index() pairs each tier with its zero-based position, and the row receives that position
        // as the tier's index. Filtering or sorting the tiers before this step would therefore
        // change which index a row gets.
        _rows.Show([.. land.StarRewards.GetTiers(fullMapId).Index()], (row, tier) => row.Show(land, tier.Item, tier.Index, fullMapId, stars));
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // Show fills this list, so it has to exist before the first Show and before the listener
        // below can trigger a Refresh.
        _rows = new CellList<StarRewardRow>(RowTemplate, Container);
        CampaignSignals.StarRewardClaimed.Listen(this, Refresh);
    }

    protected internal override void OnAccountReloaded() => Refresh();

    private void Refresh() => Show(_land, _fullMapId, _maxStars);
}
