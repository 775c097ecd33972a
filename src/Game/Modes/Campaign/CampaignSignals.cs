namespace Eightfold;

public static class CampaignSignals
{
    /// <summary>The reward for the stars of a map was taken.</summary>
    public static readonly Signal CampaignClaimMapStarReward = new();
}
