namespace Eightfold;

public static class CampaignSignals
{
    /// <summary>The reward for the stars of a map was taken.</summary>
    public static readonly Signal CampaignClaimMapStarReward = new();

    /// <summary>Somebody else goes: the first of them stands on the map.</summary>
    public static readonly Signal TeamChanged = new();
}
