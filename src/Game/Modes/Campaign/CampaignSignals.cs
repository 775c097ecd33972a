namespace Eightfold;

public static class CampaignSignals
{
    /// <summary>Raised when a star reward of a map was claimed.</summary>
    public static readonly Signal StarRewardClaimed = new();

    /// <summary>Raised when the player has changed the team. The campaign map then shows the new first hero.</summary>
    public static readonly Signal TeamChanged = new();
}
