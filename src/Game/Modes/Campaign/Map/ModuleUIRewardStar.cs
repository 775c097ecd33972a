namespace Eightfold;

/// <summary>What the stars of a map earn, step by step.</summary>
public sealed class ModuleUIRewardStar : AnimatorUGUIPanel
{
    private CellList<ModuleItemStarReward> _rows = null!;
    private int _fullMapId;
    private int _most;

    /// <summary>Null for the campaign.</summary>
    public GameEventType? Event { get; set; }

    [FromTemplate] private Template ModuleItemStarReward { get; set; } = null!;
    [FromTemplate] private Transform Container { get; set; } = null!;
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text StarProcess { get; set; } = null!;

    private Land Place => Array.Find(Land.All, land => land.Event is { } live && live.Type == Event) ?? Land.Campaign;

    /// <param name="most">Stars that there are on the map.</param>
    public void Show(int fullMapId, int most)
    {
        (_fullMapId, _most) = (fullMapId, most);
        var place = Place;
        var (_, difficulty, map) = CampaignHelper.ExpandFullMapId(fullMapId);
        var stars = CampaignHelper.GetTotalStar(place.Collected?.CampaignProcess ?? [], fullMapId);
        Title.Content = $"{UtilityGame.GetMapName(map).ToUpper()} <color={Ink.Pale}>({UtilityGame.GetLocalizeTypeLevelMap(difficulty)})</color>";
        StarProcess.Content = $"{stars}<color={Ink.Pale}>/{most}</color>";
        _rows.Show([.. (place.Rewards?.GetMapStarReward(fullMapId) ?? []).Index()], (row, tier) => row.Load(place, tier.Item, tier.Index, fullMapId, stars));
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _rows = new CellList<ModuleItemStarReward>(ModuleItemStarReward, Container);
        CampaignSignals.CampaignClaimMapStarReward.Listen(this, () => Show(_fullMapId, _most));
    }
}
