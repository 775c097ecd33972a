namespace Eightfold;

/// <summary>Conditions for watching an ad to get the <see cref="BuffCards"/> for a campaign battle.</summary>
public sealed class BuffCardConfigData : SheetAsset<BuffCardConfigData>
{
    /// <summary>Maximum number of ads for buff cards per day.</summary>
    public int MaxAdsPerDay { get; private set; }

    /// <summary>Id of the stage that has to be completed first.</summary>
    public int RequiredStageId { get; private set; }

    public bool IsOffered(PlayerCampaign campaign) => campaign.BuffAdsWatched < MaxAdsPerDay && campaign.HasClearedStage(RequiredStageId);

    protected override void LoadData(List<SheetRow> rows) => (MaxAdsPerDay, RequiredStageId) = (rows[0].Int("ads_buff_power"), rows[0].Int("stage_id"));
}
