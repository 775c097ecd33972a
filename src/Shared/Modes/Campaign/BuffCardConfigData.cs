namespace Eightfold;

/// <summary>Who may watch an advert to go into a battle of the campaign with its <see cref="BuffCards"/>.</summary>
public sealed class BuffCardConfigData : SheetAsset<BuffCardConfigData>
{
    /// <summary>Such battles in a day.</summary>
    public int Limit { get; private set; }

    /// <summary>The stage that has to be passed before.</summary>
    public int StageId { get; private set; }

    public bool IsOffered(PlayerCampaign campaign) => campaign.TimeWatchAds < Limit && campaign.IsPassStage(StageId);

    protected override void LoadData(List<SheetRow> rows) => (Limit, StageId) = (rows[0].Int("ads_buff_power"), rows[0].Int("stage_id"));
}
