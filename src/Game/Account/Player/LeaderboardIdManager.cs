namespace Eightfold;

/// <summary>
/// Ids of the leaderboards at the platform's game service. They differ between app stores, so they are set in this
/// component's template.
/// </summary>
public sealed class LeaderboardIdManager : PersistentSingleton<LeaderboardIdManager>
{
    public string ScoreLeaderboardId { get; set; } = "";
    public string PumpkinLeaderboardId { get; set; } = "";
    public string SurvivalLeaderboardId { get; set; } = "";
}
