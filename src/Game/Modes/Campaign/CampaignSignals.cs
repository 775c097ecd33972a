namespace Eightfold;

/// <summary>What the server says to a stage.</summary>
public static class CampaignSignals
{
    /// <summary>A refusal too.</summary>
    public static readonly Signal<StartCampaignInBound> StartCampaign = new();
    public static readonly Signal<FullReward> CompleteCampaign = new();
    public static readonly Signal LoseCampaign = new();
    public static readonly Signal<LogicCode> ReviveCampaign = new();
    public static readonly Signal<ClaimStarRewardInbound> CampaignClaimMapStarReward = new();
}
