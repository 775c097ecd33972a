namespace Eightfold;

/// <summary>Ids of the leaderboards at the platform's game service. They differ between stores and are set in the template.</summary>
public sealed class LeaderboardIdManager : SingletonMonoDontDestroy<LeaderboardIdManager>
{
    public string ScoreRank { get; set; } = "";
    public string PumpkinRank { get; set; } = "";
    public string SurvivalRank { get; set; } = "";
}
