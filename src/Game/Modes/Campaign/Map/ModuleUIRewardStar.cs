namespace Eightfold;

/// <summary>Popup with the star rewards of a map.</summary>
public sealed class ModuleUIRewardStar : AnimatorUGUIPanel
{
    private CellList<ModuleItemStarReward> _rows = null!;
    private Land _land = Land.Campaign;
    private int _fullMapId;
    private int _most;

    [FromTemplate] private Template ModuleItemStarReward { get; set; } = null!;
    [FromTemplate] private Transform Container { get; set; } = null!;
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text StarProcess { get; set; } = null!;

    /// <param name="most">Maximum number of stars on the map.</param>
    public void Show(Land land, int fullMapId, int most)
    {
        (_land, _fullMapId, _most) = (land, fullMapId, most);
        var (_, difficulty, map) = CampaignHelper.ExpandFullMapId(fullMapId);
        var stars = CampaignHelper.GetTotalStar(land.Collected?.CampaignProcess ?? [], fullMapId);
        Title.Content = $"{land.PlaceOf(map).ToUpper()} <color={Ink.Pale}>({UtilityGame.GetLocalizeTypeLevelMap(difficulty)})</color>";
        StarProcess.Content = $"{stars}<color={Ink.Pale}>/{most}</color>";
        _rows.Show([.. land.Rewards.GetMapStarReward(fullMapId).Index()], (row, tier) => row.Load(land, tier.Item, tier.Index, fullMapId, stars));
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _rows = new CellList<ModuleItemStarReward>(ModuleItemStarReward, Container);
        CampaignSignals.CampaignClaimMapStarReward.Listen(this, () => Show(_land, _fullMapId, _most));
    }
}
